import type { Chromaticity } from '../../components/colour/CIE1931/CIE1931Util';

type Points = readonly (readonly [x: number, y: number])[];

/** Colours near white that lamps know by number, by the colour temperature that they belong to. */
const CCT_POINT_TABLE: Readonly<Record<number, Points>> = {
  1800: [[0.5, 0.35]],
  2200: [[0.5014, 0.4153]],
  2400: [[0.481, 0.414]],
  2700: [
    [0.4578, 0.4101],
    [0.4505, 0.3965],
  ],
  3000: [
    [0.4338, 0.403],
    [0.4291, 0.3972],
    [0.4366, 0.4046],
    [0.4281, 0.3902],
    [0.4252, 0.3877],
    [0.421, 0.372],
    [0.395, 0.325],
  ],
  3100: [[0.42158, 0.38779]],
  3150: [[0.4263, 0.4003]],
  3200: [
    [0.42318, 0.39908],
    [0.4168, 0.3847],
  ],
  3300: [[0.4138, 0.3837]],
  3500: [
    [0.4073, 0.3917],
    [0.4067, 0.3845],
    [0.398, 0.366],
  ],
  3600: [[0.398, 0.376]],
  4000: [
    [0.3818, 0.3797],
    [0.3753, 0.3714],
    [0.3827, 0.3828],
    [0.374, 0.364],
  ],
  4800: [[0.3495, 0.355]],
  5000: [[0.3447, 0.3553]],
  5600: [
    [0.3287, 0.3417],
    [0.333, 0.339],
  ],
  6000: [
    [0.3325, 0.34],
    [0.321, 0.3245],
    [0.3243, 0.3265],
  ],
  6500: [
    [0.3123, 0.3282],
    [0.3149, 0.3377],
  ],
  8000: [[0.2966, 0.3126]],
};

type ColourPoint = Chromaticity & { number: number };

export const colourPoints = (kelvin: number): ColourPoint[] =>
  (CCT_POINT_TABLE[kelvin] ?? []).map(([x, y], index) => ({ number: index + 1, x, y }));

// A point is sent and reported in the place of the delta-uv, beyond the values that this can have.
const CODE = 20000;

export const pointCode = (number: number) => CODE + 2 * number;
/** 0 for a true delta-uv. */
export const pointOf = (deltaUv: number) => (deltaUv > CODE && deltaUv < 32768 ? (deltaUv - CODE) >> 1 : 0);
