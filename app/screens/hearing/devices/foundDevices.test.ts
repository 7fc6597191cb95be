import { answerRequests } from '../../../cloud/testing';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import type { ScanDataEntry } from '../../../core/home/deviceTypes';
import { enterHome, entry } from '../../../mesh/testing';
import { meshEvents } from '../../../platform/mesh';
import { recordCalls } from '../../../platform/mesh/testing';
import { openPage } from '../testing';
import { tellFoundDevices } from './foundDevices';

const KNOWN = 'AA:00:00:00:00:01';
const NEW = 'AA:00:00:00:00:02';
const LAMP = { productId: 62, companyId: 32771, level: 1 };
const BATTERY_PANEL = { productId: 123, companyId: 32771, level: 1 };

const found: ScanDataEntry[] = [];
const subscriptions = (['scan_data', 'find_data'] as const).map(name =>
  appEvents.addListener(name, device => found.push(device)),
);
afterAll(() => {
  for (const subscription of subscriptions) subscription.remove();
});

beforeEach(() => {
  recordCalls();
  found.length = 0;
  Object.assign(constant, { MESH_DEMO: 0 });
  enterHome({ devices: [entry(KNOWN)] });
  openPage(tellFoundDevices);
});

const settled = () => new Promise(resolve => setTimeout(resolve));

test('a battery device of the home that goes on calling isn’t offered', async () => {
  meshEvents.emit('onDiscoverableDeviceFound', { ...BATTERY_PANEL, btAddr: KNOWN });
  meshEvents.emit('onDiscoverableDeviceFound', { ...BATTERY_PANEL, btAddr: NEW });
  meshEvents.emit('onDiscoverableDeviceFound', { ...LAMP, btAddr: KNOWN });
  await settled();
  expect(found.map(({ btAddr, apperance, type }) => [btAddr, apperance, type])).toEqual([
    [NEW, 1218, 1],
    [KNOWN, 1984, 1],
  ]);
});

test('of a device that waits for a touch only the address counts', () => {
  meshEvents.emit('onNearByDeviceFound', { ...LAMP, btAddr: NEW, type: 0, rssi: -30, apperance: 1984 });
  expect(found).toEqual([{ apperance: 0, btAddr: NEW, cid: 0, pid: 0, type: 0, rssi: -30, level: 1 }]);
});

test('cached battery devices that the home lacks are offered; a cut-off list is ignored', () => {
  const record = (last: number) => [last, 0, 0, 0, 0, 0xaa, 0, 0, 0, 0, 0];
  meshEvents.emit('onBatteryCacheStatus', { data: [...record(1), ...record(2)].slice(1) });
  expect(found).toEqual([]);
  meshEvents.emit('onBatteryCacheStatus', { data: [...record(1), ...record(2)] });
  expect(found).toMatchObject([{ btAddr: NEW, apperance: 1218, cid: 1465, pid: 3 }]);
});

test('an unknown product waits for the newer catalogue; one that stays unknown is offered all the same', async () => {
  const product = { companyId: 1, productId: 9999, deviceType: '1984', functions: [2] };
  constant.PID_CID_URL = 'https://config.test/v3/productInfos';
  const sent = answerRequests({ body: { productInfoS: [product] } });
  const unknown = { companyId: 1, level: 1, btAddr: NEW, type: 2, rssi: -50, apperance: 0 };
  for (const productId of [9999, 9998, 9998]) meshEvents.emit('onNearByDeviceFound', { ...unknown, productId });
  expect(found).toEqual([]);
  await settled();
  expect(found.map(({ pid, apperance }) => [pid, apperance])).toEqual([
    [9999, 1984],
    [9998, 0],
    [9998, 0],
  ]);
  expect(sent).toHaveLength(1);
});
