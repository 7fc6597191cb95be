import * as v from 'valibot';
import { goodOnes, json, listOf, maybe, number, readAs, type Shape, text } from '../platform/shapes';
import { rowShape, sceneShape } from './home/homeShapes';
import { type StoreKey, SyncStorage } from './SyncStorage';

/** A structure under one key of the store; one that hasn't its shape counts as absent. */
export const stored = <Value>(key: StoreKey, shape: Shape<Value>) => ({
  read(): Value | undefined {
    const stored = SyncStorage.getText(key);
    return stored ? readAs(json(shape), stored, `stored: ${key}`) : undefined;
  },
  write: (value: Value) => SyncStorage.putValue(key, JSON.stringify(value)),
});

/** The scenes that all classrooms share. */
export const schoolScenes = stored('scene', goodOnes(sceneShape));

/** One beacon scene for each network. */
export const beaconScenes = stored(
  'beaconScene',
  v.object({ data: goodOnes(v.object({ netId: text, sceneName: text, data: listOf(rowShape) })) }),
);

/** The units that tell where the phone is; `sort` is the zone. */
export const beaconUnits = stored('beaconData', goodOnes(rowShape));

/** The user's names for the scene modes of desk lamps. */
export const fyrdalModeNames = stored(
  'fyrdalJaData',
  v.object({ data: goodOnes(v.object({ key: number, name: text })) }),
);

/** The copied setting of a motorised light head: percent, hundreds of kelvin, and those motors that were known. */
export const robotPreset = stored(
  'robotParameter',
  v.object({
    level: number,
    temperature: number,
    focalLength: maybe(number),
    robotLevel: maybe(number),
    swing: maybe(number),
  }),
);
