/*
 * Checks the way from a chromaticity to lamp channels and back, the 16-bit form that commands
 * carry, and how points beside the diagram are brought onto its edge.
 */
import { colourAt } from './CIE1931Picker';
import { hex2Rgb, hsl2rgb, rgb2Hex, rgb2hsl, rgb2xyz, xyz2RgbHex } from './CIE1931Util';
import { outlineAt } from './outline';

test.each([
  ['white', 0.3457, 0.3585, '#ffffff'],
  ['daylight, bluer than the white of lamps', 0.3127, 0.329, '#adc3ff'],
  ['the reddest that a lamp can do', 0.735, 0.265, '#ff0000'],
  ['a green that it has to leave out', 0.02, 0.7, '#00ff49'],
  ['no colour at all', 0.3, 0, '#d1ceff'],
])('%s', (_, x, y, colour) => {
  expect(xyz2RgbHex(x, y)).toBe(colour);
});

test('a colour comes back from the plane and from a command as it was', () => {
  const levels = [0, 51, 128, 200, 255];
  for (const r of levels) {
    for (const g of levels) {
      for (const b of levels) {
        const colour = rgb2Hex({ r, g, b });
        expect(hsl2rgb(rgb2hsl(hex2Rgb(colour)))).toEqual({ r, g, b });
        // A chromaticity keeps only the ratio of the channels, and the way back makes the largest
        // 255: 51, 51, 51 would return as #ffffff. So only colours with a full channel can survive
        // the trip.
        if (Math.max(r, g, b) < 255) continue;
        const { x, y } = rgb2xyz(r, g, b);
        expect(xyz2RgbHex(x, y)).toBe(colour);
      }
    }
  }
});

test('colours travel as 16 bits, rounded down', () => {
  expect(rgb2hsl(hex2Rgb('#808080'))).toEqual({ h: 0, s: 0, l: 32896 });
  // Blue's hue is two thirds of a turn, 43690 of 65535; its lightness of a half is 32767.5, which
  // is cut to 32767.
  expect(rgb2hsl(hex2Rgb('#0000FF'))).toEqual({ h: 43690, s: 65535, l: 32767 });
  // The hue lies 1/1530 of a turn short of a full one: 65535 less 42.8, cut to 65492.
  expect(rgb2hsl(hex2Rgb('#ff0001')).h).toBe(65492);
});

test('all colours lie between the spectrum and the line of purples', () => {
  expect([outlineAt(0.0035), outlineAt(0.7348)]).toEqual([undefined, undefined]);
  const middle = outlineAt(0.3333);
  expect(middle?.lower).toBeCloseTo(0.0791, 3);
  expect(middle?.upper).toBeCloseTo(0.6625, 3);
});

test('a finger beside the diagram picks what lies straight above or below it', () => {
  const edge = outlineAt(0.4);
  expect(colourAt({ x: 0.4, y: 0.01 })).toEqual(colourAt({ x: 0.4, y: edge?.lower ?? 0 }));
  expect(colourAt({ x: 0.4, y: 0.9 })).toEqual(colourAt({ x: 0.4, y: edge?.upper ?? 0 }));
  expect(colourAt({ x: 2, y: 0.3 })).toEqual({ h: 0, s: 65535, l: 32767 });
});
