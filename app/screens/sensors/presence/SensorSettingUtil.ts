import type { ControlRow } from '../../../core/home/deviceTypes';
import { groupsOfRoom } from '../../../core/home/rooms';
import type { DayPeriod } from '../../common/period/period';
import {
  BLANK,
  type Conditions,
  conditionsOf,
  controlEntry,
  type SensorUnit,
  sensitivityCode,
  stepLightOf,
} from '../../common/sensing/sensorCodec';
import { editEntry } from '../../common/writes/storedUnit';
import { entryOf, storedSensor, unitOf } from '../sensorRecord';
import { linkedScene, namedTargets } from './link';

// Sensitivities
const LOW = 0;
const HIGH = 2;

/** Without a room the sensor stays where it is. */
type Place = { name: string; roomId?: number };

const placed = ({ name, roomId }: Place) => (roomId === undefined ? { name } : { name, group: groupsOfRoom(roomId) });

const records = (targets: readonly ControlRow[], conditions: Conditions) => ({
  controlIds: targets.map(row => {
    const { controlId, index, isGroup, apperanceType } = row;
    return controlEntry({ controlId, index, isGroup, apperanceType }, stepLightOf(row), conditions);
  }),
});

/** A sensor's targets as the home stores them. The demo home shows these in place of what a sensor would answer. */
export const SensorSettingUtil = {
  /** Of what all targets share, the last record has the say. */
  initDemoData(sensor: SensorUnit) {
    const stored = entryOf(sensor)?.controlIds ?? [];
    const last = stored.at(-1);
    const conditions: Conditions = last ? conditionsOf(last) : BLANK;
    const data = namedTargets(
      stored.map(({ controlId, index = 0, isGroup, apperanceType }) => ({ controlId, index, isGroup, apperanceType })),
    );
    return { ...storedSensor(sensor), ...conditions, data };
  },

  initSceneDataDemo: (sceneId: number) => [linkedScene(sceneId)],

  /** The sensitivity is a level; without one the records keep theirs. */
  saveRoom(sensor: SensorUnit, place: Place, sensitivity?: number) {
    const chosen = sensitivity === undefined ? {} : { sensitivity: sensitivityCode(sensitivity) };
    const controlIds = (entryOf(sensor)?.controlIds ?? []).map(record => ({ ...record, ...chosen }));
    editEntry(unitOf(sensor), { ...placed(place), controlIds });
  },

  /** For a sensor without modes. */
  saveData: (sensor: SensorUnit, place: Place, targets: readonly ControlRow[], conditions: Conditions) =>
    editEntry(unitOf(sensor), { ...placed(place), ...records(targets, conditions) }),

  /** For the presence mode. */
  saveExist: (sensor: SensorUnit, targets: readonly ControlRow[], conditions: Omit<Conditions, 'sensitivity'>) =>
    editEntry(unitOf(sensor), records(targets, { ...conditions, sensitivity: LOW })),

  /** For the unmanned mode. */
  saveNone: (sensor: SensorUnit, targets: readonly ControlRow[], offTime: number, period: DayPeriod) =>
    editEntry(unitOf(sensor), records(targets, { ...BLANK, offTime, period, sensitivity: HIGH })),
};
