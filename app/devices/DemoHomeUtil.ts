import { constant } from '../core/constant';
import type { DeviceEntry, RoomEntry } from '../core/home/homeTypes';
import { I18n } from '../core/I18n';
import { demoUnits, enterSample } from '../mesh/demo/demoHome';
import { EducateUtil } from './EducateUtil';

const { light, panel, sensor } = demoUnits;

const FULL = 65535;
const COMMERCE_LAMPS = 13;
/** The lamps behind these are of a plainer product. */
const FINE_LAMPS = 4;

/** Lamps count from 1. The first three stand in a room each, and the others with the first. */
function lamp(number: number): DeviceEntry {
  if (number === 1) return light(1, 1, 61698, { temperature: FULL, hue: FULL, saturation: FULL });
  if (number === 2) return light(2, 2, 61697, { temperature: FULL });
  return { ...light(number, number === 3 ? 3 : 1, 4369), pid: number > FINE_LAMPS ? 6 : 94 };
}

const commerceRooms = (): RoomEntry[] =>
  (['room0', 'room1', 'room2', 'room3'] as const).map((name, roomId) => ({
    roomId,
    name: I18n.t(name),
    groups: [],
    sort: roomId,
  }));

/** There a room is one group, whatever is in it. */
const commerceDevices = () => [
  ...Array.from({ length: COMMERCE_LAMPS }, (_, index) => lamp(index + 1)),
  ...panel(),
  ...[18, 19].map(number => ({ ...sensor(number, 1), group: [0, 1] })),
];

const classroomDevices = (): DeviceEntry[] => [
  ...EducateUtil.lightNames().map((name, place) => ({
    ...lamp(place + 1),
    name,
    group: [place],
    isHsl: false,
    isCtl: false,
  })),
  { ...panel()[0], name: I18n.t('switch_button6'), apperanceType: constant.SWITCH_TYPE, group: [], pid: 101 },
];

/** The editions' own demo homes. Each takes the place of the one before, and is entered at once. */
export const DemoHomeUtil = {
  /** Of the commerce edition. */
  saveDemo: () => enterSample(() => ({ rooms: commerceRooms(), devices: commerceDevices() })),
  saveEducateDemo: () =>
    enterSample(() => ({ rooms: [], scene: EducateUtil.defaultScenes(), devices: classroomDevices() })),
};
