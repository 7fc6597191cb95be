/*
 * Calls the mesh functions and compares what reaches the recorded native module: an entry holds
 * the name of the call and then its arguments, in the order of sending. The list is emptied before
 * each test, but of `constant` just two fields are put back, so other values carry over from one
 * test to the next. An empty list is a result too: it shows that a guard stopped the call.
 */
import { RemoteUtil } from '../cloud/RemoteUtil';
import { constant } from '../core/constant';
import { appEvents } from '../core/events';
import { newHome } from '../core/home/newHome';
import { SyncStorage } from '../core/SyncStorage';
import { LoadingKind } from '../core/screen/loadingKinds';
import { recordCalls } from '../platform/mesh/testing';
import { joinHome } from './joinHome';
import { LightModeUtil } from './LightModeUtil';
import { MeshUtil } from './MeshUtil';
import { device } from './testing';

const LAMP = 'AA:BB:CC:00:00:01';
/**
 * The same address as bytes, last one first: `deleteDevice` gets it so, while `ping` gets the last
 * four in the order of the text.
 */
const lamp = [1, 0, 0, 0xcc, 0xbb, 0xaa];
const EVERYBODY = [-1, -1, -1, -1];
const ALL_UNITS = -2147418113;

const calls = recordCalls();
beforeEach(() => {
  calls.length = 0;
  constant.MESH_DEMO = 0;
  constant.ALL_DEVICES = [device(LAMP, 62)];
});

test('joining forgets the devices of the network before', () => {
  // Returns how many calls were recorded when the event came: the 2 expected below puts
  // `join_mesh` after `storageEnable` and before `setDataTransmitByBLE`.
  const joined = jest.fn(() => calls.length);
  const subscription = appEvents.addListener('join_mesh', joined);
  constant.IS_PING_TYPE_NORMAL = true;
  constant.MESH_TYPE = constant.MESH_TYPE_SHARE;
  constant.PING_STATUS = constant.PING_FINISH;
  constant.JOIN_MESH_PING_FINISH = 1;
  RemoteUtil.SET_DATA_TRANSMIT_BY_BLE = false;
  MeshUtil.joinMesh('15161718', '4321', 'Office');
  subscription.remove();

  expect(calls).toEqual([
    ['switchNet', '15161718', '4321', 'Office', true],
    ['storageEnable', '15161718', true],
    ['setDataTransmitByBLE', true],
  ]);
  expect(joined.mock.results).toEqual([{ type: 'return', value: 2 }]);
  expect(RemoteUtil.SET_DATA_TRANSMIT_BY_BLE).toBe(true);
  expect(constant).toMatchObject({
    ALL_DEVICES: [],
    ALL_DEVICES_UNITS: [],
    USING_NET: '15161718',
    USING_PWD: '4321',
    USING_NAME: 'Office',
    MESH_TYPE: -1,
    PING_STATUS: 0,
    JOIN_MESH_PING_FINISH: 0,
    IS_FIRST_JOIN_MESH: true,
    IS_PING_TYPE_NORMAL: false,
  });
});

test('the names of the network that the phone leaves are read anew at the next visit', () => {
  const enter = (netId: string) => joinHome(newHome({ netId, name: 'Home', password: '1234' }));
  constant.JOIN_MESH = 0;
  enter('11121314');
  constant.JOIN_MESH = 1;
  calls.length = 0;
  enter('15161718');
  // The phone must leave before it enters, and the names are cleared while `using` still holds the
  // old id, which `settleIn` overwrites later.
  expect(calls.slice(0, 3)).toEqual([
    ['exitNet'],
    ['clearMeshGroupNameInfo', '11121314'],
    ['switchNet', '15161718', '1234', 'Home', true],
  ]);
  expect(constant.JOIN_MESH).toBe(0);
});

