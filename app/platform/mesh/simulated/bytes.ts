import type { Address, AddressText, Bytes } from '../contract';

/** Callers pass numbers as they hold them: with a fraction, or an id as digits. */
export const whole = (value: number | string) => Math.trunc(Number(value));
export const byte = (value: number) => whole(value) & 0xff;
/** 16 bits, so that -1 becomes 65535. */
export const word = (value: number) => whole(value) & 0xffff;

export const u16 = (value: number) => [byte(value), byte(value >> 8)];
export const u16BE = (value: number) => u16(value).reverse();
export const u32 = (value: number) => [...u16(value), ...u16(value >> 16)];
export const u32BE = (value: number) => u32(value).reverse();
export const f32 = (value: number) => [...new Uint8Array(new Float32Array([value]).buffer)];

export const readU16 = (bytes: Bytes, at: number) => byte(bytes[at] ?? 0) | (byte(bytes[at + 1] ?? 0) << 8);
export const readI32 = (bytes: Bytes, at: number) => readU16(bytes, at) | (readU16(bytes, at + 2) << 16);

export const zeros = (count: number): number[] => new Array(count).fill(0);

export const hexText = (bytes: Bytes) => bytes.map(value => byte(value).toString(16).padStart(2, '0')).join('');

/** The six bytes of an address text, last pair first. */
export const addressBytes = (address: AddressText) =>
  address
    .split(':')
    .map(pair => Number.parseInt(pair, 16))
    .reverse();

export const addressText = (bytes: Address): AddressText =>
  [...bytes]
    .reverse()
    .map(value => hexText([value]))
    .join(':')
    .toUpperCase();
