// Complete: a message that devices understand stays here also while nobody sends it.

import { BleUtil } from '../../core/ble/BleUtil';
import { int32 } from '../../core/ble/fields';
import { constant } from '../../core/constant';
import { isDemo } from '../../core/constant/modes';
import { DeviceFunctionByPidCidUtil } from '../../core/products/DeviceFunctionByPidCidUtil';
import { toDevice, toGroup } from '../../mesh/delivery';
import { setDemoGroup, setDemoUnit } from '../../mesh/demo/demo';
import { sliderSend, toGroupId } from '../../mesh/sending';
import type { ControlId } from '../../mesh/units/lookups';
import { valueReader } from '../../mesh/vendor/replyStatus';
import { sendBrand, sendVendor } from '../../mesh/vendor/vendor';
import { ZiRuzUdi } from '../../platform/mesh';
import type { AddressText, Bytes } from '../../platform/mesh/contract';
import {
  type EnergySetting,
  energySetting,
  LOCAL,
  OP_SETTING_GET,
  OP_SETTING_SET,
  readEnergySetting,
} from './energySetting';
import { sunTracker } from './sunTracker';

const { u16, u32 } = BleUtil;

// A light program: steps of six numbers, stored in pages of five steps
const STEP_LENGTH = 6;
const PAGE_STEPS = 5;
const UPLOADED_PROGRAM = 0;

const chunks = <Item>(items: readonly Item[], length: number) =>
  Array.from({ length: Math.ceil(items.length / length) }, (_, i) => items.slice(i * length, (i + 1) * length));

const stepText = ([func, first, second, third, transitionTime, waitTime]: readonly number[]) =>
  JSON.stringify({ func, value: [first, second, third], transitionTime, waitTime });

/** What lamps and drivers are asked and told besides their light. */
export const LightUtil = {
  // PWM frequency of a driver, in Hz
  getLightFreq: (btAddr: AddressText) => sendBrand(btAddr, [81]),
  setLightFreq: (btAddr: AddressText, frequency: number) => sendBrand(btAddr, [82, ...u32(frequency)]),
  /** Of `get_light_freq`. */
  readLightFreq: valueReader(int32),

  // Rated power of a unit in watts, from which its use of energy is reckoned; 0 for none
  getLightPower: (btAddr: AddressText) => toDevice(btAddr, address => sendVendor(address, OP_SETTING_GET, [])),
  /** Of all units at once: one that is left out gets 0. Where the device keeps a record, it goes on with that. */
  setLightPower(btAddr: AddressText, powers: number[], record?: Omit<EnergySetting, 'powers'>) {
    const setting = energySetting({ type: powers.some(Boolean) ? 2 : 0, minutes: 3, mode: 1, ...record, powers });
    toDevice(btAddr, address => sendVendor(address, OP_SETTING_SET, setting));
  },
  /** Of `light_power_setting`: how the device keeps a record, if it does. */
  readRecord(data: Bytes) {
    const { type, minutes = 0, mode = 0 } = readEnergySetting(data) ?? {};
    return type === LOCAL ? { type, minutes, mode } : undefined;
  },
  /** Of the same; nothing when it ends before this unit. */
  readLightPower(data: Bytes, unit: number) {
    const setting = readEnergySetting(data);
    return setting?.type === 0 ? 0 : setting?.powers[unit];
  },

  /** Dims by a level of 16 bits, finer than percent can; `type` is 0 while a slider moves and 1 for its last value. */
  deepControl(isGroup: boolean, controlId: ControlId, unit: number, level: number, type: number) {
    if (isDemo()) {
      const lowest = { level: 1, onOff: true };
      if (isGroup) setDemoGroup(toGroupId(controlId), lowest, type === 1);
      else setDemoUnit(String(controlId), unit, lowest, type === 1);
      return;
    }
    const { isSkipped, transition, ack } = sliderSend(type, isGroup ? constant.ACK_TYPE_NONE : constant.ACK_TYPE_ALL);
    if (isSkipped) return;
    if (isGroup) toGroup(controlId, id => ZiRuzUdi.levelSetGroup(id, level, transition, constant.DELAY, ack));
    else
      toDevice(String(controlId), address => ZiRuzUdi.levelSet(address, unit, level, transition, constant.DELAY, ack));
  },

  /** The answer is `onTimeStatus`. */
  getLightTime: (btAddr: AddressText, unit: number) => toDevice(btAddr, address => ZiRuzUdi.timeGet(address, unit)),
  getStatusChangeHistory: (btAddr: AddressText) =>
    toDevice(btAddr, address => ZiRuzUdi.getStatusChangeHistory(address)),

  /** Stores the product's demonstration of a day's light in a lamp and starts it. */
  startSunRiseSetLight: (btAddr: AddressText, pid: number, cid: number) =>
    toDevice(btAddr, address => {
      const steps = chunks(DeviceFunctionByPidCidUtil.getAutoColorTemperatureDemo(pid, cid), STEP_LENGTH);
      const pages = chunks(steps.map(stepText), PAGE_STEPS);
      const ack = constant.ACK_TYPE_REMOTE;
      pages.forEach((page, i) => {
        ZiRuzUdi.lightModeConfigSet(address, i + 1, 0, page, ack);
      });
      const pageNumbers = pages.flatMap((_, i) => u16(i + 1));
      ZiRuzUdi.lightModeConfigMixSet(address, 0, 255, pageNumbers, ack);
      ZiRuzUdi.lightModeControl(address, 1, UPLOADED_PROGRAM, ack);
    }),

  ...sunTracker,
};
