// Complete: a message that devices understand stays here also while nobody sends it.

import { BleUtil } from '../core/ble/BleUtil';
import { after, as, fields, int32Be, reader, uint8, uint16, uint16Be } from '../core/ble/fields';
import { constant } from '../core/constant';
import type { ButtonTarget } from '../core/home/deviceTypes';
import { DeviceFunctionByPidCidUtil } from '../core/products/DeviceFunctionByPidCidUtil';
import { sendConfig, UmbrixSwitchBtnConfig } from '../mesh/buttons/UmbrixSwitchBtnConfig';
import { macAddress, toDevice, virtualOrMacAddress } from '../mesh/delivery';
import { ON_MOTION, setMotionSteps } from '../mesh/settings/motionSteps';
import { type ControlId, getDeviceCid, getDevicePid, getvAddr } from '../mesh/units/lookups';
import { valueReader } from '../mesh/vendor/replyStatus';
import { sendBrand, sendVendor } from '../mesh/vendor/vendor';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText } from '../platform/mesh/contract';
import { groupModeSensor, initSensorSetting, multiCmdDevicesGroup, oneCmdScene } from './sensorLink';

const { u16 } = BleUtil;

/** A battery sensor listens to its public address only, also while it is in the report. */
const sensorAddress = (btAddr: AddressText) =>
  DeviceFunctionByPidCidUtil.isPowerSensor(getDevicePid(btAddr), getDeviceCid(btAddr))
    ? macAddress(btAddr)
    : virtualOrMacAddress(btAddr);

/** How long lamps stay on; their light is left to what the sensor is linked to. */
const timesOnly = (enable: number, step1Time: number, step1Para2: number, offDuration: number) => ({
  ...ON_MOTION,
  ...{ enable, step1Time, func: 0, step1Level: 0, step1Para1: 0, step1Para2, offDuration },
  ack: constant.ACK_TYPE_NONE,
});

type FirstStep = [
  mode: number,
  step1Time: number,
  func: number,
  step1Level: number,
  step1Para1: number,
  step1Para2: number,
  offDuration: number,
];

/** A question for settings; `value` 0 asks in its longer form. */
const question = (subOp: number, value: number) => (value === 0 ? [subOp, 0] : [subOp]);

/** Reads registers 0 to 8 of the sensor behind the device; the last two bytes are the check value. */
const READ_CLIMATE = [0, 1, 3, 0, 0, 0, 9, 0x85, 0xcc];

/** Distances in cm, `filterTime` in tenths of a second, `departureDelay` in seconds. */
export type RadarSettings = {
  sensitivity: number;
  detectionRange: number;
  shieldingDistance: number;
  filterTime: number;
  departureDelay: number;
  admissionSensitivity: number;
  entryIndentation: number;
};

/** `presence`, `motion` and `isHigh` (the sensitivity) are 1 or 0. */
export type PresenceSettings = {
  detectionRange: number;
  delayTime: number;
  presence: number;
  motion: number;
  isHigh: number;
};

