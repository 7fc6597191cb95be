import type { ControlRow, SensorLink } from '../../../../core/home/deviceTypes';
import { ProfileVerUtil } from '../../../../mesh/ProfileVerUtil';
import type { Conditions } from '../../../common/sensing/sensorCodec';
import { drivenLamps, listedLamps } from '../../../common/sensing/sensorWrites';
import { distinct, targetKey } from '../../../common/targets/targets';
import { isSceneTarget } from '../../choosing/sceneTarget';
import { sceneEntry } from '../link';

/** All that is set for one mode of a sensor. Part of it is kept by the sensor, part by its lamps. */
export type Setup = Omit<Conditions, 'sensitivity'> & { mode: number; targets: ControlRow[] };

/** What the devices hold now, and have to forget. */
export type Held = SensorLink & {
  /** The sensor has told its own rules. */
  keepsRules: boolean;
  /** It has told that it has no control target. */
  hasNoTarget: boolean;
};

/** Newer sensors apply their rule themselves, if the lamp is a newer one too. Otherwise the lamp has to keep it. */
export const isOld = (btAddr: string | number) => ProfileVerUtil.getProfileVer(btAddr) < 1;

/** The lamps that targets stand for. Of a scene those within reach. */
export function lampsOf(targets: readonly ControlRow[]): ControlRow[] {
  const members = targets.filter(isSceneTarget).flatMap(({ controlId }) => sceneEntry(Number(controlId))?.item ?? []);
  const isMember = (lamp: ControlRow) =>
    members.some(item => targetKey(item) === targetKey(lamp) || lamp.group.includes(Number(item.controlId)));
  const driven = drivenLamps(targets.filter(target => !isSceneTarget(target)));
  return distinct([...driven, ...(members.length > 0 ? listedLamps().filter(isMember) : [])]);
}
