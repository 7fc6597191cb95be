import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { currentNet } from '../../../core/home/homes';
import type { UnitKind } from '../../../core/home/homeTypes';
import { SyncStorage } from '../../../core/SyncStorage';
import type { Routes } from '../../../core/screen/routes';
import { toast } from '../../../core/screen/ToastUtil';
import type { TextKey } from '../../../i18n/en';
import { faults } from '../../../platform/mesh/simulated/faults';
import { NETWORKS } from '../../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { world } from '../../../platform/mesh/simulated/world';
import { mount, navigation, rowsOf, settle } from '../../common/settings/testing';
import { joinFurnishedHome, said } from '../../testing';
import { AngleSetting } from '../curtains/AngleSetting';
import { FrequencySelect } from '../driver/FrequencySelect';
import { moreRows } from './moreRows';
import { SwitchAndSensorMoreSetting } from './SwitchAndSensorMoreSetting';

jest.useFakeTimers();

type Tag = Routes['SwitchAndSensorMoreSetting']['tag'];

let home: ReturnType<typeof joinFurnishedHome>;
const opened: SwitchAndSensorMoreSetting[] = [];

beforeEach(() => {
  jest.clearAllMocks();
  constant.IS_THEME_IMAGE_LOCAL = true;
  home = joinFurnishedHome();
});
afterEach(() => {
  for (const screen of [home, ...opened.splice(0)]) screen.end();
});

const isStored = (btAddr: string) => currentNet()?.devices.some(entry => entry.btAddr === btAddr);

async function open(name: string, apperanceType: UnitKind) {
  const btAddr = mesh.addressOf(name);
  const { pid = 0, cid = 0 } = currentNet()?.devices.find(entry => entry.btAddr === btAddr) ?? {};
  const tags: Partial<Record<UnitKind, Tag>> = { switch: 'SwitchSetting', sensor: 'EditSensor' };
  const tag = tags[apperanceType] ?? 'DeviceSetting';
  const params = { btAddr, pid, cid, apperanceType, tag, isLine: 1, version: '1 1.8', key: 'caller' };
  const screen = mount(SwitchAndSensorMoreSetting, params);
  opened.push(screen);
  await settle();
  return { screen, btAddr, ...rowsOf(() => moreRows(screen)) };
}

const facts: TextKey[] = ['current_version', 'firmware_information', 'address'];

test.each<[string, UnitKind, TextKey[]]>([
  ['Bedroom lamp', 'light', facts],
  ['Spotlights', 'light', ['frequency', ...facts]],
  ['Blind', 'curtain', ['direction', 'default_angle', ...facts, 'clear_stroke']],
  ['Roller blind', 'curtain', ['direction', 'stroke_setting', ...facts]],
  ['Colour panel', 'switch', ['lock_switch_setting', 'dazzling_light', 'backlight_color', ...facts, 'delete']],
  ['Colour panel', 'light', facts],
  ['Switch sensor', 'sensor', ['disable_sensing', ...facts]],
  ['Presence sensor', 'sensor', ['disable_sensing', 'indicator_led_on_off', 'zelto_sensor_on_off', ...facts, 'delete']],
])('the rows of "%s" as a %s', async (name, kind, labels) => {
  expect((await open(name, kind)).labels()).toEqual(labels);
});

test.each<[string, UnitKind, TextKey, boolean]>([
  ['Bedroom panel', 'switch', 'panel_vibration', true],
  ['Bedroom panel', 'switch', 'backlight_sensing', true],
  ['Motion sensor', 'sensor', 'disable_sensing', false],
  ['Presence sensor', 'sensor', 'indicator_led_on_off', true],
])('"%s" as a %s keeps its %s', async (name, kind, label, atFirst) => {
  const page = await open(name, kind);
  expect(page.isOn(label)).toBe(atFirst);
  page.turn(label, !atFirst);
  expect((await open(name, kind)).isOn(label)).toBe(!atFirst);
});

