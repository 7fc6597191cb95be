import { BleUtil } from '../../core/ble/BleUtil';
import { HomeChange } from '../../core/codes';
import { constant } from '../../core/constant';
import { currentHome, editHomes, isDemoHome, readHomes } from '../../core/home/homes';
import { lightRoomsIn } from '../../core/home/homeTheme';
import type { ControlState, DeviceEntry, HomeEntry, NetEntry } from '../../core/home/homeTypes';
import { DEMO_HOME_UID, DEMO_NET_ID } from '../../core/home/ids';
import { newHome } from '../../core/home/newHome';
import { roomIdsIn } from '../../core/home/rooms';
import { I18n } from '../../core/I18n';
import { settings } from '../../core/settings';
import type { TextKey } from '../../i18n/en';
import { joinHome, leaveHome } from '../joinHome';
import { off } from '../units/rows';

const BUTTONS = ['1', '2', '3', '4', '5', '6', '7', '8'];

type Details = Pick<DeviceEntry, 'name' | 'apperanceType' | 'appId' | 'pid' | 'group'> & Partial<DeviceEntry>;

const entry = (details: Details): DeviceEntry => ({
  btAddr: BleUtil.randomMac(),
  index: 0,
  type: 0,
  isGroup: false,
  cid: 32771,
  buttonNames: [],
  buttonSettings: [],
  controlIds: [],
  unitCount: 1,
  sort: 0,
  isLoad: false,
  ...details,
});

const controlled = (details: Details) =>
  entry({
    ...off,
    isSensor: false,
    isChecked: false,
    isSetting: 0,
    maxBrightness: 100,
    transitionTime: constant.SAVE_TRANSITION_TIME,
    ...details,
  });

/** Named from "device1" to "device19": the lamps, the curtains, the sensors. */
const nameOf = (device: number) => I18n.t(`device${device}` as TextKey);

/** A room and the room of all devices, as groups of one kind: 0 lamps, 1 curtains, 2 sensors. */
const inRoom = (room: number, kind: number) => [0, room].map(id => roomIdsIn(constant.THEME_UID, id)[kind]);

/** Where so many rooms have lamps, curtains have none of their own. */
const curtainKind = () => (lightRoomsIn(constant.THEME_UID) < constant.CURTAIN_GROUP_NUM ? 1 : 0);

const light = (device: number, room: number, appId: number, colour: Partial<ControlState> = {}) =>
  controlled({
    name: nameOf(device),
    apperanceType: constant.LIGHT_TYPE,
    appId,
    pid: 94,
    group: inRoom(room, 0),
    sort: device,
    onOff: true,
    isHsl: true,
    isCtl: true,
    isLevel: true,
    isSensor: true,
    level: 30,
    ...colour,
    rhythmData: [],
    isRhythmOpen: false,
  });

/** A panel that switches two lamps has an entry for each and one for itself. */
const panel = () =>
  [constant.LIGHT_TYPE, constant.LIGHT_TYPE, constant.SWITCH_TYPE].map((apperanceType, index) =>
    controlled({
      btAddr: '11:11:22:22:33:33',
      index,
      name: I18n.t('switch_button4'),
      apperanceType,
      appId: 0,
      pid: 16,
      group: inRoom(1, 0),
      sort: [6, 7, 20000][index],
      unitCount: 2,
      buttonNames: BUTTONS,
      buttonSettings: BUTTONS,
      bgLevel: 0,
      startHour: 0,
      startMinute: 0,
      endHour: 0,
      endMinute: 0,
    }),
  );

const curtain = (device: number, room: number, appId: number, pid: number, cid = 32771) =>
  controlled({
    name: nameOf(device),
    apperanceType: constant.CURTAIN_TYPE,
    appId,
    pid,
    cid,
    group: inRoom(room, curtainKind()),
    sort: device - 13,
    onOff: true,
    isLevel: true,
    level: 20,
  });

const sensor = (device: number, room: number) =>
  entry({
    name: nameOf(device),
    apperanceType: constant.SENSOR_TYPE,
    appId: 61722,
    pid: 6,
    group: inRoom(room, 2),
  });

/** What other samples are made of. */
export const demoUnits = { light, panel, sensor };

const demoDevices = () => [
  light(1, 1, 61698, { temperature: 65535, hue: 65535, saturation: 65535 }),
  light(2, 2, 61697, { temperature: 65535 }),
  light(3, 3, 4369),
  ...Array.from({ length: 10 }, (_, i) => light(4 + i, 1, 4369)),
  ...panel(),
  curtain(14, 1, 61700, 61700, 1465),
  curtain(15, 1, 61700, 2),
  curtain(16, 2, 61718, 2),
  curtain(17, 2, 61718, 2),
  sensor(18, 1),
  sensor(19, 2),
];

const withoutDemo = (homes: readonly HomeEntry[]) => homes.filter(home => !isDemoHome(home));

/** A demo doesn't outlive the page that it was shown on. */
export function leaveDemo() {
  const home = currentHome();
  if (home && isDemoHome(home)) leaveHome();
  editHomes(homes => {
    homes.splice(0, homes.length, ...withoutDemo(homes));
  });
}

/** What a sample leaves out is as in a new home. */
type Sample = Pick<NetEntry, 'devices'> & Partial<Pick<NetEntry, 'rooms' | 'scene'>>;

const plainSample = (): Sample => ({ devices: demoDevices() });

let lastSample = plainSample;

/** Makes the demo home anew and enters it. */
export const saveDemo = () => enterSample(plainSample);

/** Builds the sample that was entered last anew, in the present language. */
export const renewDemo = () => enterSample(lastSample);

/** Makes a sample the demo home, in place of the one before. It keeps the look that the app has at the moment. */
export function enterSample(sample: () => Sample) {
  lastSample = sample;
  const network = { netId: DEMO_NET_ID, name: I18n.t('virtual_experience'), password: settings.DEMO_PASSWORD };
  // Beside others it has none of its own.
  const uuid = readHomes().length === 0 ? DEMO_HOME_UID : '0';
  const demo = newHome(network, { uuid, accessMode: '', themeUid: constant.THEME_UID, ...sample() });
  editHomes(homes => {
    homes.splice(0, homes.length, ...withoutDemo(homes), demo);
  });
  joinHome(demo, HomeChange.DEMO);
}
