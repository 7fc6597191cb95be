import { BleUtil } from '../../../core/ble/BleUtil';
import { deviceWrite } from '../../../devices/confirmed';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { VALUE } from '../../../mesh/vendor/replyStatus';
import type { AddressText } from '../../../platform/mesh/contract';

/** Nobody answers these, but a lamp can be asked what it has. */

/** In percent, with its fraction. */
export type Range = { min: number; max: number };

const { exactPercent } = BleUtil;

/** In percent of the full light, whatever the current. */
export function rangeWrite(btAddr: AddressText, unit: number, { min, max }: Range) {
  const send = () => {
    MeshUtil.lightnessRangeSet(btAddr, unit, min, max, 0, 0, 0, 0);
    MeshUtil.lightnessRangeGet(btAddr, unit);
  };
  // What a lamp was told as 1 % may come back as its lowest level
  const isNear = (level: number, percent: number) => Math.abs(exactPercent(level) - percent) < 1;
  return deviceWrite(btAddr, send, 'onLightnessRangeChanged', told => isNear(told.min, min) && isNear(told.max, max));
}

export function fadeWrite(btAddr: AddressText, unit: number, time: number) {
  const send = () => {
    MeshUtil.lightnessTimeSet(btAddr, unit, time);
    MeshUtil.lightnessTimeGet(btAddr, unit);
  };
  const isHeld = (told: { status: number; time: number }) => (told.status & 0xff) === VALUE && told.time === time;
  return deviceWrite(btAddr, send, 'onLightDefaultTransitionTimeChanged', isHeld);
}
