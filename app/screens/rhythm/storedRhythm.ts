import { isDemo } from '../../core/constant/modes';
import { currentNet, editNet } from '../../core/home/homes';
import type { DeviceEntry, RhythmPoint } from '../../core/home/homeTypes';
import { isWholeHome } from '../../core/home/rooms';
import { unitKey } from '../../core/home/unitKey';
import type { Target } from '../../core/screen/routeTypes';
import { MeshUtil } from '../../mesh/MeshUtil';
import { POINT_COUNT } from '../../mesh/rhythm/astro';
import { entriesOf, isUnitRef, type TargetRef } from '../common/targets/targets';

export type DayRhythm = { isOn: boolean; points: RhythmPoint[] };

/** With the points that the lamp holds itself, as they travel, where others are stored while the rhythm is off. */
type StoredRhythm = DayRhythm & { inLamp?: readonly string[] };

/** In degrees; 0 while it isn't known. */
export type Place = { longitude: number; latitude: number };

const entryKey = ({ btAddr, index }: DeviceEntry) => unitKey({ controlId: btAddr, index });
const keyOf = ({ controlId, unitIndex }: Target) => unitKey({ controlId, index: unitIndex });

/** What the home knows of the rhythm of a unit or a group. */
export function storedRhythm(target: Target): Partial<DayRhythm> {
  const net = currentNet();
  const entry = target.isGroup
    ? net?.groups.find(({ groupId }) => groupId === Number(target.controlId))
    : net?.devices.find(device => entryKey(device) === keyOf(target));
  const points = entry?.rhythmData;
  return { isOn: entry?.isRhythmOpen, points: points?.length === POINT_COUNT ? points : undefined };
}

/** Points that were stored while the rhythm was off: they hold for as long as the lamp tells the same as then. */
export function pointsInPlaceOf(target: Target, inLamp: readonly string[]) {
  const entry = currentNet()?.devices.find(device => entryKey(device) === keyOf(target));
  return entry?.rhythmInLamp?.join() === inLamp.join() ? storedRhythm(target).points : undefined;
}

const isHome = (target: TargetRef) => !isUnitRef(target) && isWholeHome(Number(target.controlId));

/** Keeps a rhythm for units, and for groups their own entries, and has the lists show the light that it gives now. */
export function storeRhythm(
  targets: readonly TargetRef[],
  { isOn, points, inLamp }: StoredRhythm,
  { longitude, latitude }: Place,
) {
  editNet(net => {
    const { units, groups } = entriesOf(net, targets);
    for (const lamp of units) lamp.rhythmInLamp = isOn || !inLamp ? undefined : [...inLamp];
    for (const entry of [...groups, ...units]) {
      entry.isRhythmOpen = isOn;
      entry.rhythmData = points.map(point => ({ ...point }));
    }
  });

  const net = currentNet();
  // A whole home is left to report by itself.
  if (!net || !isOn || !longitude || !latitude || isDemo() || targets.some(isHome)) return;
  for (const { btAddr, index } of entriesOf(net, targets).units) {
    MeshUtil.syncRhythm(String(longitude), String(latitude), btAddr, index, points);
  }
}
