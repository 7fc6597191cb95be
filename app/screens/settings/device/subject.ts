import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';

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

  const sensorLamp = units.findLast(({ pid, cid }) => is.isLightWithSensor(pid, cid));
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
