/*
 * Builds a PNG file in memory: the signature, then a header, the compressed rows and an end mark,
 * each framed by chunk.
 */
import { crc32, deflateSync } from 'node:zlib';

const SIGNATURE = [0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a];
const HEIGHT = 64;
const EIGHT_BIT_RGB = [8, 2, 0, 0, 0];
const UNFILTERED = 0;

const u32 = (value: number) => [24, 16, 8, 0].map(shift => (value >>> shift) & 0xff);

function chunk(type: string, data: Iterable<number>) {
  const content = Buffer.from([...Buffer.from(type), ...data]);
  // The length counts the data alone, 13 for IHDR, but the checksum covers the type too.
  return [...u32(content.length - type.length), ...content, ...u32(crc32(content))];
}

/** A picture one pixel wide that runs from one "#rrggbb" at the top to another. */
export function gradientPng(top: string, bottom: string): Uint8Array {
  const [from, to] = [top, bottom].map(colour => [...Buffer.from(colour.slice(1), 'hex')]);
  // Dividing by HEIGHT - 1 makes the last row exactly the bottom colour: from 0 to 255, row 21
  // gets 85.
  const rows = Array.from({ length: HEIGHT }, (_, row) => [
    UNFILTERED,
    ...from.map((start, channel) => Math.round(start + ((to[channel] - start) * row) / (HEIGHT - 1))),
  ]);
  return Uint8Array.from([
    ...SIGNATURE,
    ...chunk('IHDR', [...u32(1), ...u32(HEIGHT), ...EIGHT_BIT_RGB]),
    ...chunk('IDAT', deflateSync(Buffer.from(rows.flat()))),
    ...chunk('IEND', []),
  ]);
}
