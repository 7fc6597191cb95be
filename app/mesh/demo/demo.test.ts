/*
 * Runs the mesh commands against the demo home and checks the stored devices and what the lists
 * were told, while nothing may reach the mesh module. Each test starts from cleared storage and a
 * newly made home. The first tests cover how that home is made, replaced and entered; the two
 * tables then send commands to one lamp and to a room. They keep apart two effects: the stored
 * state changes in each row, but the lists hear of it only in some.
 */
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { DeviceUnit } from '../../core/home/deviceTypes';
import { currentNet, editHomes, readHomes } from '../../core/home/homes';
import type { DeviceEntry } from '../../core/home/homeTypes';
import { newHome } from '../../core/home/newHome';
import { groupsIn } from '../../core/home/rooms';
import { I18n } from '../../core/I18n';
import { SyncStorage } from '../../core/SyncStorage';
import { recordCalls } from '../../platform/mesh/testing';
import { MeshUtil } from '../MeshUtil';
import { device } from '../testing';

const calls = recordCalls();

/** The units as the lists were last told to read them. */
let shown: readonly DeviceUnit[] = [];
// Taken over only on this event, so a change of state without it leaves `shown` as it was.
appEvents.addListener('devices_change', () => {
  shown = constant.ALL_DEVICES_UNITS;
});
const created: number[] = [];
appEvents.addListener('create', kind => created.push(kind));

/**
 * Read anew on each call, because saveDemo replaces the home.
 */
const devices = () => currentNet()?.devices ?? [];
const addressOf = (name: string) => devices().find(device => device.name === name)?.btAddr ?? '';

beforeEach(() => {
  localStorage.clear();
  constant.UUID = '';
  constant.MESH_DEMO = 0;
  // A device from before the demo, so that the first test can see the list emptied on entering it.
  constant.ALL_DEVICES = [device('AA:BB:CC:00:00:01', 62)];
  MeshUtil.initALLDevicesData(constant.ALL_DEVICES);
  // Emptied just before the home is made, so that only the event of this making counts.
  created.length = 0;
  MeshUtil.saveDemo();
  MeshUtil.getAllDevices();
});
// The recorder is never emptied in these tests, so a single call sent to the mesh would fail the
// test that made it and those after it.
afterEach(() => expect(calls).toEqual([]));

test('the demo home is made, and entered', () => {
  expect(readHomes().map(({ name, uuid }) => [name, uuid])).toEqual([['Virtual experience', '1111']]);
  expect([SyncStorage.getText('using'), SyncStorage.getText('homeUid'), constant.UUID]).toEqual(['1', '1111', '1111']);
  expect([constant.MESH_DEMO, constant.JOIN_MESH, created]).toEqual([1, 1, [6]]);
  expect(currentNet()?.rooms).toHaveLength(12);
  expect([constant.ALL_DEVICES, shown.length]).toEqual([[], 22]);
});

test.each([constant.DEFAULT_THEME_UID, constant.SELF_THEME_UID])(
  'its curtains are in their rooms in theme %s',
  theme => {
    constant.THEME_UID = theme;
    // The home from beforeEach was made before the theme changed, so it has to be made again for
    // the curtains to be placed by the new one.
    MeshUtil.saveDemo();
    expect(devices().find(({ name }) => name === I18n.t('device14'))?.group).toEqual(groupsIn('curtain', 1));
    constant.THEME_UID = constant.DEFAULT_THEME_UID;
    MeshUtil.saveDemo();
  },
);

test('it takes the place of an older one, behind the homes of the user, whatever these are called', async () => {
  // A home of the user with the very name of the demo home. It must survive, so the old demo home
  // can't be found by its name.
  editHomes(homes => homes.unshift(newHome({ netId: '11121314', name: 'Virtual experience', password: '1234' })));
  await I18n.setLocale('zh-Hans');
  MeshUtil.saveDemo();
  // The name is stored when the home is made, so returning to English leaves it in Chinese.
  await I18n.setLocale('en');
  expect(readHomes().map(({ name, uuid }) => [name, uuid])).toEqual([
    ['Virtual experience', ''],
    ['虚拟体验', '0'],
  ]);
  expect(SyncStorage.getText('homeUid')).toBe('1111');
});

