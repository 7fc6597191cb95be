import { BleUtil } from '../core/ble/BleUtil';
import { constant } from '../core/constant';
import type { ButtonTarget } from '../core/home/deviceTypes';
import {
  actionSlots,
  controlMode,
  entry,
  readControlMode,
  readTargetsWithData,
  targetsWithData,
  whole,
} from '../mesh/buttons/configLayout';
import { DIMMED } from '../mesh/settings/motionSteps';
import { ProfileConstant } from '../mesh/vendor/profileConstant';
import type { Bytes } from '../platform/mesh/contract';

/** What a sensor drives by itself, as the configuration that it keeps. */

const { u16, byte2short, percent2Level, zqLevel2Percent } = BleUtil;

const {
  CONTROL_MODE_GROUP,
  CONTROL_MODE_TLV_MULTI_CMDS_MULTI_DEVICES,
  CONTROL_MODE_TLV_TYPE_DEVICE_AND_DATA,
  ZQ_PROFILE_CORE_OP_SENSOR_DATA_STATUS: SENSED,
  ZQ_PROFILE_CORE_OP_SENSOR_DATA_FUNC_ONOFF: ONOFF,
  ZQ_PROFILE_CORE_OP_SENSOR_DATA_FUNC_LEVEL: LEVEL,
  ZQ_PROFILE_CORE_OP_SENSOR_DATA_FUNC_CTL: CTL,
  ZQ_PROFILE_CORE_OP_SENSOR_DATA_FUNC_HSL: HSL,
  ZQ_PROFILE_CORE_OP_SENSOR_DATA_FUNC_SCENE: SCENE,
  ZQ_PROFILE_CORE_OP_SENSOR_DATA_FUNC_NONE: NONE,
} = ProfileConstant;

export const SensorModeConstant = {
  /** Somebody is there: the targets are switched on. */
  SENSOR_MODE_EXIT: 1,
  /** Nobody is there: the targets go out after a time. */
  SENSOR_MODE_NO_ONE: 2,
};

/** A unit, a group or a scene; `step1Time` is how long it stays on. */
export type SensorTarget = ButtonTarget & { apperanceType: string; name: string; step1Time: number };

const dimmed = [...u16(DIMMED.step2Time), ...u16(DIMMED.step2Level)];

const words = (...values: number[]) => values.flatMap(value => u16(value));

/** What a target is to do: a function and its values. */
function functionOf(target: ButtonTarget) {
  const { isHsl, isCtl, isLevel, onOff, level = 0, hue = 0, saturation = 0, temperature = 0, deltaUv = 0 } = target;
  const lightness = percent2Level(level);
  if (isHsl && temperature === -1 && deltaUv === 0) return words(HSL, lightness, hue, saturation);
  if (isHsl || isCtl) return words(CTL, lightness, temperature, deltaUv);
  return isLevel ? words(LEVEL, lightness) : [...u16(ONOFF), onOff ? 1 : 0];
}

const dark = {
  isHsl: false,
  isCtl: false,
  isLevel: false,
  onOff: false,
  level: 0,
  temperature: -1,
  hue: -1,
  saturation: 65535,
  deltaUv: 0,
};

function readFunction(data: Bytes): Partial<SensorTarget> {
  const [first, second, third, fourth] = [2, 4, 6, 8].map(pos => byte2short(data, pos));
  const light = { ...dark, isLevel: true, onOff: true, level: zqLevel2Percent(first) };
  switch (byte2short(data, 0)) {
    case NONE:
      return { ...dark, step1Time: first };
    case HSL:
      return { ...light, isHsl: true, isCtl: true, hue: second, saturation: third, step1Time: fourth };
    case CTL:
      return { ...light, isCtl: true, temperature: second, deltaUv: third, step1Time: fourth };
    case LEVEL:
      return { ...light, step1Time: second };
    case SCENE: {
      const scene = { controlId: data[2] & 0xff, index: 0, apperanceType: constant.SCENE_TYPE };
      return { ...dark, ...scene, onOff: true, step1Time: byte2short(data, 3) };
    }
    default:
      return { ...dark, onOff: data[2] === 1, step1Time: byte2short(data, 3) };
  }
}

/** Drives units and groups; none when they don't fit into the sensor. */
export function multiCmdDevicesGroup(targets: readonly ButtonTarget[], mode: number, step1Time: number) {
  if (targets.length === 0) return [0, 255, 0];
  const dataOf = (target: ButtonTarget) =>
    mode === SensorModeConstant.SENSOR_MODE_EXIT
      ? [...functionOf(target), ...u16(step1Time), ...dimmed]
      : words(NONE, step1Time);
  return whole([0, controlMode(CONTROL_MODE_TLV_MULTI_CMDS_MULTI_DEVICES), ...targetsWithData(targets, dataOf)]);
}

/** The targets and the mode in a sensor's answer. */
export function initSensorSetting({ data: config }: { data: Bytes }): { controlData: SensorTarget[]; mode: number } {
  const { SENSOR_MODE_EXIT, SENSOR_MODE_NO_ONE } = SensorModeConstant;
  if (readControlMode(config) !== CONTROL_MODE_TLV_MULTI_CMDS_MULTI_DEVICES) {
    return { controlData: [], mode: SENSOR_MODE_EXIT };
  }
  const entries = readTargetsWithData(config.slice(2));
  const targets = entries.map(({ target, data }) => {
    const read = { apperanceType: constant.LIGHT_TYPE, step1Time: 0, ...target, ...readFunction(data) };
    return { ...read, name: String(read.controlId) };
  });
  // Of what is named twice the later entry holds
  const latest = new Map(targets.map(target => [`${target.controlId}/${target.index}`, target]));
  const last = entries.at(-1);
  const isUnmanned = last !== undefined && byte2short(last.data, 0) === NONE;
  return { controlData: [...latest.values()], mode: isUnmanned ? SENSOR_MODE_NO_ONE : SENSOR_MODE_EXIT };
}

const everyUnit = Array<number>(8).fill(0xff);

/** Recalls a scene. */
export function oneCmdScene(scene: number, time: number) {
  if (scene < 0 || scene > 255) return undefined;
  const recall = [...everyUnit, ...u16(SCENE), scene, ...u16(time), ...dimmed];
  return [
    0,
    controlMode(CONTROL_MODE_TLV_MULTI_CMDS_MULTI_DEVICES),
    ...entry(CONTROL_MODE_TLV_TYPE_DEVICE_AND_DATA, recall),
  ];
}

const ONE_ROOM = [0, CONTROL_MODE_GROUP, 2, 1];

/** Drives all lights of a room. */
export const groupModeSensor = (roomId: number) => [
  ...ONE_ROOM,
  ...[roomId, 0, 0, 0, 0, 0, 0],
  ...actionSlots({ press: [...u16(SENSED), 2, 1, 1], release: [...u16(SENSED), 2, 1, 0] }),
];

/** The room in such a configuration; nothing for any other. */
export const roomDrivenBy = (config: Bytes): number | undefined =>
  ONE_ROOM.every((byte, at) => config[at] === byte) ? config[ONE_ROOM.length] : undefined;
