import { type Light, paint } from '../../look/paint';
import { type Chromaticity, multiply, tristimulusOf } from './CIE1931Util';

/** The part of the plane that holds all colours: `x` and `y` from 0 to these. */
export const DIAGRAM_WIDTH = 0.8;
export const DIAGRAM_HEIGHT = 0.9;

/** What screens make of light. */
const XYZ_TO_SCREEN = [
  [3.2406255, -1.537208, -0.4986286],
  [-0.9689307, 1.8757561, 0.0415175],
  [0.0557101, -0.2040211, 1.0569959],
] as const;

/** How gently colours that a screen can't show pass into those that it can. */
const SOFTNESS = 0.01;

const gamma = (light: number) => (light <= 0.0031308 ? 12.92 * light : 1.055 * light ** (1 / 2.4) - 0.055);

/** A chromaticity as bright as a screen shows it, without a visible edge where the screen's colours end. */
function screenColour(point: Chromaticity): Light {
  const [red, green, blue] = multiply(XYZ_TO_SCREEN, tristimulusOf(point));
  const edge = SOFTNESS * (red * red + green * green + blue * blue);
  const soften = (channel: number) => channel + Math.sqrt(channel * channel + edge);
  const [r, g, b] = [soften(red), soften(green), soften(blue)];
  const brightest = (r ** 6 + g ** 6 + b ** 6) ** (1 / 6);
  return [gamma(r / brightest), gamma(g / brightest), gamma(b / brightest)];
}

let picture: string | undefined;

/** The colours of the plane, also around the shape that light can have; painted once. */
export function diagramPicture(): string {
  picture ??= paint(96, 108, (x, y) => screenColour({ x: x * DIAGRAM_WIDTH, y: (1 - y) * DIAGRAM_HEIGHT }));
  return picture;
}