/**
 * `isShown` tells whether the lists must have heard of the new state or still hold the one from
 * before.
 */
type Case = [what: string, send: (btAddr: string) => void, state: Partial<DeviceEntry>, isShown: boolean];

// The lamp starts at level 30, which own values and colour leave alone. A level of 65535 is held
// to 100. For 2700 kelvin the value is 1700 times 4, 6800; a delta-uv of 200 is doubled to 400,
// while 201 stays. A hue of -1 is stored as 65535, and the saturation isn't stored.
test.each<Case>([
  ['off', lamp => MeshUtil.onOff(lamp, 0, false), { onOff: false, level: 0 }, true],
  ['on', lamp => MeshUtil.onOff(lamp, 0, true), { onOff: true, level: 30 }, true],
  ['dimmed', lamp => MeshUtil.level(lamp, 0, 70, 1), { onOff: true, level: 70 }, true],
  ['while a slider moves', lamp => MeshUtil.level(lamp, 0, 0, 0), { onOff: false, level: 0 }, false],
  ['opened like a curtain', lamp => MeshUtil.level(lamp, 0, 65535, 0), { onOff: true, level: 100 }, false],
  ['white', lamp => MeshUtil.temperature(lamp, 0, 70, 100, 1), { level: 70, temperature: 65535 }, true],
  [
    'own values',
    lamp => MeshUtil.temperatureFyrDal(lamp, 0, 70, 9, 5, 1),
    { level: 30, temperature: 9, deltaUv: 5 },
    true,
  ],
  ['kelvin', lamp => MeshUtil.temperatureVestrel(lamp, 0, 70, 2700, 200, 1), { temperature: 6800, deltaUv: 400 }, true],
  ['a colour point', lamp => MeshUtil.temperatureVestrel(lamp, 0, 70, 2700, 201, 1), { deltaUv: 201 }, true],
  ['colour', lamp => MeshUtil.hSL(lamp, 0, 70, -1, 9, 1), { level: 30, hue: 65535, saturation: 0 }, false],
])('a lamp: %s', (_, send, state, isShown) => {
  // The second unit belongs to Light2, which is also the second device; both checks below rely on
  // that position.
  const [, before] = shown;
  send(addressOf('Light2'));
  expect(devices()[1]).toMatchObject(state);
  expect(shown[1]).toMatchObject(isShown ? state : before);
});

// Light2 is the device of room 2 that is looked at. Unlike for a single lamp, own values and
// colour also set the level here; a lightness of 32750 is turned back into 50 percent.
test.each<Case>([
  ['off', () => MeshUtil.onOffGroup(2, false), { onOff: false, level: 0 }, true],
  ['dimmed', () => MeshUtil.levelGroup('2', 70, 1), { onOff: true, level: 70 }, true],
  ['white', () => MeshUtil.temperatureGroup(2, 70, 50, 1), { level: 70, temperature: 32750 }, false],
  [
    'own values',
    () => MeshUtil.temperatureGroupFyrDal(2, 70, 9, 5, 1),
    { level: 70, temperature: 9, deltaUv: 5 },
    true,
  ],
  ['colour', () => MeshUtil.hSLGroup(2, 70, 300, 9, 1), { level: 70, hue: 300, saturation: 0 }, false],
  ['16-bit lightness', () => MeshUtil.hSLGroupByVestrel(2, 32750, 300, 9, 1), { level: 50, hue: 300 }, false],
])('a room: %s', (_, send, state, isShown) => {
  // Compared as text, because objects that were changed in place would still equal themselves.
  const others = () => JSON.stringify(devices().filter(({ name }) => name !== 'Light2'));
  const before = { others: others(), shown: shown[1] };
  // The commands of this table name their group themselves and ignore the address.
  send('');
  expect(devices()[1]).toMatchObject(state);
  expect(others()).toBe(before.others);
  expect(shown[1]).toMatchObject(isShown ? state : before.shown);
});
