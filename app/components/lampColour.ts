import { BleUtil } from '../core/BleUtil';
import { constant } from '../core/constant';
import type { ControlRow } from '../core/deviceTypes';
import { whiteScale } from '../core/whiteLight';
import { cct2color } from './CIE1931/blackBody';
import { mix } from './palette';

/** Of lamps that only have one white, in kelvin. */
const WARM = 4000;

type Light = Pick<ControlRow, 'isHsl' | 'isCtl' | 'hue' | 'saturation' | 'temperature' | 'functionId' | 'pid' | 'cid'>;

/** Whoever looks into white light sees more white than its colour temperature says. */
const whiteLight = (kelvin: number) => mix(cct2color(kelvin), '#ffffff', 0.6);

/** What the light of a lamp looks like, as "#rrggbb". */
export function lampColour({ isHsl, isCtl, hue, saturation, temperature, functionId, pid, cid }: Light): string {
  if (isHsl && functionId !== constant.ZQ_PROFILE_FUNCTION_ID_CTL) {
    return mix(BleUtil.hslToRgb(hue), '#ffffff', saturation / 65535);
  }
  if (!isCtl) return whiteLight(WARM);
  const white = whiteScale(pid, cid);
  return whiteLight(white.toKelvin(white.fromLamp(temperature)));
}
