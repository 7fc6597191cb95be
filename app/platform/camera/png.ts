import { unzlibSync } from 'fflate';
import type { Pixels } from './colours';

const SIGNATURE = 8;
/** Of a chunk: its length and name before its data, a check sum after it. */
const [HEAD, TAIL] = [8, 4];

/** Bytes of a pixel's channels by the file's colour type. */
const CHANNELS: Record<number, number | undefined> = { 2: 3, 6: 4 };

/** What a byte was predicted from: those to the left, above, and above to the left. */
const filters: readonly ((left: number, up: number, corner: number) => number)[] = [
  () => 0,
  left => left,
  (_, up) => up,
  (left, up) => (left + up) >> 1,
  (left, up, corner) => {
    const [toLeft, toUp, toCorner] = [up - corner, left - corner, left + up - 2 * corner].map(Math.abs);
    if (toLeft <= toUp && toLeft <= toCorner) return left;
    return toUp <= toCorner ? up : corner;
  },
];

/**
 * Reads a PNG in colours, as phones write it. (The packages for it ask for text encodings that phones don't have.)
 */
export function readPng(file: Uint8Array): Pixels {
  const view = new DataView(file.buffer, file.byteOffset, file.byteLength);
  const start = SIGNATURE + HEAD;
  const [width, height] = [view.getUint32(start), view.getUint32(start + 4)];
  const [depth, type, , , interlaced] = file.subarray(start + 8);
  const channels = CHANNELS[type];
  if (!channels || depth < 8 || interlaced) throw new Error('A picture of an unknown kind');

  const parts: number[] = [];
  for (let at = SIGNATURE; at < file.length; at += HEAD + view.getUint32(at) + TAIL) {
    const isData = view.getUint32(at + 4) === 0x49444154;
    if (isData) for (const byte of file.subarray(at + HEAD, at + HEAD + view.getUint32(at))) parts.push(byte);
  }
  const packed = unzlibSync(Uint8Array.from(parts));

  // Of 16 bits the upper eight are enough.
  const size = depth / 8;
  const pixel = channels * size;
  const row = width * pixel;
  const bytes = new Uint8Array(row * height);
  for (let y = 0; y < height; y++) {
    const predict = filters[packed[y * (row + 1)]];
    for (let x = 0; x < row; x++) {
      const at = y * row + x;
      const left = x >= pixel ? bytes[at - pixel] : 0;
      const up = y > 0 ? bytes[at - row] : 0;
      const corner = x >= pixel && y > 0 ? bytes[at - row - pixel] : 0;
      bytes[at] = packed[y * (row + 1) + 1 + x] + predict(left, up, corner);
    }
  }
  return { width, height, channels, data: size === 1 ? bytes : bytes.filter((_, index) => index % size === 0) };
}