/** What sensors are asked and told, and how their answers read. */
export const SensorUtil = {
  // What a sensor drives

  /** Asks for it; the answer is `get_sensor_setting`. */
  getSensorSettingNew: (btAddr: AddressText) =>
    toDevice(btAddr, address => sendVendor(address, UmbrixSwitchBtnConfig.BTN_FUNC_GET, [0]), virtualOrMacAddress),

  /** The same of a battery sensor, which may keep it in either of two places. */
  getPowerSensorSetting: (btAddr: AddressText, unit: number) =>
    toDevice(btAddr, address => {
      sendVendor(address, UmbrixSwitchBtnConfig.BTN_FUNC_GET, [0]);
      ZiRuzUdi.clientControlTargetGet(address, unit);
    }),

  /** The targets and the mode in that answer. */
  initSensorSetting,

  /** False, and nothing changes, when the targets don't fit into the sensor. */
  sensorLinkDeviceNew: (btAddr: AddressText, targets: readonly ButtonTarget[], mode: number, step1Time: number) =>
    sendConfig(btAddr, multiCmdDevicesGroup(targets, mode, step1Time)),

  sensorLinkSceneNew: (btAddr: AddressText, scene: number, time: number) =>
    sendConfig(btAddr, oneCmdScene(scene, time)),

  setSensorBySelf: (btAddr: AddressText, roomId: number) => sendConfig(btAddr, groupModeSensor(roomId), sensorAddress),

  // What a lamp does when a sensor sees motion

  sensorSetTimeAndLevel(
    btAddr: AddressText,
    index: number,
    ...[enable, step1Time, func, step1Level, step1Para1, step1Para2, offDuration]: FirstStep
  ) {
    const steps = { enable, step1Time, func, step1Level, step1Para1, step1Para2, offDuration };
    setMotionSteps({ controlId: btAddr, index }, { ...ON_MOTION, ...steps }, getvAddr);
  },

  sensorSetTimeAndLevelNew: (btAddr: AddressText, index: number, ...times: Parameters<typeof timesOnly>) =>
    setMotionSteps({ controlId: btAddr, index }, timesOnly(...times)),

  sensorSetGroupTimeAndLevelNew: (group: ControlId, ...times: Parameters<typeof timesOnly>) =>
    setMotionSteps({ controlId: group, isGroup: true }, timesOnly(...times)),

  // How a sensor senses

  sensorMotionSettingOnOff: (btAddr: AddressText, unit: number, isDisabled: boolean) =>
    toDevice(
      btAddr,
      address =>
        ZiRuzUdi.sensorSettingOnoffSet(
          address,
          unit,
          constant.SENSOR_PROPERTY_MOTION,
          isDisabled ? 0 : 1,
          constant.ACK_TYPE_NONE,
        ),
      virtualOrMacAddress,
    ),

  getSensorLumSelf: (btAddr: AddressText, unit: number) =>
    toDevice(btAddr, address => ZiRuzUdi.sensorSettingGet(address, unit, constant.SENSOR_PROPERTY_LUMINANCE)),

  /** Lets a sensor learn its surroundings. */
  setSensoSelf: (btAddr: AddressText) => sendBrand(btAddr, [45], sensorAddress),

  // Climate sensor

  /** The answer is `sensor_temp_humidity_setting`. */
  getSensorTempHumidity: (btAddr: AddressText) => toDevice(btAddr, address => sendVendor(address, 0, READ_CLIMATE)),

  /** Relative humidity in percent, degrees Celsius and lux. */
  readTempHumidity: reader(
    fields({
      humidity: as(after(4, uint16Be), tenths => tenths / 10),
      temperature: as(uint16Be, tenths => ((tenths << 16) >> 16) / 10),
      lux: after(10, int32Be),
    }),
  ),

  // Radar sensor

  getSeptumSensor: (btAddr: AddressText, value = 1) => sendBrand(btAddr, question(111, value)),

  setSeptumSensor: (btAddr: AddressText, settings: RadarSettings) =>
    sendBrand(btAddr, [
      112,
      settings.sensitivity,
      ...u16(settings.detectionRange),
      ...u16(settings.shieldingDistance),
      ...u16(settings.filterTime),
      ...u16(settings.departureDelay),
      settings.admissionSensitivity,
      ...u16(settings.entryIndentation),
    ]),

  /** Of `septum_sensor_setting`. */
  readSeptumSensor: valueReader(
    fields<RadarSettings>({
      sensitivity: uint8,
      detectionRange: uint16,
      shieldingDistance: uint16,
      filterTime: uint16,
      departureDelay: uint16,
      admissionSensitivity: uint8,
      entryIndentation: uint16,
    }),
  ),

  // 2.4 GHz presence sensor

  getZelto24GSensor: (btAddr: AddressText, value = 1) => sendBrand(btAddr, question(114, value)),

  setZelto24GSensor: (btAddr: AddressText, settings: PresenceSettings) =>
    sendBrand(btAddr, [
      115,
      settings.detectionRange,
      ...u16(settings.delayTime),
      settings.presence,
      settings.motion,
      settings.isHigh,
    ]),

  /** Of `zelto24g_sensor_setting`. */
  readZelto24GSensor: valueReader(
    fields<PresenceSettings>({
      detectionRange: uint8,
      delayTime: uint16,
      presence: as(uint8, byte => Number(byte === 1)),
      motion: as(uint8, byte => Number(byte === 1)),
      isHigh: as(uint8, byte => Number(byte !== 0)),
    }),
  ),
};
