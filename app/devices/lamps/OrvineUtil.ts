// Complete: a message that devices understand stays here also while nobody sends it.

import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import type { ButtonTarget } from '../../core/home/deviceTypes';
import { actionSlots, targetLists, whole } from '../../mesh/buttons/configLayout';
import { sendConfig } from '../../mesh/buttons/UmbrixSwitchBtnConfig';
import { toDevice, toGroup } from '../../mesh/delivery';
import { syncTime } from '../../mesh/rhythm/rhythm';
import { type MotionSteps, setMotionSteps } from '../../mesh/settings/motionSteps';
import { type ControlId, getvAddr } from '../../mesh/units/lookups';
import { ProfileConstant } from '../../mesh/vendor/profileConstant';
import { sendVendor } from '../../mesh/vendor/vendor';
import { ZiRuzUdi } from '../../platform/mesh';
import type { AddressText, Bytes } from '../../platform/mesh/contract';
import { getElectricity, readElectricity } from '../batteryCharge';
import {
  CLEAR,
  type EnergySetting,
  energySetting,
  LOCAL,
  OFF,
  OP_SETTING_GET,
  OP_SETTING_SET,
  readEnergySetting,
} from './energySetting';

const { u16, byte2int, percent2Level } = BleUtil;
const { ACK_TYPE_NONE, ACK_TYPE_REMOTE } = constant;

const VENDOR_OP_ORVINAE = 14;
/** Op that asks for the recorded energy. */
const OP_DATA_GET = 0xffd4 + 0x8000;

/** Whether motion is counted too depends on how long an interval lasts. */
function recording(type: number, minutes: number, countsMotion: boolean, power: number) {
  const longMode = minutes < 60 ? 2 : 3;
  return energySetting({ type, minutes, mode: countsMotion ? longMode : 1, powers: [power] });
}

const sendEnergy = (btAddr: AddressText, setting: Bytes) =>
  toDevice(btAddr, address => sendVendor(address, OP_SETTING_SET, setting));
const sendGroupEnergy = (group: ControlId, setting: Bytes) =>
  toGroup(group, id => ZiRuzUdi.vendorSendGroup(id, OP_SETTING_SET, setting));

const setMode = (mode: number) => [1, mode];
/** Lamps that follow the clock need the right time. */
const syncClockFor = (mode: number) => mode === 0 && syncTime();

/** What a lamp does when its sensor sees motion. */
type Steps = [
  mode: number,
  step1Time: number,
  func: number,
  step1Level: number,
  step1Para1: number,
  step1Para2: number,
  offDuration: number,
  step2Time: number,
  step2Level: number,
  finalLevel: number,
];

const stepsOf = ([
  ...[enable, step1Time, func, step1Level, step1Para1, step1Para2, offDuration, step2Time, step2Level, finalLevel]
]: Steps): MotionSteps => ({
  ...{ enable, step1Time, func, step1Level, step1Para1, step1Para2, offDuration, step2Time, step2Level, finalLevel },
});

/** What the recording of a light is sent in, part after part. */
export type EnergyFrame =
  | { kind: 'start'; isEmpty: boolean }
  | { kind: 'data'; record: Bytes }
  /** The check value of the whole record, and what the exported file begins with. */
  | { kind: 'end'; crc: number; trailer: Bytes }
  /** An end that is too short to check the record by. */
  | { kind: 'broken' };

