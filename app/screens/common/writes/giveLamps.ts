import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import { isOffline } from '../../../core/home/reach';
import { isWholeHome } from '../../../core/home/rooms';
import { unitKey } from '../../../core/home/unitKey';
import { byKey } from '../../../core/indexed';
import { confirmAll, type HeldWrite, type Write, type WriteOptions } from '../../../devices/confirmed';
import { isLost } from '../../../mesh/units/lookups';
import type { AddressText } from '../../../platform/mesh/contract';
import type { Driven } from '../sensing/sensorCodec';
import { storedUnits } from '../targets/targets';
import { LAMPS_AT_ONCE } from './writeToUnits';

/** What lamps are to be set to. */
export type LampSetting = {
  /** Who of a group can have it. */
  isFor(unit: ControlRow): boolean;
  /** A group, a room or the whole home hears it at once, and nobody answers. A promise is waited for. */
  tellGroup(id: number): unknown;
  /** For one lamp. One with a `check` begins with the question where the lamp's group was told. */
  writesOf(btAddr: AddressText, unit: number): readonly (Write | HeldWrite)[];
};

/** Several settings as one. */
export const allOf = (settings: readonly LampSetting[]): LampSetting => ({
  isFor: unit => settings.some(({ isFor }) => isFor(unit)),
  tellGroup: id => Promise.all(settings.map(({ tellGroup }) => tellGroup(id))),
  writesOf: (btAddr, unit) => settings.flatMap(({ writesOf }) => writesOf(btAddr, unit)),
});

/** A lamp, a group or a room. */
export type LampTarget = Driven & Partial<Pick<ControlRow, 'name' | 'isLine'>>;

type Options = Pick<WriteOptions<LampTarget>, 'together' | 'life'> & {
  /** Devices that count as out of reach. */
  missed?: { has(btAddr: LampTarget['controlId']): boolean };
  onProgress?(done: number, count: number): void;
};

/** The lamps of groups, rooms or the whole home, which isn't in every unit's list. */
function membersOf(ids: readonly number[], { isFor }: LampSetting) {
  const net = currentNet();
  if (!net || ids.length === 0) return [];
  const wanted = new Set(ids);
  const isAll = ids.some(isWholeHome);
  return storedUnits(net).filter(unit => (isAll || unit.group.some(id => wanted.has(id))) && isFor(unit));
}

/**
 * Has lamps take a setting. Groups and rooms hear it in one message; then each of their lamps within reach is asked, a few
 * at a time, and told singly what it lacks.
 */
export async function giveLamps<Row extends LampTarget>(
  rows: readonly Row[],
  setting: LampSetting,
  { missed, onProgress, together = LAMPS_AT_ONCE, life }: Options = {},
) {
  const ids = rows.flatMap(({ isGroup, controlId }) => (isGroup ? [Number(controlId)] : []));
  const members = membersOf(ids, setting);
  const lamps = [...byKey([...rows.filter(({ isGroup }) => !isGroup), ...members], unitKey).values()];
  const heard = new Set(members.map(unitKey));
  const inDemo = isDemo();
  const isAbsent = (lamp: LampTarget) =>
    !inDemo && ((isOffline(lamp) && isLost(lamp)) || !!missed?.has(lamp.controlId));
  const absent = lamps.filter(isAbsent);
  const asked = lamps.filter(lamp => !isAbsent(lamp));

  const writesOf = (lamp: LampTarget) => {
    const writes = setting.writesOf(String(lamp.controlId), lamp.index);
    if (!heard.has(unitKey(lamp))) return writes;
    // In the demo home the group's message has reached all
    return inDemo ? [] : writes.map(write => ('check' in write ? write.check : write));
  };

  let isOver = false;
  const end = () => {
    isOver = true;
  };
  const leaving = appEvents.addListener('join_mesh', end);
  const leaveLife = life?.untilEnd(end);
  onProgress?.(0, asked.length);
  if (ids.length > 0) await Promise.all(ids.map(id => setting.tellGroup(id)));
  const silent = await confirmAll(isOver ? [] : asked, writesOf, {
    together,
    life,
    turnOf: ({ controlId }) => controlId,
    onProgress: done => onProgress?.(done, asked.length),
  });
  // Whatever is to follow must not reach the next network
  const lacking = new Set(isOver ? lamps : [...absent, ...silent]);
  leaving.remove();
  leaveLife?.();
  return { taken: lamps.filter(lamp => !lacking.has(lamp)), lacking: [...lacking] };
}
