/*
 * Turns switching, dimming and curtain moves of a device or a group into calls of the mesh module.
 * The demo home is answered by changing its stored state, and nothing is sent for it. Otherwise
 * the address or group id has to be usable before a call is chosen by the kind of unit and the
 * current settings. Slider commands get their transition and acknowledgement from sliderSend,
 * while the plain curtain commands leave the checks to toDevice and toGroup.
 */
import { BleUtil } from '../core/ble/BleUtil';
import { constant } from '../core/constant';
import { isDemo } from '../core/constant/modes';
import { SyncStorage } from '../core/SyncStorage';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText } from '../platform/mesh/contract';
import { OneCmdMultiDevicesUtil } from './buttons/OneCmdMultiDevicesUtil';
import { DeviceFunctionUtil } from './DeviceFunctionUtil';
import { macAddress, toDevice, toGroup } from './delivery';
import { dimmed, setDemoGroup, setDemoUnit, switched } from './demo/demo';
import { groupAck, sliderSend, toGroupId, toLevel } from './sending';
import type { ControlId } from './units/lookups';
import { sendVendor } from './vendor/vendor';
import { ZOREKUtil } from './vendor/ZOREKUtil';

/**
 * Copied once when the module loads, so a later change of these fields in `constant` has no effect
 * here. ACK_TYPE_ALL is read anew at each call.
 */
const { ACK_TYPE_NONE, TRANSITION_TIME, TRANSITION_TIME_PROCESS, DELAY } = constant;

/** Devices go on switching by themselves, on motion for instance. */
const isAuto = () => SyncStorage.getText('auto') === 'true';

/**
 * Picks exactly one way to send: a driver's channel first, then the call with group pairs, then
 * the one for devices that switch by themselves, and the plain call if none of these applies.
 */
export function onOff(btAddr: AddressText, unit: number, on: boolean) {
  if (isDemo()) return setDemoUnit(btAddr, unit, switched(on), true);
  const address = macAddress(btAddr);
  if (address.length === 0) return;
  // Comes before the other choices because a channel is reached by a vendor message, which carries
  // the unit in its data: channel 1 on is sent as 11, 1, 1.
  if (ZOREKUtil.isChannel(btAddr, unit)) return ZOREKUtil.controlOnOffZOREK(address, unit, on);

  const ack = constant.ACK_TYPE_ALL;
  if (DeviceFunctionUtil.IS_ONE_CMD_MULTI_DEVICES_LIGHTS) {
    // Group ids alternating with 1 or 0. A unit in groups 2, 34 and 170 that is switched on gives
    // 2, 1, 34, 1, 170, 1. This call takes isAuto as an argument, so it needs no second variant.
    const pairs = OneCmdMultiDevicesUtil.getGroupsOnOff(btAddr, unit, on);
    ZiRuzUdi.onoffSetWithGroups(address, unit, on, TRANSITION_TIME, DELAY, ack, isAuto(), pairs);
  } else if (isAuto()) ZiRuzUdi.onoffSetWithAuto(address, unit, on, TRANSITION_TIME, DELAY, ack);
  else ZiRuzUdi.onoffSet(address, unit, on, TRANSITION_TIME, DELAY, ack);
}

/** Switches a user group or a room; room 0 is every light. */
export function onOffGroup(group: ControlId, on: boolean) {
  const id = toGroupId(group);
  // Tested for NaN and not for being falsy, because 0 is a valid id.
  if (Number.isNaN(id)) return;
  if (isDemo()) return setDemoGroup(id, switched(on), true);

  const ack = groupAck();
  if (DeviceFunctionUtil.IS_ONE_CMD_MULTI_DEVICES_LIGHTS) {
    const pairs = OneCmdMultiDevicesUtil.getGroupsOnOffGroup(id, on);
    ZiRuzUdi.onoffSetGroupWithGroups(id, on, TRANSITION_TIME, DELAY, ack, isAuto(), pairs);
  } else if (isAuto()) ZiRuzUdi.onoffSetWithAutoGroup(id, on, TRANSITION_TIME, DELAY, ack);
  else ZiRuzUdi.onoffSetGroup(id, on, TRANSITION_TIME, DELAY, ack);
}

