import type { ControlRow } from '../../../core/home/deviceTypes';
import { groupRow } from '../../../mesh/units/rows';
import type { Driven } from '../sensing/sensorCodec';
import { giveLamps, type LampSetting } from './giveLamps';
import { take } from './writeAll';

/** The devices that missed something of a Save, with their names. Its next steps don't wait for them. */
export type Missed = Map<ControlRow['controlId'], string>;

/**
 * Has a lamp take a setting, or those of a group that can have it. False when nobody has taken it. The user is told of a
 * single lamp; those of a group are noted in `missed`, and hold up nobody.
 */
export async function tellLamps(target: Driven, setting: LampSetting, missed: Missed): Promise<boolean> {
  if (!target.isGroup) return take(...setting.writesOf(String(target.controlId), target.index));
  const { taken, lacking } = await giveLamps([groupRow(Number(target.controlId), '', false)], setting, { missed });
  for (const { controlId, name } of lacking) missed.set(controlId, name);
  return taken.length > 0 || lacking.length === 0;
}
