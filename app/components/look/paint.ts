/** Channels of 0 to 1. */
export type Light = readonly [red: number, green: number, blue: number];

const HEADER = 54;

/**
 * A picture whose every point is worked out, as the address of an image (a BMP: all platforms read it, and it needs no
 * packing). `x` and `y` run from 0 to 1; the width is a multiple of 4.
 */
export function paint(width: number, height: number, colourAt: (x: number, y: number) => Light): string {
  const file = new Uint8Array(HEADER + width * height * 3);
  const header = new DataView(file.buffer);
  header.setUint16(0, 0x424d);
  header.setUint32(2, file.length, true);
  header.setUint32(10, HEADER, true);
  header.setUint32(14, 40, true);
  header.setInt32(18, width, true);
  header.setInt32(22, height, true);
  header.setUint16(26, 1, true);
  header.setUint16(28, 24, true);

  let place = HEADER;
  // The last row comes first.
  for (let row = height - 1; row >= 0; row--) {
    for (let column = 0; column < width; column++) {
      const [red, green, blue] = colourAt((column + 0.5) / width, (row + 0.5) / height);
      for (const channel of [blue, green, red]) file[place++] = Math.round(255 * Math.min(1, channel));
    }
  }
  return `data:image/bmp;base64,${btoa(Array.from(file, byte => String.fromCharCode(byte)).join(''))}`;
}
