import { BleUtil } from '../core/BleUtil';
import { constant } from '../core/constant';
import { DeviceFunctionByPidCidUtil } from '../core/DeviceFunctionByPidCidUtil';
import type { ControlRow } from '../core/deviceTypes';
import { cct2color } from './CIE1931/blackBody';
import { mix } from './palette';

/** Of lamps that only have one white, and the range of those that don't tell theirs, in kelvin. */
const WARM = 3000;
const RANGE = [2700, 6500] as const;

type Light = Pick<ControlRow, 'isHsl' | 'isCtl' | 'hue' | 'saturation' | 'temperature' | 'functionId' | 'pid' | 'cid'>;

/** What the light of a lamp looks like, as "#rrggbb". */
export function lampColour({ isHsl, isCtl, hue, saturation, temperature, functionId, pid, cid }: Light): string {
  if (isHsl && functionId !== constant.ZQ_PROFILE_FUNCTION_ID_CTL) {
    return mix(BleUtil.hslToRgb(hue), '#ffffff', saturation / 65535);
  }
  if (!isCtl) return cct2color(WARM);
  const { isTemK, getMinTem, getMaxTem } = DeviceFunctionByPidCidUtil;
  const [min, max] = isTemK(pid, cid) ? [getMinTem(pid, cid), getMaxTem(pid, cid)] : RANGE;
  return cct2color(BleUtil.tem2K(temperature, min, max));
}
