import { constant } from '../../../core/constant';
import { currentNet } from '../../../core/home/homes';
import { LoadingKind } from '../../../core/screen/loadingKinds';
import { toast } from '../../../core/screen/ToastUtil';
import { device, enterHome, entry } from '../../../mesh/testing';
import { meshEvents } from '../../../platform/mesh';
import { recordCalls } from '../../../platform/mesh/testing';
import { openPage } from '../testing';
import { followChangedDevices } from './changedDevices';

const LAMP = 'AA:00:00:00:00:01';
const PANEL = 'AA:00:00:00:00:02';
const source = (last: number) => ({ srcType: 2, addr: [last, 0, 0, 0, 0, 0xaa] });

let calls: ReturnType<typeof recordCalls>;

beforeEach(() => {
  jest.useFakeTimers();
  calls = recordCalls();
  Object.assign(constant, { LOADING_TYPE: LoadingKind.DELETE, DELETE_BTADDR: LAMP, DELETE_ALL_BTADDR: [] });
  enterHome({
    devices: [
      entry(LAMP, { unitCount: 1 }),
      entry(PANEL, { name: 'Table', pid: 16, unitCount: 1 }),
      entry(PANEL, { name: 'Panel', pid: 16, unitCount: 1, index: 1, apperanceType: 'switch' }),
    ],
    quick: [{ controlId: LAMP, index: 0, type: 'light', name: 'Lamp' }],
    scene: [
      { sceneId: 1, name: '', icon: 0, sort: 0, item: [{ controlId: LAMP, index: 0, name: 'Lamp', isGroup: false }] },
    ],
  });
  openPage(followChangedDevices);
});

const stored = () => {
  const { devices = [], quick = [], scene = [] } = currentNet() ?? {};
  return [devices.map(({ name }) => name), quick.length, scene[0]?.item?.length];
};

test('a deleted device leaves the home, and the next lists don’t bring it back', () => {
  meshEvents.emit('onDeviceDeleted', { ...source(1), status: 0 });
  expect([stored(), toast.value?.text]).toEqual([[['Table', 'Panel'], 0, 0], 'Successful deleted']);
  expect(calls).toContainEqual(['clearStoreDevice', LAMP]);
  jest.advanceTimersByTime(4999);
  expect(constant.DELETE_BTADDR).toBe(LAMP);
  jest.advanceTimersByTime(1);
  expect(constant.DELETE_BTADDR).toBe('');
});

test('a device that refuses to leave keeps everything', () => {
  meshEvents.emit('onDeviceDeleted', { ...source(1), status: 1 });
  expect([stored(), toast.value?.text, constant.DELETE_BTADDR]).toEqual([
    [['Lamp', 'Table', 'Panel'], 1, 1],
    'Delete failed, please try again',
    '',
  ]);
  expect(calls).toEqual([['allDevices']]);
});

test('somebody else’s deletion of a device that nobody here knows changes nothing', () => {
  constant.DELETE_BTADDR = '';
  meshEvents.emit('onDeviceDeleted', { srcType: 0, addr: [9, 9, 9, 9], status: 0 });
  expect([stored()[0], calls]).toEqual([['Lamp', 'Table', 'Panel'], []]);
});

test.each([
  [50, 5],
  [51, 10],
  [100, 15],
])('among %i devices it may linger for %i s', (count, seconds) => {
  constant.ALL_DEVICES = Array.from({ length: count }, () => device(PANEL, 16));
  meshEvents.emit('onDeviceDeleted', { ...source(1), status: 0 });
  jest.advanceTimersByTime(1000 * seconds - 1);
  expect(constant.DELETE_BTADDR).toBe(LAMP);
  jest.advanceTimersByTime(1);
  expect(constant.DELETE_BTADDR).toBe('');
});

test('a new name goes to the lamp, or to the panel itself and not to what it switches', () => {
  meshEvents.emit('onDeviceNameChanged', { ...source(1), status: 0, name: 'Sun' });
  meshEvents.emit('onDeviceNameChanged', { ...source(2), status: 0, name: 'Wall' });
  expect(stored()[0]).toEqual(['Sun', 'Table', 'Wall']);
  meshEvents.emit('onDeviceNameChanged', { ...source(1), status: 1, name: 'Moon' });
  expect([stored()[0], toast.value?.text]).toEqual([
    ['Sun', 'Table', 'Wall'],
    'Failed to modify the name, please try again',
  ]);
});