/** Lamps with a sensor of their own and a day of three periods, and battery controllers. */
export const OrvineUtil = {
  // Timer mode: 0 the periods follow the clock, 1 they only last so long. The answer is `get_orvine_timer_mode`.

  getTimerMode: (btAddr: AddressText) =>
    toDevice(btAddr, address => sendVendor(address, VENDOR_OP_ORVINAE, [0]), getvAddr),
  getGroupTimerMode: (group: ControlId) => toGroup(group, id => ZiRuzUdi.vendorSendGroup(id, VENDOR_OP_ORVINAE, [0])),
  setTimerMode(btAddr: AddressText, mode: number) {
    toDevice(btAddr, address => sendVendor(address, VENDOR_OP_ORVINAE, setMode(mode)), getvAddr);
    syncClockFor(mode);
  },
  setGroupTimerMode(group: ControlId, mode: number) {
    toGroup(group, id => ZiRuzUdi.vendorSendGroup(id, VENDOR_OP_ORVINAE, setMode(mode)));
    syncClockFor(mode);
  },
  /** Of `get_orvine_timer_mode`: whether the lamp follows the clock. */
  readTimerMode: (data: Bytes) => (data.length === 2 && data[0] === 3 ? data[1] === 0 : undefined),

  // When its day begins and ends; asked for as the timer mode is

  getDayTime: (btAddr: AddressText): void => OrvineUtil.getTimerMode(btAddr),
  setDayTime(
    isGroup: boolean,
    target: ControlId,
    startHour: number,
    endHour: number,
    startMinute: number,
    endMinute: number,
  ) {
    // Minutes of the day don't fit into one byte
    const range = [1, ...u16(60 * startHour + startMinute), ...u16(60 * endHour + endMinute)];
    if (isGroup) toGroup(target, id => ZiRuzUdi.vendorSendGroup(id, VENDOR_OP_ORVINAE, range));
    else toDevice(String(target), address => sendVendor(address, VENDOR_OP_ORVINAE, range), getvAddr);
  },

  // The sensor of a lamp

  orvineSensorSetTimeAndLevel: (btAddr: AddressText, index: number, ...steps: Steps) =>
    setMotionSteps({ controlId: btAddr, index }, stepsOf(steps)),
  orvineSensorSetGroupTimeAndLevel: (group: ControlId, ...steps: Steps) =>
    setMotionSteps({ controlId: group, isGroup: true }, stepsOf(steps)),

  orvineSensorSettingSet: (btAddr: AddressText, unit: number, property: number, isOn: boolean, sensitivity: number) =>
    toDevice(btAddr, address => ZiRuzUdi.sensorSettingSet(address, unit, property, isOn, sensitivity, ACK_TYPE_REMOTE)),
  orvineSensorSettingSetGroup: (group: ControlId, property: number, isOn: boolean, sensitivity: number) =>
    toGroup(group, id => ZiRuzUdi.sensorSettingSetGroup(id, property, isOn, sensitivity, ACK_TYPE_REMOTE)),

  /** In percent. */
  lightLevelRangeSetGroup(group: ControlId, min: number, max: number) {
    const [lowest, highest] = [min, max].map(percent => Math.round(percent2Level(percent)));
    toGroup(group, id => ZiRuzUdi.lightLevelRangeSetGroup(id, lowest, highest, ACK_TYPE_NONE));
  },

  /**
   * Has a lamp tell others what it senses. It holds several lists of targets, one in each slot; false, and nothing
   * changes, when one has too many.
   */
  bindOtherDevice(btAddr: AddressText, targets: readonly ButtonTarget[], slot: number) {
    const lists = targetLists(targets);
    const sensed = [...u16(ProfileConstant.ZQ_PROFILE_CORE_OP_SENSOR_DATA_STATUS), 2, 1, 1];
    const { CONTROL_MODE_TLV_ONE_CMD_MULTI_DEVICES } = ProfileConstant;
    const binding = [slot, CONTROL_MODE_TLV_ONE_CMD_MULTI_DEVICES, ...actionSlots({ release: sensed })];
    return sendConfig(btAddr, whole([...binding, lists.length, ...lists]), getvAddr);
  },

  // Recording of the energy that a lamp uses, every so many minutes; its rated power in watts

  getEnergySetting: (btAddr: AddressText) => toDevice(btAddr, address => sendVendor(address, OP_SETTING_GET, [])),
  setEnergySetting: (btAddr: AddressText, isOn: boolean, minutes: number, countsMotion: boolean, power: number) =>
    sendEnergy(btAddr, recording(isOn ? LOCAL : OFF, minutes, countsMotion, power)),
  setGroupEnergySetting: (group: ControlId, isOn: boolean, minutes: number, countsMotion: boolean, power: number) =>
    sendGroupEnergy(group, recording(isOn ? LOCAL : OFF, minutes, countsMotion, power)),
  /** Forgets what has been recorded. */
  clearEnergySetting: (btAddr: AddressText, minutes: number, countsMotion: boolean, power: number) =>
    sendEnergy(btAddr, recording(CLEAR, minutes, countsMotion, power)),
  clearGroupEnergySetting: (group: ControlId, minutes: number, countsMotion: boolean, power: number) =>
    sendGroupEnergy(group, recording(CLEAR, minutes, countsMotion, power)),
  /** Gives a lamp a setting as it has told it. */
  restoreEnergySetting: (btAddr: AddressText, setting: EnergySetting) => sendEnergy(btAddr, energySetting(setting)),
  /** Of `get_orvine_energy_setting`. */
  readEnergySetting(data: Bytes) {
    const setting = readEnergySetting(data);
    if (!setting) return undefined;
    const { type, minutes, mode, powers } = setting;
    return { isOn: type === LOCAL, minutes, countsMotion: type !== OFF && mode !== 1, power: powers[0] };
  },

  /** The answers are `get_orvine_energy_data`. */
  getEnergyData: (btAddr: AddressText) =>
    toDevice(btAddr, address => sendVendor(address, OP_DATA_GET, [184, 10]), getvAddr),
  readEnergyData(data: Bytes): EnergyFrame | undefined {
    switch (data[0]) {
      case 0:
        return { kind: 'start', isEmpty: data.every(byte => byte === 0) };
      case 1:
        return { kind: 'data', record: data.slice(4) };
      case 2:
        if (data.length <= 5) return { kind: 'broken' };
        return { kind: 'end', crc: byte2int(data, 1) >>> 0, trailer: data.slice(5, -5) };
    }
  },

  // What else a device is asked

  /** The answer is `onTimeStatus`. */
  getTime: (btAddr: AddressText) => toDevice(btAddr, address => ZiRuzUdi.timeGet(address, constant.UNIT0), getvAddr),
  getElectricity,
  readElectricity,
};
