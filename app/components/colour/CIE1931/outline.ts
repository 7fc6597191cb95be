import { type Chromaticity, chromaticityOf } from './CIE1931Util';
import { FIRST_WAVELENGTH, observer, WAVELENGTH_STEP } from './observer';

// Beyond these the eye sees hardly anything, and no other hue.
const VIOLET = 400;
const RED = 700;

const purest = (nm: number) => chromaticityOf(observer[(nm - FIRST_WAVELENGTH) / WAVELENGTH_STEP]);

/** A smooth curve (Catmull-Rom) from `b` to `c`, `a` and `d` being the points around them. */
function between([a, b, c, d]: Chromaticity[], share: number): Chromaticity {
  const along = (axis: 'x' | 'y') => {
    const slope = (c[axis] - a[axis]) / 2;
    const nextSlope = (d[axis] - b[axis]) / 2;
    const way = c[axis] - b[axis];
    return (
      b[axis] + share * (slope + share * (3 * way - 2 * slope - nextSlope + share * (slope + nextSlope - 2 * way)))
    );
  };
  return { x: along('x'), y: along('y') };
}

function everyNm(): Chromaticity[] {
  const points: Chromaticity[] = [];
  for (let nm = VIOLET; nm < RED; nm += WAVELENGTH_STEP) {
    const around = [-1, 0, 1, 2].map(step => purest(nm + step * WAVELENGTH_STEP));
    for (let more = 0; more < WAVELENGTH_STEP; more++) points.push(between(around, more / WAVELENGTH_STEP));
  }
  return [...points, purest(RED)];
}

/** Light of a single wavelength from violet to red; the line of purples closes the shape. All colours lie within it. */
export const outline: readonly Chromaticity[] = everyNm();

/** The lowest and the highest `y` that colours of this `x` can have; nothing where there are none. */
export function outlineAt(x: number): { lower: number; upper: number } | undefined {
  const crossings = outline.flatMap((end, index) => {
    const start = outline.at(index - 1) ?? end;
    if (start.x <= x === end.x <= x) return [];
    return [start.y + ((x - start.x) / (end.x - start.x)) * (end.y - start.y)];
  });
  return crossings.length > 1 ? { lower: Math.min(...crossings), upper: Math.max(...crossings) } : undefined;
}
