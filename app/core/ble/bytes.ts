import type { Bytes } from '../../platform/mesh/contract';

// Readers take the low eight bits of each element, because received bytes may be signed, and 0 past the end.

/** Two bytes, little-endian; -1 gives FF FF. */
export const u16 = (value: number): number[] => [value & 0xff, (value >> 8) & 0xff];

/** Four bytes, little-endian; -1 gives FF FF FF FF. */
export const u32 = (value: number): number[] => [...u16(value), ...u16(value >> 16)];

/** Unsigned, little-endian. */
export const byte2short = (bytes: Bytes, pos: number) => (bytes[pos] & 0xff) | ((bytes[pos + 1] & 0xff) << 8);

/** Signed, little-endian. */
export const byte2int = (bytes: Bytes, pos: number) => byte2short(bytes, pos) | (byte2short(bytes, pos + 2) << 16);

/** Unsigned, big-endian. */
export const byte2shortBe = (bytes: Bytes, pos: number) => ((bytes[pos] & 0xff) << 8) | (bytes[pos + 1] & 0xff);

/** Signed, big-endian. */
export const byte2intBe = (bytes: Bytes, pos: number) =>
  (byte2shortBe(bytes, pos) << 16) | byte2shortBe(bytes, pos + 2);

/** The single-precision number at a position, little-endian; nothing when fewer than four bytes are left. */
export function byteArrayToFloat(bytes: Bytes, pos: number): number | undefined {
  if (bytes.length < pos + 4) return undefined;
  return new DataView(Uint8Array.from(bytes.slice(pos, pos + 4)).buffer).getFloat32(0, true);
}

/** The place of the lowest bit that is set; 0 when none is. */
export const lowestBit = (mask: number) => (mask ? 31 - Math.clz32(mask & -mask) : 0);

const hex = (byte: number) => (byte & 0xff).toString(16).padStart(2, '0');

/** "0aff…" */
export const byte2HexStr = (bytes: Bytes) => bytes.map(hex).join('');

/** The bytes of "0AFF…"; nothing when a digit is missing or something else is in the text. */
export function str2Bytes(text: string): number[] | null {
  if (!/^([0-9a-f]{2})*$/i.test(text)) return null;
  return Array.from({ length: text.length / 2 }, (_, i) => Number.parseInt(text.slice(2 * i, 2 * i + 2), 16));
}

/** One character a byte: the ASCII texts that replies carry. */
export const byteToCode = (bytes: Bytes, from = 0, to = bytes.length) =>
  bytes
    .slice(from, to)
    .map(byte => String.fromCharCode(byte & 0xff))
    .join('');

/** The UTF-8 bytes of a text. */
export const stringToByte = (text: string): number[] => [...new TextEncoder().encode(text)];
