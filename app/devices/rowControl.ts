import { constant } from '../core/constant';
import { isDemo } from '../core/constant/modes';
import type { DeviceUnit } from '../core/home/deviceTypes';
import { unitKey } from '../core/home/unitKey';
import { MeshUtil } from '../mesh/MeshUtil';
import { ZiRuzUdi } from '../platform/mesh';
import { confirm, meshWrite, pause } from './confirmed';
import { ANSWER_MS, expectedLooks, expectState } from './expectedState';

type Target = { controlId: string | number; index: number; isGroup: boolean };

/** What a command to the row reaches: a unit, all units of a device, or the members of a group or room. */
function reaches({ controlId, index, isGroup }: Target) {
  return (unit: DeviceUnit) => {
    if (unit.apperanceType === constant.SWITCH_TYPE) return false;
    if (isGroup) return unit.group.includes(Number(controlId));
    return unit.controlId === controlId && (unit.index === index || index === constant.UNIT_MASK_ALL);
  };
}

/** Switches what a row stands for, and shows it at once. */
export function switchRow(row: Target, on: boolean) {
  if (row.isGroup) MeshUtil.onOffGroup(row.controlId, on);
  else MeshUtil.onOff(String(row.controlId), row.index, on);
  expectState(reaches(row), { onOff: on });
}

/** Dims what a row stands for. Only the last value of a movement is shown in the lists. */
export function dimRow(row: Target, percent: number, isFinal: boolean) {
  const type = isFinal ? 1 : 0;
  if (row.isGroup) MeshUtil.levelGroup(row.controlId, percent, type);
  else MeshUtil.level(String(row.controlId), row.index, percent, type);
  if (isFinal) showLevel(row, percent);
}

/** Shows a level that the row has just been given. */
export function showLevel(row: Target, percent: number) {
  const isReached = reaches(row);
  const canDim = ({ isLevel, isCtl, isHsl }: DeviceUnit) => isLevel || isCtl || isHsl;
  const look = percent > 0 ? { onOff: true, level: percent } : { onOff: false };
  expectState(unit => canDim(unit) && isReached(unit), look);
}

/**
 * A command that gets lost isn't repeated: the lists show after a moment what the lamp really does. Whoever relies on
 * the light before that makes sure of it here.
 */
export async function ensureCommands() {
  const looks = expectedLooks();
  if (looks.size === 0 || isDemo()) return;
  await confirm([pause(ANSWER_MS), meshWrite(() => ZiRuzUdi.allDevicesStatus(), 'allDevicesStatus')], { tries: 1 });
  // What one command reached shares a look, and is shown at once.
  for (const look of new Set(looks.values())) {
    const missed = new Set<DeviceUnit>();
    for (const unit of constant.ALL_DEVICES_UNITS) {
      if (looks.get(unitKey(unit)) !== look) continue;
      const { onOff = unit.onOff, level = unit.level } = look;
      if (level !== unit.level) MeshUtil.level(unit.controlId, unit.index, level, 1);
      else if (onOff !== unit.onOff) MeshUtil.onOff(unit.controlId, unit.index, onOff);
      else continue;
      missed.add(unit);
    }
    expectState(unit => missed.has(unit), look);
  }
}
