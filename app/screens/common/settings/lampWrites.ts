import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { heldWrite } from '../../../devices/confirmed';
import { OrvineUtil } from '../../../devices/lamps/OrvineUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { VALUE } from '../../../mesh/vendor/replyStatus';
import type { AddressText } from '../../../platform/mesh/contract';
import { hasSensor } from '../sensing/lampSensorSettings';
import { percentOf } from '../sensing/sensorCodec';
import type { LampSetting } from '../writes/giveLamps';

/** In percent, with its fraction. */
export type Range = { min: number; max: number };

const { percent2Level } = BleUtil;

const shown = ({ min, max }: Range) => [min, max].map(level => percentOf(Math.round(level)));

/** In percent of the full light, whatever the current. */
export const rangeWrite = (btAddr: AddressText, unit: number, { min, max }: Range) =>
  heldWrite(btAddr, shown({ min: percent2Level(min), max: percent2Level(max) }), {
    tell: () => MeshUtil.lightnessRangeSet(btAddr, unit, min, max, 0, 0, 0, 0),
    ask: () => MeshUtil.lightnessRangeGet(btAddr, unit),
    answer: 'onLightnessRangeChanged',
    read: shown,
  });

/** For lamps with a sensor. */
export const rangeSetting = ({ min, max }: Range): LampSetting => ({
  isFor: hasSensor,
  tellGroup: id => OrvineUtil.lightLevelRangeSetGroup(id, min, max),
  writesOf: (btAddr, unit) => [rangeWrite(btAddr, unit, { min, max })],
});

/** "No fade" goes out as 1, and some lamps tell 0 for it. */
const asFade = (time: number) => Math.max(1, time);

/** In ms. */
export const fadeWrite = (btAddr: AddressText, unit: number, time: number) =>
  heldWrite(btAddr, asFade(time), {
    tell: () => MeshUtil.lightnessTimeSet(btAddr, unit, time),
    ask: () => MeshUtil.lightnessTimeGet(btAddr, unit),
    answer: 'onLightDefaultTransitionTimeChanged',
    read: told => ((told.status & 0xff) === VALUE ? asFade(told.time) : undefined),
  });

export const hasFadeTime = ({ isLevel, isCtl, apperanceType, pid, cid }: ControlRow) =>
  (isLevel || isCtl) && apperanceType === constant.LIGHT_TYPE && !is.isFadeDuration(pid, cid);

export const fadeSetting = (time: number): LampSetting => ({
  isFor: hasFadeTime,
  tellGroup: id => MeshUtil.lightnessTimeGroupSet(id, time),
  writesOf: (btAddr, unit) => [fadeWrite(btAddr, unit, time)],
});
