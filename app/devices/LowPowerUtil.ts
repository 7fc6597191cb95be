// Complete: a message that devices understand stays here also while nobody sends it.

import { after, fields, int32, list, reader } from '../core/ble/fields';
import { constant } from '../core/constant';
import type { ButtonTarget } from '../core/home/deviceTypes';
import { DeviceFunctionByPidCidUtil } from '../core/products/DeviceFunctionByPidCidUtil';
import { STEP, sendConfig, UmbrixSwitchBtnConfig } from '../mesh/buttons/UmbrixSwitchBtnConfig';
import { toDevice } from '../mesh/delivery';
import { setClock } from '../mesh/settings/clock';
import { sendBrand } from '../mesh/vendor/vendor';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText } from '../platform/mesh/contract';

const {
  BTN_FUNC_ON,
  BTN_FUNC_OFF,
  BTN_FUNC_ONOFF_TOGGLE,
  BTN_FUNC_TEMPERATURE_TOGGLE,
  BTN_FUNC_LEVEL,
  BTN_FUNC_TEMPERATURE,
  BTN_FUNC_RHYTHM_MODE,
} = constant;

/** What a key does to its room: a button function with its parameter, or a certain white light. */
type Binding = [func: number, parameter: number] | { level: number; temperature: number; button?: number };

const PLAIN = 3;

const elevenKeys: Record<number, Binding> = {
  0: [BTN_FUNC_ONOFF_TOGGLE, PLAIN],
  1: [BTN_FUNC_TEMPERATURE_TOGGLE, 65535],
  2: [BTN_FUNC_LEVEL, STEP],
  3: [BTN_FUNC_LEVEL, -STEP],
  5: [BTN_FUNC_TEMPERATURE, STEP],
  6: [BTN_FUNC_TEMPERATURE, -STEP],
};

/** The lights of this remote are kept one place before their keys. */
const fourKeys: Record<number, Binding> = {
  0: [BTN_FUNC_ONOFF_TOGGLE, PLAIN],
  1: { level: 50, temperature: 32767, button: 0 },
  2: { level: 100, temperature: 65535, button: 1 },
};

const bindingsByLayout: Record<string, Record<number, Binding>> = {
  [DeviceFunctionByPidCidUtil.SWITCH4_LAYOUT3]: fourKeys,
  [DeviceFunctionByPidCidUtil.SWITCH4_LAYOUT3V2]: fourKeys,
  [DeviceFunctionByPidCidUtil.SWITCH6_LAYOUT1]: {
    0: { level: 50, temperature: 32767 },
    1: { level: 100, temperature: 0 },
    2: { level: 50, temperature: 0 },
    3: { level: 100, temperature: 65535 },
    4: [BTN_FUNC_RHYTHM_MODE, PLAIN],
    5: [BTN_FUNC_ONOFF_TOGGLE, PLAIN],
    6: [BTN_FUNC_LEVEL, -STEP],
    7: [BTN_FUNC_LEVEL, STEP],
    8: [BTN_FUNC_TEMPERATURE, -STEP],
    9: [BTN_FUNC_TEMPERATURE, STEP],
  },
  [DeviceFunctionByPidCidUtil.SWITCH6_LAYOUT3]: {
    0: [BTN_FUNC_ON, PLAIN],
    1: [BTN_FUNC_TEMPERATURE, -STEP],
    2: [BTN_FUNC_OFF, -STEP],
    3: [BTN_FUNC_TEMPERATURE, STEP],
    4: [BTN_FUNC_LEVEL, STEP / 2],
    5: [BTN_FUNC_LEVEL, -STEP / 2],
  },
};

function bindingsOf(pid: number, cid: number): Record<number, Binding> {
  const { isLowPowerButton11, getSwitchLayout } = DeviceFunctionByPidCidUtil;
  return isLowPowerButton11(pid, cid) ? elevenKeys : (bindingsByLayout[getSwitchLayout(pid, cid)] ?? {});
}

function sendBinding(btAddr: AddressText, key: number, roomId: number, binding?: Binding): boolean {
  if (!binding) return false;
  const room = { controlId: roomId, index: 0, isGroup: true };
  if (Array.isArray(binding)) return LowPowerUtil.setLowerButton123(btAddr, key, [room], ...binding);
  const { button = key, ...light } = binding;
  return LowPowerUtil.setLowerButton127(btAddr, button, [{ ...room, isCtl: true, isLevel: true, ...light }]);
}

/** Panels and sensors that run on batteries: asleep until they are touched, and known by their public address only. */
export const LowPowerUtil = {
  /** An awake device answers with `onLowPowerDeviceFound`. */
  pingLowPower: (btAddr: AddressText) => toDevice(btAddr, address => ZiRuzUdi.pingLowPower(address)),

  syncLowPowerTime: (btAddr: AddressText) => toDevice(btAddr, setClock),

  setLowPowerSleep: (btAddr: AddressText) => toDevice(btAddr, address => ZiRuzUdi.lowPowerGoSleep(address, 3)),

  getLowPowerOperatingStatus: (btAddr: AddressText) => sendBrand(btAddr, [134]),

  /** Of `low_power_operating_status`: seconds awake and in all, and how often each key was pressed. */
  readOperatingStatus: reader(after(1, fields({ awake: int32, total: int32, presses: list(int32) }))),

  // Programming a key; false, and nothing changes, when the panel can't hold it. The answer is `button_setting_status`.

  /** All targets do the same. */
  setLowerButton123: (
    btAddr: AddressText,
    button: number,
    targets: readonly ButtonTarget[],
    func: number,
    parameter: number,
  ) => sendConfig(btAddr, UmbrixSwitchBtnConfig.oneCmdDevicesGroups(button, targets, func, parameter)),

  /** Every target takes its own state. */
  setLowerButton127: (btAddr: AddressText, button: number, targets: readonly ButtonTarget[]) =>
    sendConfig(btAddr, UmbrixSwitchBtnConfig.multiCmdDevicesGroup(button, targets)),

  /** The keys of a new panel that something is usually done with. */
  defaultKeys: (pid: number, cid: number) => Object.keys(bindingsOf(pid, cid)).map(Number),

  /** Gives such a key what keys of its layout usually do, for a room. */
  sendButtonSetting: (btAddr: AddressText, key: number, roomId: number, pid: number, cid: number) =>
    sendBinding(btAddr, key, roomId, bindingsOf(pid, cid)[key]),

  /** The same as on the usual remote of six keys, whatever the panel. */
  sendUmbrixButtonSetting: (btAddr: AddressText, key: number, roomId: number) =>
    sendBinding(btAddr, key, roomId, bindingsByLayout[DeviceFunctionByPidCidUtil.SWITCH6_LAYOUT1][key]),
};
