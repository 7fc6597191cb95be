import { hslToRgbValue, rgbToHslValue } from '../../../core/ble/colours';
import type { Xyz } from './observer';

/** A colour without its brightness. */
export type Chromaticity = { x: number; y: number };
/** Channels of 0 to 255. */
export type Rgb = { r: number; g: number; b: number };
/** As colour commands carry it: 16 bits each, a full turn of the hue being 65535. */
export type Hsl = { h: number; s: number; l: number };

type Matrix = readonly [Xyz, Xyz, Xyz];

// Lamps mix their colours from pure red (700 nm), green (525 nm) and blue (450 nm); all three together give D50 white.
const RGB_TO_XYZ: Matrix = [
  [0.7161046, 0.1009296, 0.1471858],
  [0.2581874, 0.7249378, 0.0168748],
  [0, 0.0517813, 0.7734287],
];
const XYZ_TO_RGB: Matrix = [
  [1.4628067, -0.1840623, -0.2743606],
  [-0.5217933, 1.4472381, 0.0677227],
  [0.0349342, -0.096893, 1.2884099],
];

export const multiply = (matrix: Matrix, [a, b, c]: Xyz) =>
  matrix.map(row => row[0] * a + row[1] * b + row[2] * c) as [number, number, number];

export function chromaticityOf([X, Y, Z]: Xyz): Chromaticity {
  const sum = X + Y + Z;
  return sum > 0 ? { x: X / sum, y: Y / sum } : { x: 1 / 3, y: 1 / 3 };
}

/** The colour at a brightness of 1. */
export const tristimulusOf = ({ x, y }: Chromaticity): Xyz => (y < 0.000001 ? [1, 1, 1] : [x / y, 1, (1 - x - y) / y]);

/** The lamp's channels for a chromaticity, the largest of them full; what the lamp can't reach loses its colour. */
export function xyz2Rgb(x: number, y: number): Rgb {
  const channels = multiply(XYZ_TO_RGB, tristimulusOf({ x, y }));
  const largest = Math.max(...channels);
  const [r, g, b] = channels.map(channel => Math.round(Math.max(0, channel / largest) * 255));
  return { r, g, b };
}

export const rgb2xyz = (r: number, g: number, b: number): Chromaticity =>
  chromaticityOf(multiply(RGB_TO_XYZ, [r / 255, g / 255, b / 255]));

/** "#rrggbb" */
export const rgb2Hex = ({ r, g, b }: Rgb) =>
  `#${[r, g, b].map(channel => channel.toString(16).padStart(2, '0')).join('')}`;

export function hex2Rgb(colour: string): Rgb {
  const [r, g, b] = [1, 3, 5].map(start => Number.parseInt(colour.slice(start, start + 2), 16));
  return { r, g, b };
}

export const xyz2RgbHex = (x: number, y: number) => rgb2Hex(xyz2Rgb(x, y));

export const hsl2rgb = ({ h, s, l }: Hsl): Rgb => hslToRgbValue(h, s, l);

export function rgb2hsl(rgb: Rgb): Hsl {
  const { hue, saturation, lightness } = rgbToHslValue(rgb);
  return { h: Math.floor(65535 * hue), s: Math.floor(65535 * saturation), l: Math.floor(65535 * lightness) };
}
