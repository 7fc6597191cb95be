/*
 * Checks which mesh calls `StorageUtil` makes, and with what arguments. The table of writes serves
 * twice: each case runs alone, then all of them run in the demo home, where none may reach the
 * mesh. Later tests change the global constants, so these are set anew before each test.
 */
import { constant } from '../../core/constant';
import { currentNet } from '../../core/home/homes';
import { device, enterHome, entry } from '../../mesh/testing';
import { recordCalls } from '../../platform/mesh/testing';
import { StorageUtil } from './StorageUtil';

const PANEL = 'AA:BB:CC:00:00:01';
/**
 * The address bytes of the panel in reverse: AA:BB:CC:00:00:01 starts with 1 and ends with 0xaa.
 */
const panel = [1, 0, 0, 0xcc, 0xbb, 0xaa];
const LAMP = 'AA:BB:CC:00:00:02';
const UNKNOWN = 'AA:BB:CC:00:00:03';
/**
 * The last four bytes of an address in written order, unlike the full reversed form above.
 */
const vAddr = (last: number) => [0xcc, 0, 0, last];

beforeEach(() => {
  // `UNKNOWN` is left out on purpose: battery devices can be written about without being listed,
  // while scene versions skip it.
  constant.ALL_DEVICES = [device(PANEL, 50), device(LAMP, 62)];
  Object.assign(constant, { MESH_DEMO: 0, MESH_TYPE: -1, NET_AUTHORITY: '' });
});

/**
 * The rest holds the expected calls, each a method name with its arguments. A case without any
 * expects silence, as the one with an empty address does.
 */
type Case = [what: string, send: () => void, ...expected: unknown[][]];
const writes: Case[] = [
  ['unit name', () => StorageUtil.updateDeviceUnitName(PANEL, 2, 'Left'), ['storeUnitName', panel, PANEL, 2, 'Left']],
  ['button', () => StorageUtil.updateSwitchBtnName(PANEL, 2, 'All'), ['storeSwitchBtnName', panel, PANEL, 2, 'All']],
  ['panel groups', () => StorageUtil.updateSwitchGroups(PANEL, 2, [0, 5]), ['storeSwitchGroup', panel, PANEL, [0, 5]]],
  ['group', () => StorageUtil.updateGroupName(170, 'Desk'), ['setGroupName', -128, 170, 'Desk']],
  ['no group', () => StorageUtil.deleteGroupName(170, 'Desk'), ['setGroupName', -127, 170, 'Desk']],
  ['scene', () => StorageUtil.updateSceneName(3, 'Party'), ['setSceneName', -128, 3, 'Party']],
  ['no scene', () => StorageUtil.deleteSceneName(3, 'Party'), ['setSceneName', -127, 3, 'Party']],
  ['theme of an unread network', () => StorageUtil.updateThemeUid(), ['setTheme', -128, 2, 0]],
  [
    'battery device',
    () => StorageUtil.updateLowGroupName(UNKNOWN, 61710, 1, 2, 32771, 58, 65, 'Door'),
    ['setLowpowerDevice', -128, UNKNOWN, 61710, 1, 2, 32771, 58, 65, 'Door'],
  ],
  [
    'no battery device',
    () => StorageUtil.deleteLowPowerDevice(UNKNOWN),
    ['setLowpowerDevice', -127, UNKNOWN, 0, 0, 0, 0, 0, 0, UNKNOWN],
  ],
  ['not an address', () => StorageUtil.updateDeviceUnitName('', 2, 'Left')],
];

test.each(writes)('%s', (_, send, ...expected) => {
  const calls = recordCalls();
  send();
  expect(calls).toEqual(expected);
});

test('the demo home leaves the network behind it alone', () => {
  constant.MESH_DEMO = 1;
  const calls = recordCalls();
  for (const [, send] of writes) send();
  expect(calls).toEqual([]);
});

test('a shared home says so to its devices, whatever they said before', () => {
  // With type 0 alone the unshared branch would send 0, so the 1 shows that sharing decides.
  Object.assign(constant, { MESH_TYPE: 0, NET_AUTHORITY: 'anonymous' });
  const calls = recordCalls();
  StorageUtil.updateThemeUid();
  expect(calls).toEqual([['setTheme', -128, 2, 1]]);
});

test('changed scenes raise the version of their devices, in the home too', () => {
  const units = [0, 1, 2].map(index => entry(PANEL, { index, sceneVersion: 1 }));
  enterHome({ devices: [...units, entry(LAMP), entry(UNKNOWN, { sceneVersion: 1 })] });
  // The devices report 255 while the home has 1. The next version is 256, counted from the
  // device's number, and its bytes are [0, 1, 0, 0], lowest first.
  const calls = recordCalls({ getSceneVersion: 255 });
  StorageUtil.setSceneVersion(PANEL, LAMP, UNKNOWN);
  expect(calls.filter(([name]) => name === 'storeSceneVersion')).toEqual([
    ['storeSceneVersion', vAddr(1), PANEL, [0, 1, 0, 0]],
    ['storeSceneVersion', vAddr(2), LAMP, [0, 1, 0, 0]],
  ]);
  // All three units of the panel take the one new version; the unknown device keeps its 1.
  expect(currentNet()?.devices.map(({ sceneVersion }) => sceneVersion)).toEqual([256, 256, 256, 256, 1]);
});
