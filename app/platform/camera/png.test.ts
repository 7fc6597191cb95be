import { zlibSync } from 'fflate';
import { readPng } from './png';

/** A file without check sums, which nobody reads. */
function png(width: number, height: number, depth: number, type: number, rows: number[][]) {
  const u32 = (value: number) => [value >>> 24, (value >> 16) & 255, (value >> 8) & 255, value & 255];
  const chunk = (name: string, data: number[]) => [
    ...u32(data.length),
    ...Array.from(name, char => char.charCodeAt(0)),
    ...data,
    ...u32(0),
  ];
  const data = [...zlibSync(Uint8Array.from(rows.flat()))];
  return Uint8Array.from([
    ...new Array(8).fill(0),
    ...chunk('IHDR', [...u32(width), ...u32(height), depth, type, 0, 0, 0]),
    // Cameras split the data.
    ...chunk('IDAT', data.slice(0, 5)),
    ...chunk('IDAT', data.slice(5)),
    ...chunk('IEND', []),
  ]);
}

test('reads rows however they were predicted', () => {
  const file = png(2, 5, 8, 2, [
    [0, 10, 20, 30, 40, 50, 60],
    // As the pixel to the left, the one above, half of both, and the nearest of three
    [1, 10, 20, 30, 30, 30, 30],
    [2, 0, 0, 0, 0, 0, 0],
    [3, 5, 10, 15, 15, 15, 15],
    [4, 0, 0, 0, 0, 0, 250],
  ]);
  const row = [10, 20, 30, 40, 50, 60];
  expect(Array.from(readPng(file).data)).toEqual([...row, ...row, ...row, ...row, 10, 20, 30, 40, 50, 54]);
});

test('of finer pictures it keeps eight bits, and of transparent ones all four channels', () => {
  expect(readPng(png(1, 1, 16, 6, [[0, 1, 99, 2, 99, 3, 99, 4, 99]]))).toMatchObject({
    channels: 4,
    data: Uint8Array.of(1, 2, 3, 4),
  });
});
