/*
 * Checks which calls reach the mesh platform, and in what order, when devices are pinged, scanned
 * for and added. The tests steer the utilities through flags in the shared `constant` and compare
 * the recorded calls with their arguments. As those flags outlive a test, each one sets what it
 * depends on.
 */
import { constant } from '../core/constant';
import { device } from '../mesh/testing';
import { recordCalls } from '../platform/mesh/testing';
import { AddAllUtil } from './AddAllUtil';
import { ScanUtil } from './ScanUtil';
import { PingUtil } from './sync/PingUtil';

const LAMP = 'AA:BB:CC:00:00:01';
const EVERYBODY = [-1, -1, -1, -1];

test.each([
  [50, 0, 0],
  [51, 2000, 4000],
  [120, 3000, 6000],
  [200, 5000, 10_000],
  [201, 6000, 12_000],
])('a network of %i devices is pinged after %i ms, later after %i ms', (devices, first, later) => {
  const calls = recordCalls();
  constant.ALL_DEVICES_NUM = devices;
  constant.IS_FIRST_JOIN_MESH = true;
  PingUtil.pingData();
  constant.IS_PING_TYPE_NORMAL = true;
  PingUtil.pingData();
  // The rows share `constant`, so the flag is put back before the next row makes its first ping.
  constant.IS_PING_TYPE_NORMAL = false;
  expect(calls).toEqual([
    ['pingDelay', EVERYBODY, 0, first],
    ['pingDelay', EVERYBODY, 1, later],
  ]);
});

test('the phone is out of its network while it looks around', () => {
  const calls = recordCalls();
  ScanUtil.scanDeviceByNearby(true);
  expect(constant.IS_SCAN_DEVICE).toBe(true);
  ScanUtil.exitDeviceTouch(LAMP);
  expect(constant.IS_SCAN_DEVICE).toBe(false);
  ScanUtil.scanStopDevice();
  // The address goes out as bytes with the last one first: AA:BB:CC:00:00:01 becomes 1, 0, 0,
  // 0xcc, 0xbb, 0xaa.
  expect(calls).toEqual([
    ['exitNet'],
    ['API_scan_nearby_dev', true, -60],
    ['API_scan_nearby_dev', false, -60],
    ['exitDeviceTouch', [1, 0, 0, 0xcc, 0xbb, 0xaa]],
    ['API_scan_nearby_dev', false, -60],
    ['joinNet'],
  ]);
});

// Stray signals don't shift the result: a plain mean of the second row would be -46, and of the
// third about -39.
test.each([
  [[-50], -50],
  [[-30, -50, -50, -50, -50], -50],
  [[-40, -10, -90, -10, ...Array(7).fill(-40)], -40],
])('signals of %j count as %i dBm', (signals, average) => {
  expect(ScanUtil.averageRssi(signals)).toBe(average);
});

test('adding all goes through the devices of the network, if they can; without a network it looks around', () => {
  const calls = recordCalls();
  Object.assign(constant, { JOIN_MESH: 1, ADD_ALL_ROOM_ID: 5, IS_START_REMOTE_BEACON: false });
  constant.ALL_DEVICES = [device(LAMP, 62, { profileVer: 26 })];
  AddAllUtil.addAllDevices();
  // Asked again in the same state, it starts no second remote beacon: the list below has just one.
  AddAllUtil.addAllDevices();
  constant.ALL_DEVICES = [device(LAMP, 62, { profileVer: 0 })];
  AddAllUtil.addAllDevices();
  constant.JOIN_MESH = 0;
  AddAllUtil.addAllDevices();
  expect(calls).toEqual([
    ['startRemoteBeacon', EVERYBODY, 10, 400, [0, 5]],
    ['addAllDevice'],
    ['exitNet'],
    ['API_scan_nearby_dev', true, -60],
  ]);
});
