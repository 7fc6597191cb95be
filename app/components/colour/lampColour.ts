import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import type { ControlRow } from '../../core/home/deviceTypes';
import { whiteScale } from '../../core/products/whiteLight';
import { mix } from '../look/palette';
import { cct2color } from './CIE1931/blackBody';

/** Of lamps that only have one white, in kelvin. */
const WARM = 4000;

type Light = Pick<ControlRow, 'isHsl' | 'isCtl' | 'hue' | 'saturation' | 'temperature' | 'functionId' | 'pid' | 'cid'>;

const COLOUR_FUNCTIONS: readonly (number | undefined)[] = [
  constant.ZQ_PROFILE_FUNCTION_ID_HSL,
  constant.ZQ_PROFILE_FUNCTION_ID_HSL1,
];

/** Whether a lamp shows a colour, and no white light. */
export function isColoured({ isHsl, isCtl, functionId, hue }: Light) {
  if (!isHsl || functionId === constant.ZQ_PROFILE_FUNCTION_ID_CTL) return false;
  // Rows of the demo home don't say what a lamp is doing.
  return !isCtl || COLOUR_FUNCTIONS.includes(functionId) || hue > 0;
}

/** In 16 bits. Of a colour that is chosen in the demo home only the hue is kept. */
export const saturationOf = ({ functionId, saturation }: Light) => (functionId === undefined ? 65535 : saturation);

/** Whoever looks into white light sees more white than its colour temperature says. */
const whiteLight = (kelvin: number) => mix(cct2color(kelvin), '#ffffff', 0.6);

/** What the light of a lamp looks like, as "#rrggbb". */
export function lampColour(light: Light): string {
  const { isCtl, hue, temperature, pid, cid } = light;
  if (isColoured(light)) return mix(BleUtil.hslToRgb(hue), '#ffffff', saturationOf(light) / 65535);
  if (!isCtl) return whiteLight(WARM);
  const white = whiteScale(pid, cid);
  return whiteLight(white.toKelvin(white.fromLamp(temperature)));
}
