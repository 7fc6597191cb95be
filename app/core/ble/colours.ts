import { byte2HexStr } from './bytes';

type Rgb = { r: number; g: number; b: number };

const FULL = 65535;

/** RGB of 0 to 255 from 16-bit hue, saturation and lightness. */
export function hslToRgbValue(hue16: number, saturation16: number, lightness16: number): Rgb {
  const lightness = lightness16 / FULL;
  const reach = (saturation16 / FULL) * Math.min(lightness, 1 - lightness);
  const channel = (turn: number) => {
    const k = (turn + (12 * hue16) / FULL) % 12;
    return Math.round(255 * (lightness - reach * Math.max(-1, Math.min(k - 3, 9 - k, 1))));
  };
  return { r: channel(0), g: channel(8), b: channel(4) };
}

/** "#RRGGBB" of a 16-bit hue in full colour: the dots in lists. */
export function hslToRgb(hue16: number) {
  const { r, g, b } = hslToRgbValue(hue16, FULL, FULL / 2);
  return `#${byte2HexStr([r, g, b]).toUpperCase()}`;
}

/** Hue as a part of a full turn, saturation and lightness, each from 0 to 1. */
export function rgbToHslValue({ r, g, b }: Rgb) {
  const max = Math.max(r, g, b) / 255;
  const min = Math.min(r, g, b) / 255;
  const range = max - min;
  const lightness = (max + min) / 2;
  if (range === 0) return { hue: 0, saturation: 0, lightness };

  const step = (from: number, to: number) => (from - to) / 255 / range;
  let sixth = step(r, g) + 4;
  if (r / 255 === max) sixth = step(g, b) + (g < b ? 6 : 0);
  else if (g / 255 === max) sixth = step(b, r) + 2;
  return { hue: sixth / 6, saturation: range / (lightness > 0.5 ? 2 - max - min : max + min), lightness };
}

/** Hue in whole degrees, saturation and lightness in whole percent. */
export function rgb2Hsl(r: number, g: number, b: number) {
  const { hue, saturation, lightness } = rgbToHslValue({ r, g, b });
  return {
    hue: Math.floor(360 * hue),
    saturation: Math.round(100 * saturation),
    level: Math.round(100 * lightness),
  };
}

/** The hue alone, in whole degrees. */
export const rgbToHsl = (r: number, g: number, b: number) => rgb2Hsl(r, g, b).hue;

/** Correlated colour temperature in kelvin, by McCamy's approximation; black has none. */
function colourTemperature({ r, g, b }: Rgb) {
  const X = 2.7689 * r + 1.7517 * g + 1.1302 * b;
  const Y = r + 4.5907 * g + 0.0601 * b;
  const Z = 0.0565 * g + 5.5943 * b;
  const sum = X + Y + Z;
  const n = (X / sum - 0.332) / (0.1858 - Y / sum);
  return 437 * n ** 3 + 3601 * n ** 2 + 6831 * n + 5517;
}

/** What a lamp of minK to maxK has to show to look like a colour: kelvin in steps of 100, brightness in percent. */
export function getTemperatureAndBrightness({ r, g, b, a }: Rgb & { a: number }, minK: number, maxK: number) {
  const kelvin = colourTemperature({ r, g, b }) || minK;
  return {
    temperature: 100 * Math.round(Math.min(maxK, Math.max(minK, kelvin)) / 100),
    brightness: Math.floor(((0.299 * r + 0.587 * g + 0.114 * b) * a * 100) / 255),
  };
}