test('in finger mode a room is pinged once after each join', () => {
  const ping = () => {
    calls.length = 0;
    MeshUtil.pingRoomData(3);
    return calls.length;
  };
  constant.JOIN_MESH = 1;
  constant.IS_FINGER_MODE = false;
  // A refused ping must not mark room 3 as visited, or the first one in finger mode would be
  // missing.
  expect(ping()).toBe(0);
  constant.IS_FINGER_MODE = true;
  expect([ping(), ping()]).toEqual([1, 0]);
  constant.PINGED_ROOMS = [];
  expect(ping()).toBe(1);
});

// The columns are title, password, action and then the expected calls; a row without any expects
// silence. Adding picks its call by level and password: level 1 with four characters takes the
// plain one, level 2 or a password of six characters the one with a level.
test.each<[what: string, password: string, send: () => void, ...expected: unknown[][]]>([
  ['the phone', '1234', MeshUtil.phoneInMesh, ['phoneInMesh', EVERYBODY, ALL_UNITS, 120]],
  ['one device', '1234', () => MeshUtil.pingSingleDevice(LAMP), ['ping', [0xcc, 0, 0, 1]]],
  ['an unknown one', '1234', () => MeshUtil.pingSingleDevice('01:02:03:04:05:06')],
  ['the data channel', '1234', MeshUtil.otaPing, ['API_register_mesh_data_channel', 251]],
  ['battery devices', '1234', MeshUtil.wakePower, ['pingLowPowerAll']],
  ['finger mode', '1234', () => MeshUtil.setFingerEnable(true), ['setFingerEnable', 1]],
  ['adding', '1234', () => MeshUtil.addSingleDevice(LAMP, 1), ...added(['addSingleDevice', LAMP])],
  ['adding at level 2', '1234', () => MeshUtil.addSingleDevice(LAMP, 2), ...added(['addSingleDeviceLevel', LAMP, 2])],
  [
    'adding, long password',
    '123456',
    () => MeshUtil.addSingleDevice(LAMP, 1),
    ...added(['addSingleDeviceLevel', LAMP, 1]),
  ],
  ['adding nothing', '1234', () => MeshUtil.addSingleDevice('', 1)],
  ['adding all', '1234', MeshUtil.addAllDevices, ['addAllDevice']],
  ['removing many', '1234', () => MeshUtil.deleteAllDevice(LAMP, 8), ['deleteDevice', lamp, 8, 2]],
  ['removing all', '1234', MeshUtil.deleteNet, ['deleteDevice', EVERYBODY, 0, 0]],
])('%s', (_, password, send, ...expected) => {
  constant.USING_PWD = password;
  send();
  expect(calls).toEqual(expected);
});

/**
 * A function declaration, because the table above calls it while the file loads, when a `const`
 * down here would not be set yet. Both searches end before a device is added.
 */
function added(call: unknown[]) {
  return [['API_scan_nearby_dev', false, -60], ['API_scan_discoverable_dev', false], call];
}

test('the end of adding all is shown', () => {
  const loading = jest.fn();
  const subscription = appEvents.addListener('loading', loading);
  MeshUtil.addAllDeviceStop();
  subscription.remove();
  expect(calls).toEqual([['addAllDeviceStop']]);
  expect(loading).toHaveBeenCalledWith(LoadingKind.GIVE_ROOMS);
});

test('a network is named in its devices unless it has only the usual name', () => {
  SyncStorage.putValue('using', '11121314');
  // The empty name stops at the first check, and `Network11121314` equals the usual name made from
  // `using`.
  for (const name of ['', 'Network11121314', 'Villa']) MeshUtil.updateMeshName(name);
  expect(calls).toEqual([['meshNameSetAll', 'Villa']]);
});

test('the demo home covers the network that was joined before, and spares it', () => {
  constant.MESH_DEMO = 1;
  MeshUtil.deleteNet();
  MeshUtil.deleteAllDevice(LAMP, 4);
  MeshUtil.curtainGroupStop(33);
  MeshUtil.umbrixLoopGroup(1, 1, 0, 3000);
  // Not the usual name, so it would go out if the demo home were not open.
  MeshUtil.updateMeshName('Demo villa');
  MeshUtil.syncTime();
  LightModeUtil.lightModeGroupControl(1, 1, LightModeUtil.LIGHT_MODE_ID4);
  expect(calls).toEqual([]);
});
