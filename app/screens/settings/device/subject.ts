import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import type { Routes } from '../../../core/screen/routes';
import type { PowerOn } from '../../../core/screen/routeTypes';
import { hasSensor } from '../../common/sensing/lampSensorSettings';

/** The unit or group that is edited, as the list of devices tells of it. */
export type Subject = {
  /** The unit itself, all units of a lamp that is one to people, or the members of a group. */
  units: readonly (ControlRow & { controlId: string })[];
  /** Of a group: those of its last lamp with a sensor, or 0. */
  pid: number;
  cid: number;
  /** The device whose sensor is asked how often it has seen motion. */
  sensorLamp?: string;
  isOn?: boolean;
  isCtl: boolean;
  isLevel: boolean;
  /** Of every unit of the device, in percent. */
  levels: readonly number[];
};

/** Charge in percent, energy in kWh. */
export type BatteryReport = { soc: number; energy: number; isOn: boolean };

/** What a lamp, or for some of it a group, is set to. */
export type LampValues = {
  name: string;
  /** The id of its room for this kind of device. */
  roomId: number;
  /** Percent. */
  minBrightness: number;
  maxBrightness: number;
  /** In ms. */
  transitionTime: number;
  /** The id of the product that the device is, or is to become. */
  model: number;
  /** In mA. */
  current: number;
  footPositionData: number[];
  powerOn: PowerOn;
  /** In watts. */
  power: number;
  battery: BatteryReport;
  /** The periods of the day follow the clock. */
  isTimerOn: boolean;
  /** How often the sensor has seen motion. */
  sensorNum: number;
};

export const unknownSubject: Subject = { units: [], pid: 0, cid: 0, isCtl: false, isLevel: false, levels: [] };

export function subjectOf(rows: readonly ControlRow[], params: Routes['DeviceSetting']): Subject {
  const { updateControlId, updateIndex, isUpdateGroup } = params;
  const own = rows
    .filter(row => row.isGroup === false)
    .filter(({ controlId, group }) =>
      isUpdateGroup ? group.includes(Number(updateControlId)) : controlId === updateControlId,
    );
  const isWhole = isUpdateGroup || updateIndex === constant.UNIT_MASK_ALL;
  const units = isWhole ? own : own.filter(({ index }) => index === updateIndex);
  if (units.length === 0) return unknownSubject;

  const sensorLamp = units.findLast(hasSensor);
  const product = isUpdateGroup ? sensorLamp : units[0];
  return {
    units,
    pid: product?.pid ?? 0,
    cid: product?.cid ?? 0,
    sensorLamp: sensorLamp?.controlId,
    isOn: units.some(({ onOff }) => onOff),
    isCtl: units.some(({ isCtl }) => isCtl),
    isLevel: units.some(({ isLevel, apperanceType }) => isLevel && apperanceType === constant.LIGHT_TYPE),
    levels: isUpdateGroup ? [] : own.map(({ level }) => level),
  };
}
