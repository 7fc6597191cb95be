/*
 * Checks which screen a tapped row opens, or which message appears instead, by theme, product and
 * the list it was tapped in. A mocked navigate records the routes, and said() gives the message
 * shown. The theme and the state of the mesh are mutable constants, which the guards and routes
 * read at the moment of the call, so a test sets them before it opens anything.
 */
import { constant } from '../../core/constant';
import type { ControlRow } from '../../core/home/deviceTypes';
import type { Navigation } from '../../core/screen/Screen';
import { device } from '../../mesh/testing';
import { groupRow } from '../../mesh/units/rows';
import { said } from '../testing';
import { panelPicture } from './cards/rowPicture';
import { openColours, openPanel } from './openRow';

const navigate = jest.fn();
const navigation = { navigate } as unknown as Navigation;
const opened = () => navigate.mock.calls.map(([route]) => route);

const DESK_LAMP = 159;
const PLANT_LIGHT = 65;
const SUN_TRACKER = 209;
const REMOTE = 132;
const ONE_KEY_REMOTE = 133;

/**
 * An online unit that differs from others only by product and kind. The group name is there for
 * the title, which becomes 'Desk(Office)'.
 */
const unit = (pid: number, apperanceType: 'light' | 'switch'): ControlRow => ({
  ...groupRow(0, 'Desk', false),
  isGroup: false,
  controlId: 'AA:00:00:00:00:01',
  groupName: 'Office',
  isLine: 1,
  apperanceType,
  pid,
  cid: 32771,
});

beforeEach(() => {
  navigate.mockClear();
  Object.assign(constant, { THEME_UID: '2', JOIN_MESH: 1, PING_STATUS: constant.PING_FINISH });
  constant.ALL_DEVICES = [device('AA:00:00:00:00:01', 62)];
});

// The sun tracker keeps its own screen in both themes, because colourRoute asks for it before it
// looks at the theme.
test.each([
  ['2', 62, 'ColorControl'],
  ['2', DESK_LAMP, 'VovirodColorControl'],
  ['2', SUN_TRACKER, 'ChaseSetting'],
  ['2', PLANT_LIGHT, 'DeviceSetting'],
  [constant.ROBOT_THEME_UID, DESK_LAMP, 'RobotColorControl'],
  [constant.ROBOT_THEME_UID, SUN_TRACKER, 'ChaseSetting'],
])('in theme %s the colours of product %i are set in %s', (theme, pid, route) => {
  constant.THEME_UID = theme;
  openColours(navigation, unit(pid, 'light'), 4, 'Page2');
  expect(opened()).toEqual([route]);
  const { name, updateName } = navigate.mock.calls[0][1];
  // Where the name can be edited, the room doesn't stand behind it
  expect([name, updateName]).toEqual(route === 'DeviceSetting' ? [undefined, 'Desk'] : ['Desk(Office)', undefined]);
});

test('a panel opens its settings, and one remote its own page in one theme', () => {
  openPanel(navigation, unit(REMOTE, 'switch'), 'Page2');
  constant.THEME_UID = constant.ORVINE_THEME_UID;
  // The same remote gets the day plan only now that the theme has changed. The next two calls each
  // miss one other condition, the button layout and then the lights tab, and end in the ordinary
  // settings.
  openPanel(navigation, unit(REMOTE, 'switch'), 'Page2');
  openPanel(navigation, unit(ONE_KEY_REMOTE, 'switch'), 'Page2');
  openPanel(navigation, unit(REMOTE, 'switch'), 'RoomDevice');
  expect(opened()).toEqual(['SwitchSetting', 'OrvineTimer', 'SwitchSetting', 'SwitchSetting']);
});

test('what is missing is said, and nothing opens', () => {
  openColours(navigation, { ...unit(62, 'light'), isLine: 0 }, 4, 'Page2');
  expect(said()).toBe('Device is offline');
  Object.assign(constant, { ALL_DEVICES_NUM: 2, PING_STATUS: 0 });
  openPanel(navigation, unit(REMOTE, 'switch'), 'Page2');
  expect(said()).toBe('Data synchronization, try again later');
  // The devices are still unknown here, yet the message is about joining, since openPanel asks
  // isInMesh first and stops at the first refusal.
  constant.JOIN_MESH = 0;
  openPanel(navigation, unit(REMOTE, 'switch'), 'Page2');
  expect(said()).toBe('Please join the network first');
  expect(opened()).toEqual([]);
});

test.each([
  [82, 'MBKG4_ICON'],
  [REMOTE, 'MBKG4_YKQ_ICON'],
  [ONE_KEY_REMOTE, 'SHEBEI_ICON_YKQ1'],
  [62, undefined],
])('panel %i is drawn as %s', (pid, picture) => expect(panelPicture(unit(pid, 'switch'))).toBe(picture));

test('in the list of a room a plant light has colours like any lamp', () => {
  constant.THEME_UID = '2';
  // The same product opened DeviceSetting from Page2 above; only that router leads a plant light
  // to its settings.
  openColours(navigation, unit(PLANT_LIGHT, 'light'), 4, 'RoomDevice');
  expect(opened()).toEqual(['ColorControl']);
});