/** Dims a light or moves a curtain. `type` is 0 while the slider moves and 1 for its last value. */
export function level(btAddr: AddressText, unit: number, percent: number, type: number) {
  if (isDemo()) return setDemoUnit(btAddr, unit, dimmed(percent), type === 1);
  const address = macAddress(btAddr);
  if (address.length === 0) return;
  // While the slider moves this gives the transition 800 and no acknowledgement; for the last
  // value it gives 0 and the acknowledgement passed in.
  const { isMoving, isSkipped, transition, ack } = sliderSend(type, constant.ACK_TYPE_ALL);
  // Through the cloud the values of a moving slider are dropped and only the last one goes out.
  if (isSkipped) return;
  if (ZOREKUtil.isChannel(btAddr, unit)) {
    // Takes percent2Level and not toLevel, which differ at the low end: 1 percent is 655 here but
    // 1 for an ordinary light.
    return ZOREKUtil.controlRatioZOREK(address, unit, BleUtil.percent2Level(percent));
  }
  // Curtains come through here too, and they must get the plain call without group pairs.
  const isLight = OneCmdMultiDevicesUtil.getAppearanceType(btAddr, unit) === constant.LIGHT_TYPE;
  if (isLight && !isMoving && DeviceFunctionUtil.IS_ONE_CMD_MULTI_DEVICES_LIGHTS) {
    // A last value of 0 marks the groups as off, anything above as on.
    const pairs = OneCmdMultiDevicesUtil.getGroupsOnOff(btAddr, unit, percent > 0);
    ZiRuzUdi.levelSetWithGroups(address, unit, toLevel(percent), transition, DELAY, ack, pairs);
  } else ZiRuzUdi.levelSet(address, unit, toLevel(percent), transition, DELAY, ack);
}

/**
 * Looks at no single device, so there is neither a channel nor a curtain case as in `level`; a
 * group's curtains have their own function below.
 */
export function levelGroup(group: ControlId, percent: number, type: number) {
  const id = toGroupId(group);
  if (Number.isNaN(id)) return;
  if (isDemo()) return setDemoGroup(id, dimmed(percent), type === 1);

  const { isMoving, isSkipped, transition, ack } = sliderSend(type, groupAck());
  if (isSkipped) return;
  if (!isMoving && DeviceFunctionUtil.IS_ONE_CMD_MULTI_DEVICES_LIGHTS) {
    const pairs = OneCmdMultiDevicesUtil.getGroupsOnOffGroup(id, percent > 0);
    ZiRuzUdi.levelSetGroupWithGroups(id, toLevel(percent), transition, DELAY, ack, pairs);
  } else ZiRuzUdi.levelSetGroup(id, toLevel(percent), transition, DELAY, ack);
}

/** Moves the curtains of a group, always gently; closing them for good is switching them off. */
export function levelGroupCurtain(group: ControlId, percent: number, type: number) {
  const id = toGroupId(group);
  if (Number.isNaN(id)) return;
  if (isDemo()) return setDemoGroup(id, dimmed(percent), type === 1);

  const { isMoving, ack } = sliderSend(type, groupAck());
  const value = toLevel(percent);
  // Only a last value of exactly 0 switches off. For group 34 that sends onoffSetGroup with false,
  // while 0 from a moving slider is still sent as a level with the transition 800, and 1 percent
  // gives 1 and so stays a level.
  if (!isMoving && value === 0) onOffGroup(id, false);
  else ZiRuzUdi.levelSetGroup(id, value, TRANSITION_TIME_PROCESS, DELAY, ack);
}

/** Opens or closes a curtain as far as it goes, gently. Its first unit moves it; a second one turns its blades. */
export function curtainDraw(btAddr: AddressText, isOpen: boolean) {
  const percent = isOpen ? 100 : 0;
  // The demo home has to be answered here, since toDevice drops the command in it without changing
  // anything.
  if (isDemo()) return setDemoUnit(btAddr, constant.UNIT0, dimmed(percent), true);
  toDevice(btAddr, address =>
    ZiRuzUdi.levelSet(address, constant.UNIT0, toLevel(percent), TRANSITION_TIME_PROCESS, DELAY, ACK_TYPE_NONE),
  );
}

/**
 * Fully open goes out as level -1, the signed form of 65535, and closed as 0. An id that is NaN is
 * stopped by toGroup.
 */
export function curtainGroupDraw(group: ControlId, isOpen: boolean) {
  const percent = isOpen ? 100 : 0;
  if (isDemo()) return setDemoGroup(toGroupId(group), dimmed(percent), true);
  toGroup(group, id => ZiRuzUdi.levelSetGroup(id, toLevel(percent), TRANSITION_TIME_PROCESS, DELAY, ACK_TYPE_NONE));
}

export const curtainStop = (btAddr: AddressText) =>
  toDevice(btAddr, address => sendVendor(address, constant.VENDOR_CURTAIN_STOP, []));

/**
 * The group message carries one byte, 0, whereas the message to a single curtain has no data.
 */
export const curtainGroupStop = (group: ControlId) =>
  toGroup(group, id => ZiRuzUdi.vendorSendGroup(id, constant.VENDOR_CURTAIN_STOP, [0]));

/** Lets a curtain's motor turn the other way round. */
export const changeCurtainDir = (btAddr: AddressText) =>
  toDevice(btAddr, address => sendVendor(address, constant.VENDOR_CURTAIN_CHANGE_DIR, []));

/** Lets the mesh module know that a sensor switched a group. */
export const setGroupOnOff = (group: ControlId, on: number) => toGroup(group, id => ZiRuzUdi.setGroupOnoff(id, on));
