import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import type { DeviceEntry } from '../../../core/home/homeTypes';
import { groupsOfRoom, isWholeHome, roomsOfKind } from '../../../core/home/rooms';
import { productsThat } from '../../../core/products/catalogue';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { DayPeriod } from '../../common/period/period';
import {
  type Conditions,
  conditionsOf,
  controlEntry,
  type SensorUnit,
  sensitivityCode,
  stepLightOf,
} from '../../common/sensing/sensorCodec';
import { editEntry, entryIn, type UnitId } from '../../common/writes/storedUnit';
import { BLANK } from '../motion/sensorSetting';
import { linkedScene, namedTargets } from './link';

// Sensitivities
const LOW = 0;
const HIGH = 2;

/** Names the sensor's own record: a panel that is a sensor too has a lamp with the same index. */
export const unitOf = ({ btAddr, unitIndex }: SensorUnit): UnitId => ({
  controlId: btAddr,
  index: unitIndex,
  apperanceType: constant.SENSOR_TYPE,
});

const entryOf = (sensor: SensorUnit) => entryIn(currentNet(), unitOf(sensor));

/** The oldest records of battery sensors name no product. */
function productId({ pid, appId }: DeviceEntry) {
  if (pid || !constant.POWER_SENSOR.includes(appId)) return pid;
  return productsThat(is.isPowerSensor)[0]?.productId ?? 0;
}

/** What the home says of a sensor itself. `roomId` is missing while it is in no room for sensors. */
export function storedSensor(sensor: SensorUnit) {
  const net = currentNet();
  const entry = entryOf(sensor);
  if (!net || !entry) return { appId: 0, pid: 0, cid: 0 };
  const rooms = roomsOfKind(net, constant.SENSOR_TYPE).map(({ roomId }) => roomId);
  const roomId = entry.group.findLast(id => rooms.includes(id) && !isWholeHome(id));
  return { appId: entry.appId, pid: productId(entry), cid: entry.cid, roomId };
}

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
