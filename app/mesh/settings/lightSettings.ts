/*
 * Reads and sets a lamp's brightness bounds and its fade time, the latter for groups too. The
 * upper bound depends on the driver's current: `shareOfCurrent` gives the share of full light,
 * `lightnessRangeSet` multiplies the maximum by it before sending, and `readMaxBrightness` divides
 * a reported level by it to get back to the chosen percent.
 */
import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import { DeviceFunctionByPidCidUtil } from '../../core/products/DeviceFunctionByPidCidUtil';
import { ZiRuzUdi } from '../../platform/mesh';
import type { AddressText } from '../../platform/mesh/contract';
import { toDevice, toGroup } from '../delivery';
import { int } from '../sending';
import type { ControlId } from '../units/lookups';

const { ACK_TYPE_NONE } = constant;

export const lightnessRangeGet = (btAddr: AddressText, unit: number) =>
  toDevice(btAddr, address => ZiRuzUdi.lightLevelRangeGet(address, int(unit)));

/** How much of its full light a driver gives at a chosen current, from 0 to 1. */
export function shareOfCurrent(
  pid: number,
  cid: number,
  current: number,
  maxPower = DeviceFunctionByPidCidUtil.getMaxPower(pid, cid),
) {
  // A current of 0, or one at or above the maximum, counts as no limit; this also keeps the
  // division below from meeting a zero.
  const isLimited = DeviceFunctionByPidCidUtil.isCurrent(pid, cid) && current > 0 && current < maxPower;
  if (!isLimited) return 1;
  const percent = DeviceFunctionByPidCidUtil.getCurrentPercent(pid, cid, current);
  // At -1 the share is taken as proportional to the current: 350 of 700 mA gives 0.5.
  return percent === -1 ? current / maxPower : percent / 100;
}

/** Bounds a lamp's brightness, in percent. */
export function lightnessRangeSet(
  btAddr: AddressText,
  unit: number,
  min: number,
  max: number,
  pid: number,
  current: number,
  maxPower: number,
  cid: number,
) {
  if ([max, current, maxPower].map(int).some(Number.isNaN)) return;
  // With a share of 0.5, a maximum of 80 % is sent as 40 %.
  const highest = max * shareOfCurrent(pid, cid, int(current), int(maxPower));
  toDevice(btAddr, address =>
    ZiRuzUdi.lightLevelRangeSet(
      address,
      int(unit),
      Math.round(BleUtil.percent2Level(min)),
      Math.round(BleUtil.percent2Level(highest)),
      ACK_TYPE_NONE,
    ),
  );
}

/** The other way round: the percent that a reported maximum stands for. */
export function readMaxBrightness(level: number, pid: number, cid: number, current: number) {
  // The full current is the product's own here, so the result matches `lightnessRangeSet` only if
  // that was given the same `maxPower`.
  const share = shareOfCurrent(pid, cid, current);
  if (share === 1) return BleUtil.zqLevel2Percent(level);
  const onePercent = BleUtil.percent2Level(1) * share;
  return Math.min(100, Math.round(level / onePercent));
}

/** How long a lamp takes to fade, in ms. */
export const lightnessTimeSet = (btAddr: AddressText, unit: number, time: number) =>
  toDevice(btAddr, address => ZiRuzUdi.lightDefaultTransitionTimeSet(address, unit, int(time), ACK_TYPE_NONE));

export function lightnessTimeGroupSet(group: ControlId, time: number) {
  // A time that is no number is dropped before it reaches the native module.
  const ms = int(time);
  if (!Number.isNaN(ms)) toGroup(group, id => ZiRuzUdi.lightDefaultTransitionTimeSetGroup(id, ms, ACK_TYPE_NONE));
}

export const lightnessTimeGet = (btAddr: AddressText, unit: number) =>
  toDevice(btAddr, address => ZiRuzUdi.lightDefaultTransitionTimeGet(address, unit));
