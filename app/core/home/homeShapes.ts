import * as v from 'valibot';
import { flag, goodOnes, ifGood, listOf, number, only, orUsual, record, type Shape, text } from '../../platform/shapes';
import type { ControlRow } from './deviceTypes';
import type {
  DeviceEntry,
  GroupEntry,
  HomeEntry,
  NetEntry,
  QuickEntry,
  RhythmPoint,
  RoomEntry,
  SceneEntry,
  SceneItem,
  SensorControlEntry,
  UnitKind,
} from './homeTypes';

/**
 * A stored home, completed. It may come from an older app or another phone: fields that nobody here knows stay, a field
 * that is missing or spoilt takes its usual value, and only a record that doesn't say what it is about is left out.
 */

const name = orUsual(text, '');
const zero = orUsual(number, 0);
const no = orUsual(flag, false);
const ids = listOf(number);
const someText = only<string>(input => typeof input === 'string' && input !== '');
const controlId = v.union([someText, number]);
const kinds: readonly unknown[] = [
  'light',
  'curtain',
  'switch',
  'sensor',
  'lower',
  'gateway',
  'scene',
] satisfies UnitKind[];
const kind = only<UnitKind>(input => kinds.includes(input));

const all = <Key extends string, Field>(field: Field, ...keys: Key[]) =>
  v.entriesFromList(keys, field as never) as Record<Key, Field>;

const stateFlags = ['onOff', 'isHsl', 'isCtl', 'isLevel'] as const;
const stateValues = ['level', 'temperature', 'hue', 'saturation', 'deltaUv'] as const;

/** What is kept of a row that a record was made from. */
const rowFields = {
  ...all(ifGood(flag), ...stateFlags, 'isSensor', 'isChecked'),
  ...all(ifGood(number), ...stateValues, 'type', 'isSetting', 'transitionTime'),
};

const rhythmPoint: Shape<RhythmPoint> = v.looseObject({
  ...all(number, 'key', 'level', 'temp'),
  time: name,
  flag: no,
  name: ifGood(text),
});

/** Its points are known by their places: it is whole, or there is none. */
const rhythm = { rhythmData: ifGood(v.array(rhythmPoint)), isRhythmOpen: ifGood(flag) };

const room: Shape<RoomEntry> = v.looseObject({
  roomId: number,
  name,
  groups: listOf(text),
  sort: ifGood(number),
  isKnown: ifGood(flag),
});

const group: Shape<GroupEntry> = v.looseObject({
  groupId: number,
  name,
  sort: zero,
  ...rhythm,
  onOff: ifGood(flag),
  ...all(ifGood(number), 'transitionTime', 'level'),
});

const member = {
  ...rowFields,
  index: zero,
  name,
  ...all(ifGood(number), 'appId', 'pid', 'cid', 'isLine', 'angle', 'sort'),
  version: ifGood(text),
  deviceFunction: ifGood(goodOnes(text)),
};

const sceneFields = {
  ...member,
  isGroup: no,
  group: ifGood(goodOnes(number)),
  ...all(ifGood(text), 'apperanceType', 'appearanceType'),
  ...all(ifGood(number), 'time', 'delayTime', 'fyrdalSceneMode'),
};

const sceneItem: Shape<SceneItem> = v.union([
  v.looseObject({ ...sceneFields, controlId, groupId: ifGood(number) }),
  // In a classroom a member names a place, and no device.
  v.looseObject({ ...sceneFields, controlId: v.literal(''), groupId: number }),
]);

export const sceneShape: Shape<SceneEntry> = v.looseObject({
  sceneId: number,
  name,
  icon: zero,
  sort: zero,
  item: ifGood(goodOnes(sceneItem)),
});

const row = {
  ...member,
  ...all(no, ...stateFlags, 'isChecked'),
  ...all(zero, ...stateValues, 'type', 'isSetting'),
  group: ids,
  apperanceType: orUsual(v.union([kind, v.literal('')]), ''),
};

/** A row of a list that was stored as it was shown. */
export const rowShape: Shape<ControlRow> = v.union([
  v.looseObject({ ...row, isGroup: v.literal(true), controlId: number }),
  v.looseObject({ ...row, isGroup: v.optional(v.literal(false), false), controlId: v.string() }),
]);

const quick: Shape<QuickEntry> = v.looseObject({ controlId, type: text, name, index: zero });

const sensorTarget: Shape<SensorControlEntry> = v.looseObject({
  controlId,
  index: ifGood(number),
  apperanceType: ifGood(text),
  isGroup: no,
  groups: ifGood(goodOnes(number)),
  ...all(zero, 'step1Time', 'func', 'step1Level', 'step1Para1', 'step1Para2', 'offDuration', 'sensitivity'),
  ...all(zero, 'luxLimit', 'timeType', 'startHour', 'startMin', 'endHour', 'endMin'),
});

/** Keys are known by their places. */
const keyTexts = listOf(name);

const device: Shape<DeviceEntry> = record({
  ...rowFields,
  btAddr: someText,
  name,
  group: ids,
  apperanceType: kind,
  buttonNames: keyTexts,
  buttonSettings: keyTexts,
  controlIds: listOf(sensorTarget),
  isLoad: no,
  ...rhythm,
  rhythmInLamp: ifGood(v.array(text)),
  ...all(zero, 'index', 'appId', 'sort', 'pid', 'cid'),
  ...all(ifGood(flag), 'isPublicKey', 'isGroup'),
  ...all(ifGood(number), 'unitCount', 'sceneVersion', 'maxBrightness', 'minBrightness', 'bgLevel'),
  ...all(ifGood(number), 'startHour', 'startMinute', 'endHour', 'endMinute'),
});

const net: Shape<NetEntry> = v.looseObject({
  netId: v.pipe(text, v.nonEmpty()),
  ...all(name, 'meshUid', 'name', 'password'),
  ...all(ifGood(text), 'authority', 'uuid'),
  rooms: listOf(room),
  groups: listOf(group),
  scene: listOf(sceneShape),
  quick: listOf(quick),
  devices: listOf(device),
  areNamesDue: ifGood(flag),
  gone: ifGood(v.object({ groups: listOf(number), scenes: listOf(number) })),
});

/** Where there was none, the home was given a 0, and earlier versions made a text of it. */
const adminPassword = only<string>(input => typeof input === 'string' && !['', '0'].includes(input));

/** What has no network with an id can't be a home. */
export const homeShape: Shape<HomeEntry> = v.looseObject({
  ...all(name, 'name', 'location', 'authority', 'uuid', 'themeUid', 'accessMode'),
  adminPwd: ifGood(adminPassword),
  isInAccount: ifGood(flag),
  netData: v.pipe(v.array(net), v.nonEmpty()),
});
