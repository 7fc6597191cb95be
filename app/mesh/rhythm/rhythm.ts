import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import type { RhythmPoint } from '../../core/home/homeTypes';
import { ZiRuzUdi } from '../../platform/mesh';
import type { AddressText, SunTimes } from '../../platform/mesh/contract';
import { toDevice, toGroup, toNetwork } from '../delivery';
import { int, ints } from '../sending';
import { setClock, utcOffset } from '../settings/clock';
import { type ControlId, getvAddr } from '../units/lookups';
import { ProfileConstant } from '../vendor/profileConstant';
import { umbrixCaclDynamic } from './rhythmLight';
import { umbrixSunRiseSet } from './sunTimes';

const { ACK_TYPE_NONE, ACK_TYPE_REMOTE } = constant;
const { ZQ_CLOCK_TYPE_MANUAL } = ProfileConstant;

/** Switches a lamp's daily rhythm: `mode` 1 on, 0 off. */
export const rhythmSet = (btAddr: AddressText, unit: number, mode: number, ...times: SunTimes) =>
  toDevice(btAddr, address =>
    ZiRuzUdi.dynamicSet(address, unit, mode === 0, mode, ZQ_CLOCK_TYPE_MANUAL, ...ints(times), ACK_TYPE_REMOTE),
  );

export const rhythmGroupSet = (group: ControlId, mode: number, ...times: SunTimes) =>
  toGroup(group, id => ZiRuzUdi.dynamicSetGroup(id, mode === 0, mode, ZQ_CLOCK_TYPE_MANUAL, ...times, ACK_TYPE_REMOTE));

/** Asks whether a lamp's rhythm is on. */
export const dynamicGet = (btAddr: AddressText, unit: number) =>
  toDevice(btAddr, address => ZiRuzUdi.dynamicGet(address, unit), getvAddr);

/** The six points of a rhythm, each the JSON text of an `AstroPoint`. */
export const astroRegSet = (btAddr: AddressText, unit: number, points: readonly string[]) =>
  toDevice(btAddr, address => ZiRuzUdi.astroRegSet(address, unit, points, ACK_TYPE_REMOTE));

export const astroRegGroupSet = (group: ControlId, points: readonly string[]) =>
  toGroup(group, id => ZiRuzUdi.astroRegSetGroup(id, points, ACK_TYPE_NONE));

const ALL_POINTS = 255;

export const astroRegGet = (btAddr: AddressText, unit: number) =>
  toDevice(btAddr, address => ZiRuzUdi.astroRegGet(address, unit, ALL_POINTS));

/** Lets a lamp run through its day in a minute; 0 ends it. */
export const dynamicFastSet = (btAddr: AddressText, unit: number, start: number) =>
  toDevice(btAddr, address => ZiRuzUdi.dynamicFastSet(address, int(unit), start, ACK_TYPE_REMOTE));

export const dynamicFastGroupSet = (group: ControlId, start: number) =>
  toGroup(group, id => ZiRuzUdi.dynamicFastSetGroup(id, start, ACK_TYPE_NONE));

/** Sets the clocks of all devices. */
export const syncTime = () => toNetwork(() => setClock(constant.BROADCAST_ADDR));

/**
 * Lets the mesh module know what light a lamp's rhythm gives at present, without asking the lamp. Longitude and
 * latitude as stored; without a position nothing can be told.
 */
export function syncRhythm(
  longitude: string,
  latitude: string,
  btAddr: AddressText,
  unit: number,
  points: readonly RhythmPoint[],
) {
  if (!longitude || !latitude || points.length === 0) return;
  const now = new Date();
  const sun = umbrixSunRiseSet(Number(longitude), Number(latitude), utcOffset(now), now.getMonth() + 1, now.getDate());
  const { level, temp } = umbrixCaclDynamic(points, 3600 * now.getHours() + 60 * now.getMinutes(), sun);
  ZiRuzUdi.setDeviceCtl(btAddr, unit, BleUtil.percent2Level(level), BleUtil.percent2Level(temp), 0);
}
