import { byte2HexStr } from './bytes';

type Rgb = { r: number; g: number; b: number };

const FULL = 65535;

/** RGB of 0 to 255 from 16-bit hue, saturation and lightness. */
export function hslToRgbValue(hue16: number, saturation16: number, lightness16: number): Rgb {
  const [hue, saturation, lightness] = [hue16, saturation16, lightness16].map(value => value / FULL);
  const most = lightness < 0.5 ? lightness * (1 + saturation) : lightness + saturation - lightness * saturation;
  const least = 2 * lightness - most;
  /** By the place on the colour circle. */
  function level(turn: number) {
    if (turn < 1 / 6) return least + 6 * (most - least) * turn;
    if (turn < 1 / 2) return most;
    return turn < 2 / 3 ? least + (most - least) * (2 / 3 - turn) * 6 : least;
  }
  const onCircle = (turn: number) => (turn < 0 ? turn + 1 : turn > 1 ? turn - 1 : turn);
  const channel = (turn: number) => Math.round(255 * level(onCircle(turn)));
  return { r: channel(hue + 1 / 3), g: channel(hue), b: channel(hue - 1 / 3) };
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
