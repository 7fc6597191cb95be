/*
 * Feeds syncDevicesName with what devices and the network remember, and compares the home's
 * entries afterwards. Records under `deviceStorages` go to every entry of an address, while those
 * under `lowPowerDevices` go to one battery device or sensor, which is added if the address is
 * unknown. Which name and rooms an entry takes depends on its product, its kind and its index.
 */
import { constant } from '../../core/constant';
import { currentNet } from '../../core/home/homes';
import type { DeviceEntry } from '../../core/home/homeTypes';
import { enterHome, entry } from '../../mesh/testing';
import type { StoredDevice } from '../../platform/mesh/contract';
import { recordCalls } from '../../platform/mesh/testing';
import { syncDevicesName } from './storedDevices';

const A = 'AA:BB:CC:00:00:01';
const B = 'AA:BB:CC:00:00:02';
const LAMP = 62;
const PANEL = 50;
const DESK_LAMP = 159;
const CONVERTIBLE = 68;
const REMOTE = 127;
const BATTERY_SENSOR = 58;

const { SWITCH_TYPE, SENSOR_TYPE } = constant;
const devices = () => currentNet()?.devices ?? [];
beforeEach(() => recordCalls());

const stored: StoredDevice = { name: 'New', unitNames: { 0: 'Left', 1: 'Right' } };

// A plain lamp uses its unit name only from index 1 on, so index 0 gets 'New' and not 'Left';
// index 2 has none and falls back to 'New'. Loads of panels and halves of desk lamps take nothing
// but their unit name, and keep 'Old' without one. A remote keeps its name here because that comes
// from the network's record.
test.each<[what: string, unit: Partial<DeviceEntry>, stored: StoredDevice, name: string]>([
  ['a lamp', { pid: LAMP }, stored, 'New'],
  ['its second unit', { pid: LAMP, index: 1 }, stored, 'Right'],
  ['a further unit without a name', { pid: LAMP, index: 2 }, stored, 'New'],
  ['a lamp without a name', { pid: LAMP }, { name: '' }, 'Old'],
  ['a panel', { pid: PANEL, index: 2, apperanceType: SWITCH_TYPE }, stored, 'New'],
  ['a load of a panel', { pid: PANEL }, stored, 'Left'],
  ['an unnamed load', { pid: PANEL }, { name: 'New' }, 'Old'],
  ['half a desk lamp', { pid: DESK_LAMP, index: 1 }, stored, 'Right'],
  ['an unnamed half', { pid: DESK_LAMP, index: 1 }, { name: 'New' }, 'Old'],
  ['a remote', { pid: REMOTE, apperanceType: SWITCH_TYPE }, stored, 'Old'],
])('the name of %s', (_, unit, record, name) => {
  enterHome({ devices: [entry(A, { name: 'Old', ...unit })] });
  syncDevicesName({ deviceStorages: { [A]: record } });
  expect(devices()).toMatchObject([{ name }]);
});

test('a panel brings the names of its buttons, and its rooms', () => {
  const panel = entry(A, { pid: PANEL, index: 2, apperanceType: SWITCH_TYPE, buttonNames: ['1', '2', '3'] });
  enterHome({ devices: [entry(A, { pid: PANEL, group: [0, 5] }), panel] });
  // Names are laid over the buttons that exist, so the one for button 7 is lost. The rooms go to
  // the panel's entry alone; its load stays in 5.
  syncDevicesName({ deviceStorages: { [A]: { swBtnName: { 1: 'All off', 7: 'None' }, swGroups: [0, 7] } } });
  expect(devices()).toMatchObject([{ group: [0, 5] }, { group: [0, 7], buttonNames: ['1', 'All off', '3'] }]);
  // A record without rooms puts the panel back to [0], unlike names, which stay when the record
  // lacks them.
  syncDevicesName({ deviceStorages: { [A]: {} } });
  expect(devices()[1].group).toEqual([0]);
});

test('battery devices come from what the network knows of them', () => {
  // A known remote is renamed and moved to room 5, followed by the 0 of its kind. The unknown
  // sensor is added: group -1 is filtered out, which leaves 64, and its empty name gives way to
  // the address.
  enterHome({ devices: [entry(A, { name: 'Old', pid: REMOTE, apperanceType: SWITCH_TYPE })] });
  syncDevicesName({
    lowPowerDevices: {
      [A]: { name: 'Bedside', group: 5, pid: REMOTE, cid: 32771 },
      [B]: { name: '', group: -1, pid: BATTERY_SENSOR, cid: 32771 },
    },
  });
  expect(devices()).toMatchObject([
    { btAddr: A, name: 'Bedside', group: [5, 0] },
    { btAddr: B, name: B, group: [64], apperanceType: SENSOR_TYPE, appId: 61754, sort: Number.MAX_SAFE_INTEGER },
  ]);
});

test('a remote that another phone has added comes with the names of its keys', () => {
  // Works in a single call because battery devices are added before the stored records are gone
  // through. The second key keeps its default '4'.
  enterHome();
  syncDevicesName({
    lowPowerDevices: { [A]: { name: 'Bedside', group: 5, pid: REMOTE, cid: 32771 } },
    deviceStorages: { [A]: { swBtnName: { 0: 'Film' } } },
  });
  expect(devices()).toMatchObject([{ name: 'Bedside', buttonNames: { 0: 'Film', 1: '4' } }]);
});

test('of two sensors of one name in a panel, the one that was moved is known by its room', () => {
  const sensor = { pid: CONVERTIBLE, apperanceType: SENSOR_TYPE, name: 'Motion' };
  enterHome({
    devices: [entry(A, { ...sensor, group: [65, 64] }), entry(A, { ...sensor, index: 1, group: [69, 64] })],
  });
  // Both sensors match by name, but only the second is in exactly 69 and 64. Taking the first
  // namesake would move the wrong sensor from 65 to 69.
  syncDevicesName({ lowPowerDevices: { [A]: { name: 'Motion', group: 69, pid: CONVERTIBLE, cid: 32771 } } });
  expect(devices().map(({ group }) => group)).toEqual([
    [65, 64],
    [69, 64],
  ]);
});

test('of a convertible panel they are the sensor', () => {
  const units = [entry(A, { apperanceType: 'light', group: [0, 5] }), entry(A, { apperanceType: SENSOR_TYPE })];
  enterHome({ devices: units.map(unit => ({ ...unit, pid: CONVERTIBLE })) });
  // The network's record finds the sensor by its kind. The device's own record then names the load
  // 'Left' and must leave the sensor alone, which would otherwise lose 'Motion'.
  syncDevicesName({
    lowPowerDevices: { [A]: { name: 'Motion', group: 69, pid: CONVERTIBLE, cid: 32771 } },
    deviceStorages: { [A]: stored },
  });
  expect(devices()).toMatchObject([
    { name: 'Left', group: [0, 5] },
    { name: 'Motion', group: [69, 64] },
  ]);
});
