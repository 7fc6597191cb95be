import { type Chromaticity, chromaticityOf, xyz2RgbHex } from './CIE1931Util';
import { FIRST_WAVELENGTH, observer, WAVELENGTH_STEP, type Xyz } from './observer';

/** In kelvin: between these the app knows the colour of glowing bodies. */
export const COLDEST = 10000;
export const WARMEST = 1000;
const ROW = 10;
/** Colour temperatures are offered in steps of so many kelvin. */
export const BLACK_BODY_STEP = 50;
const CIE1931_DEFAULT_CCT = 6500;

/** Second radiation constant, in metre kelvin. */
const C2 = 0.01438777;

/** What a body of this temperature radiates at each wavelength (Planck's law), added up as the eye does. */
function glow(kelvin: number): Xyz {
  const sum: [number, number, number] = [0, 0, 0];
  observer.forEach((matching, index) => {
    const metres = (FIRST_WAVELENGTH + index * WAVELENGTH_STEP) * 1e-9;
    const power = 1e-30 / (metres ** 5 * Math.expm1(C2 / (metres * kelvin)));
    matching.forEach((part, channel) => {
      sum[channel] += part * power;
    });
  });
  return sum;
}

const rows = new Map<number, Chromaticity>();

/** The colour of a body that glows at this temperature; each is worked out once. */
export function blackBodyAt(cct: number): Chromaticity {
  const known = rows.get(cct);
  if (known) return known;
  const row = chromaticityOf(glow(cct));
  rows.set(cct, row);
  return row;
}

/** The coldest light of the locus that is at least as red as `x`, within a lamp's range. */
export function BlackBody_XY_Line(x: number, cctMin = WARMEST, cctMax = COLDEST): number {
  let low = Math.ceil(cctMin / ROW);
  let high = Math.floor(cctMax / ROW);
  while (low < high) {
    const middle = Math.ceil((low + high) / 2);
    if (blackBodyAt(middle * ROW).x < x) high = middle - 1;
    else low = middle;
  }
  return low * ROW;
}

/** The nearest colour temperature that is offered; half way between two it is the lower one. */
export function CCT_Match_Step(cct: number, min = 0, max = Number.POSITIVE_INFINITY): number {
  if (Number.isNaN(cct)) return CIE1931_DEFAULT_CCT;
  const step = Math.ceil(cct / BLACK_BODY_STEP - 0.5) * BLACK_BODY_STEP;
  return Math.min(Math.max(step, min), max);
}

/** "#rrggbb" of white light of this colour temperature. */
export function cct2color(cct: number): string {
  const { x, y } = blackBodyAt(CCT_Match_Step(cct, WARMEST, COLDEST));
  return xyz2RgbHex(x, y);
}