test('a switch goes back when the panel stays silent, but not over a later choice', async () => {
  const page = await open('Bedroom panel', 'switch');
  faults.silentDevices.add(page.btAddr);
  page.turn('panel_vibration', false);
  await settle(5000);
  faults.silentDevices.clear();
  page.turn('panel_vibration', true);
  await settle(10_000);
  expect((await open('Bedroom panel', 'switch')).isOn('panel_vibration')).toBe(true);

  faults.silentDevices.add(page.btAddr);
  page.turn('panel_vibration', false);
  await settle(10_000);
  expect([page.isOn('panel_vibration'), said()]).toEqual([true, 'Operation failed']);
  faults.silentDevices.clear();
});

test('a device that has taken new firmware shows it, and is offered none that it has', async () => {
  const page = await open('Door sensor', 'sensor');
  const image = {
    appId: 61776,
    versionMajor: 1,
    versionMinor: 9,
    currentVersion: '61776 1.8',
    newVersion: '61776 1.9',
  };
  appEvents.emit('firmware_installed', { ...image, uri: '', descriptions: '', btAddr: page.btAddr });
  expect(page.value('current_version')).toBe('61776 1.9');
  expect(page.press('current_version')).toMatchObject({ version: '61776 1.9' });
});

test('an angle and a frequency read back as they were set', async () => {
  const angles = mount(AngleSetting, (await open('Blind', 'curtain')).press('default_angle'));
  expect(angles.state.ticked).toEqual([90]);
  angles.type('45');
  angles.finish();
  expect((await open('Blind', 'curtain')).value('default_angle')).toBe('45°');

  const frequencies = mount(FrequencySelect, (await open('Spotlights', 'light')).press('frequency'));
  frequencies.pick(16000);
  frequencies.finish();
  expect((await open('Spotlights', 'light')).value('frequency')).toBe('16KHz');
});

test('a panel leaves the home with its loads, but only once it has agreed', async () => {
  const { screen, btAddr } = await open('Bedroom panel', 'switch');
  faults.silentDevices.add(btAddr);
  screen.delete();
  await settle(15_000);
  expect([isStored(btAddr), navigation.goBackFrom.mock.calls]).toEqual([true, []]);

  faults.silentDevices.clear();
  screen.delete();
  await settle(15_000);
  expect([isStored(btAddr), navigation.goBackFrom.mock.calls]).toEqual([false, [['caller']]]);
});

test('every choice of a direction turns the motor round', async () => {
  const { screen, btAddr } = await open('Curtain', 'curtain');
  screen.chooseDirection(false);
  await settle();
  expect(world.nodes.get(btAddr)?.settings.reversed).toEqual([1]);
});

test.each([
  ['', 'Please turn on targeting'],
  ['48.1', 'Successful operation'],
])('a light that follows the sun is to be told the position "%s": %s', async (degrees, outcome) => {
  home.end();
  home = joinFurnishedHome(NETWORKS.gallery);
  const page = await open('Sun tracker', 'light');
  for (const key of ['longitude', 'latitude'] as const) SyncStorage.putValue(key, degrees);
  page.screen.sendLocation();
  await settle();
  expect(said()).toBe(outcome);
});

test('a refused chase speed is told once, and taken back', async () => {
  home.end();
  home = joinFurnishedHome(NETWORKS.gallery);
  const page = await open('Sun tracker', 'light');
  faults.refusingDevices.add(mesh.addressOf('Sun tracker'));
  const told: string[] = [];
  const stop = toast.watch(() => told.push(toast.value?.text ?? ''));
  page.screen.setChaseSpeed(3);
  await settle();
  stop();
  expect(told.filter(text => text.startsWith('Error'))).toHaveLength(1);
  expect(page.isOn('chase_mode')).toBe(false);
});

test('a chase begins with its speed, and ends at the switch', async () => {
  home.end();
  home = joinFurnishedHome(NETWORKS.gallery);
  const page = await open('Sun tracker', 'light');
  page.turn('chase_mode', true);
  expect(page.value('chase_speed')).toBe('Please choose');
  expect((await open('Sun tracker', 'light')).isOn('chase_mode')).toBe(false);
  page.screen.setChaseSpeed(3);
  expect((await open('Sun tracker', 'light')).value('chase_speed')).toBe('3 / 5');
  page.turn('chase_mode', false);
  expect((await open('Sun tracker', 'light')).labels()).not.toContain('chase_speed');
  page.turn('chase_mode', true);
  expect(page.value('chase_speed')).toBe('Please choose');
});
