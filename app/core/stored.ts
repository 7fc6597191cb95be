import type { ControlRow } from './home/deviceTypes';
import type { SceneEntry } from './home/homeTypes';
import { type StoreKey, SyncStorage } from './SyncStorage';

/** A structure under one key of the store; one that can't be read counts as absent. */
const stored = <Value>(key: StoreKey) => ({
  read(): Value | undefined {
    const text = SyncStorage.getText(key);
    if (!text) return undefined;
    try {
      return JSON.parse(text) as Value;
    } catch {
      console.warn(`stored: ${key} could not be read`);
      return undefined;
    }
  },
  write: (value: Value) => SyncStorage.putValue(key, JSON.stringify(value)),
});

/** The scenes that all classrooms share. */
export const schoolScenes = stored<SceneEntry[]>('scene');

/** One beacon scene for each network. */
export const beaconScenes = stored<{ data: { netId: string; sceneName: string; data: ControlRow[] }[] }>('beaconScene');

/** The units that tell where the phone is; `sort` is the zone. */
export const beaconUnits = stored<ControlRow[]>('beaconData');

/** The user's names for the scene modes of desk lamps. */
export const fyrdalModeNames = stored<{ data: { key: number; name: string }[] }>('fyrdalJaData');

/** The copied setting of a motorised light head: percent, hundreds of kelvin, and the motors as shown. */
export const robotPreset = stored<{
  level: number;
  temperature: number;
  focalLength: number;
  robotLevel: number;
  swing: number;
}>('robotParameter');
