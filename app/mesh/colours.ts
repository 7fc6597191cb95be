// Complete: a message that devices understand stays here also while nobody sends it.

import { BleUtil } from '../core/ble/BleUtil';
import { constant } from '../core/constant';
import { isDemo } from '../core/constant/modes';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText, Bytes } from '../platform/mesh/contract';
import { macAddress, toDevice, toGroup } from './delivery';
import { dimmed, setDemoMembers, setDemoUnit } from './demo/demo';
import { groupAck, sliderSend, toGroupId, toLevel } from './sending';
import { type ControlId, getvAddr } from './units/lookups';
import { ProfileConstant } from './vendor/profileConstant';
import { sendVendor } from './vendor/vendor';

// `percent` is the brightness; `type` is 0 while a slider moves and 1 for its last value.

const { TRANSITION_TIME, DELAY, DELTA_UV } = constant;

/** White light, `warmth` in percent of what the lamp can do. */
export function temperature(btAddr: AddressText, unit: number, percent: number, warmth: number, type: number) {
  const value = Math.trunc(BleUtil.percent2Level(warmth));
  if (isDemo()) {
    return setDemoUnit(btAddr, unit, { ...dimmed(percent), temperature: value & 0xffff }, type === 1);
  }
  const address = macAddress(btAddr);
  if (address.length === 0) return;
  const { transition, ack } = sliderSend(type, constant.ACK_TYPE_ALL);
  ZiRuzUdi.ctlSet(address, unit, toLevel(percent), value, DELTA_UV, transition, DELAY, ack);
}

export function temperatureGroup(group: ControlId, percent: number, warmth: number, type: number) {
  const id = toGroupId(group);
  if (Number.isNaN(id)) return;
  const value = Math.trunc(BleUtil.percent2Level(warmth));
  if (isDemo()) {
    return setDemoMembers(id, { ...dimmed(percent), temperature: value & 0xffff }, false);
  }
  const { transition, ack } = sliderSend(type, groupAck());
  ZiRuzUdi.ctlSetGroup(id, toLevel(percent), value, DELTA_UV, transition, DELAY, ack);
}

/** White light by the lamp's own values; at once, or with `fades` as gently as a level follows a slider. */
export function temperatureFyrDal(
  btAddr: AddressText,
  unit: number,
  percent: number,
  value: number,
  deltaUv: number,
  type: number,
  fades = false,
) {
  if (isDemo()) return setDemoUnit(btAddr, unit, { temperature: value, deltaUv }, type === 1);
  const address = macAddress(btAddr);
  if (address.length === 0) return;
  const { transition, ack } = sliderSend(type, constant.ACK_TYPE_ALL);
  const white = [Math.trunc(value), Math.trunc(deltaUv)] as const;
  ZiRuzUdi.ctlSet(address, unit, toLevel(percent), ...white, fades ? transition : TRANSITION_TIME, DELAY, ack);
}

export function temperatureGroupFyrDal(
  group: ControlId,
  percent: number,
  value: number,
  deltaUv: number,
  type: number,
  fades = false,
) {
  const id = toGroupId(group);
  if (Number.isNaN(id)) return;
  if (isDemo()) {
    return setDemoMembers(id, { ...dimmed(percent), temperature: value, deltaUv }, type === 1);
  }
  const { transition, ack } = sliderSend(type, groupAck());
  const white = [Math.trunc(value), Math.trunc(deltaUv)] as const;
  ZiRuzUdi.ctlSetGroup(id, toLevel(percent), ...white, fades ? transition : TRANSITION_TIME, DELAY, ack);
}

/** Kelvin and delta-uv as lamps with colour points take them. From 201 on a delta-uv is the code of such a point. */
const colourPoint = (kelvin: number, deltaUv: number) =>
  [(kelvin - 1000) << 2, deltaUv < 201 ? 2 * deltaUv : deltaUv] as const;

/** White light in kelvin. */
export function temperatureVestrel(
  btAddr: AddressText,
  unit: number,
  percent: number,
  kelvin: number,
  deltaUv: number,
  type: number,
) {
  temperatureFyrDal(btAddr, unit, percent, ...colourPoint(kelvin, deltaUv), type);
}

export function temperatureGroupVestrel(
  group: ControlId,
  percent: number,
  kelvin: number,
  deltaUv: number,
  type: number,
) {
  temperatureGroupFyrDal(group, percent, ...colourPoint(kelvin, deltaUv), type);
}

/** Colour; hue and saturation have 16 bits. */
export const hSL = (
  btAddr: AddressText,
  unit: number,
  percent: number,
  hue: number,
  saturation: number,
  type: number,
) => hSLByVestrel(btAddr, unit, toLevel(percent), hue, saturation, type);

export const hSLGroup = (group: ControlId, percent: number, hue: number, saturation: number, type: number) =>
  hSLGroupByVestrel(group, toLevel(percent), hue, saturation, type);

/** Colour with a lightness of 16 bits as well. */
export function hSLByVestrel(
  btAddr: AddressText,
  unit: number,
  lightness: number,
  hue: number,
  saturation: number,
  type: number,
) {
  if (isDemo()) return setDemoUnit(btAddr, unit, { hue: hue & 0xffff }, false);
  const address = macAddress(btAddr);
  if (address.length === 0) return;
  const { ack } = sliderSend(type, constant.ACK_TYPE_ALL);
  ZiRuzUdi.hslSet(address, unit, lightness, Math.trunc(hue), Math.trunc(saturation), ack);
}

export function hSLGroupByVestrel(group: ControlId, lightness: number, hue: number, saturation: number, type: number) {
  const id = toGroupId(group);
  if (Number.isNaN(id)) return;
  if (isDemo()) {
    const percent = BleUtil.zqLevel2Percent(lightness & 0xffff);
    return setDemoMembers(id, { ...dimmed(percent), hue: hue & 0xffff }, false);
  }
  const { ack } = sliderSend(type, groupAck());
  ZiRuzUdi.hslSetGroup(id, lightness, hue, saturation, ack);
}

// The colour loops of older lamps

const loop = (start: number, kind: number, time: number) => [
  ProfileConstant.ZQ_PROFILE_CORE_OP_LOOP,
  start,
  kind,
  ...BleUtil.u16(time),
];

/** The only loop of lamps that have a single one. */
const SINGLE_LOOP = [127, 180, 1, 8];

/** `kind` 0 white, 1 colour, 2 both; `time` in ms. */
export const umbrixLoop = (btAddr: AddressText, start: number, kind: number, time: number) =>
  toDevice(btAddr, address => sendVendor(address, constant.VENDOR_OP_UMBRIX, loop(start, kind, time)), getvAddr);

export const umbrixLoop2 = (btAddr: AddressText) =>
  toDevice(btAddr, address => sendVendor(address, 0, SINGLE_LOOP), getvAddr);

/** A group's lamps have to start their loop together. */
const sendLoop = (group: ControlId, op: number, data: Bytes) =>
  toGroup(group, id => {
    ZiRuzUdi.useSyncCmd(true);
    ZiRuzUdi.vendorSendGroup(id, op, data);
    ZiRuzUdi.useSyncCmd(false);
  });

export const umbrixLoopGroup = (group: ControlId, start: number, kind: number, time: number) =>
  sendLoop(group, constant.VENDOR_OP_UMBRIX, loop(start, kind, time));

export const umbrixLoopGroup2 = (group: ControlId) => sendLoop(group, 0, SINGLE_LOOP);
