import { logOut } from '../../../cloud/account';
import { RemoteUtil } from '../../../cloud/RemoteUtil';
import { MqttUtil } from '../../../cloud/remote/MqttUtil';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { newHome } from '../../../core/home/newHome';
import { SyncStorage } from '../../../core/SyncStorage';
import { toast } from '../../../core/screen/ToastUtil';
import { joinHome } from '../../../mesh/joinHome';
import { enterHome } from '../../../mesh/testing';
import { meshEvents } from '../../../platform/mesh';
import { recordCalls } from '../../../platform/mesh/testing';
import type { HomePage } from '../HomePage';
import { openPage } from '../testing';
import { announceAtOnce } from './announceAtOnce';
import { followJoining } from './joining';
import { keepPinged } from './pinging';
import { showWaiting } from './waiting';

const startRemoteTopic = jest.spyOn(MqttUtil, 'startRemoteTopic').mockImplementation(() => {});

let home: HomePage;
let calls: ReturnType<typeof recordCalls>;
const called = (name: string) => calls.filter(([operation]) => operation === name).length;

beforeEach(() => {
  jest.useFakeTimers();
  calls = recordCalls();
  startRemoteTopic.mockClear();
  RemoteUtil.SET_DATA_TRANSMIT_BY_BLE = true;
  Object.assign(constant, { JOIN_MESH: 0, MESH_DEMO: 0, THEME_UID: '2', ADD_SINGLE_BTADDR: '', IS_SCAN_DEVICE: false });
  enterHome();
  home = openPage(followJoining, keepPinged, showWaiting);
});
afterEach(() => {
  constant.THEME_UID = '2';
});

test('in the editions a phone announces itself as soon as it joins', () => {
  home.end();
  openPage(announceAtOnce);
  meshEvents.emit('onMeshStatus', 1);
  expect(called('phoneInMesh')).toBe(1);
});

test('a joined phone announces itself until it leaves', () => {
  meshEvents.emit('onMeshStatus', 1);
  expect(home.state.isJoined).toBe(true);
  jest.advanceTimersByTime(220_000);
  expect(called('phoneInMesh')).toBe(2);
  meshEvents.emit('onMeshStatus', 0);
  jest.advanceTimersByTime(220_000);
  expect([home.state.isJoined, called('phoneInMesh')]).toEqual([false, 2]);
});

test('a native service that is bound late joins the current home, and nothing without one', () => {
  meshEvents.emit('onServiceConnected', undefined);
  expect(calls).toContainEqual(['switchNet', '11121314', '1234', 'Home', true]);
  calls.length = 0;
  SyncStorage.putValue('using', '0');
  meshEvents.emit('onServiceConnected', undefined);
  expect(calls).toEqual([]);
});

test.each([
  ['a home is out of reach', 0, 0],
  ['the demo home, which has no radio, goes on', 1, 1],
])('without Bluetooth %s', (_, isDemo, joined) => {
  meshEvents.emit('onMeshStatus', 1);
  constant.MESH_DEMO = isDemo;
  meshEvents.emit('onBluetoothAdapterChanged', RemoteUtil.STATE_OFF);
  expect([constant.JOIN_MESH, home.state.isJoined]).toEqual([joined, joined === 1]);
});

describe('in a theme that reaches homes through the cloud', () => {
  beforeEach(() => {
    constant.THEME_UID = '13';
    meshEvents.emit('onMeshStatus', 1);
  });

  test('the cloud is asked 3 s after the mesh was lost, unless it comes back', () => {
    meshEvents.emit('onMeshStatus', 0);
    jest.advanceTimersByTime(2000);
    meshEvents.emit('onMeshStatus', 1);
    jest.advanceTimersByTime(5000);
    expect(startRemoteTopic).not.toHaveBeenCalled();
    meshEvents.emit('onBluetoothAdapterChanged', RemoteUtil.STATE_OFF);
    expect([constant.JOIN_MESH, home.state.isJoined]).toEqual([0, false]);
    jest.advanceTimersByTime(3000);
    expect(startRemoteTopic).toHaveBeenCalledTimes(1);
  });

  test('a home that is entered out of range is looked for through the cloud too', () => {
    const home = (netId: string) =>
      newHome({ netId, name: 'Villa', password: '1234' }, { uuid: `home ${netId}`, themeUid: '13' });
    joinHome(home('15161718'));
    jest.advanceTimersByTime(2000);
    joinHome(home('19191919'));
    meshEvents.emit('onMeshStatus', 2);
    jest.advanceTimersByTime(3000);
    expect(startRemoteTopic.mock.calls).toEqual([['home 19191919']]);
  });

  test('nothing is asked while the phone is away to look for devices', () => {
    constant.IS_SCAN_DEVICE = true;
    meshEvents.emit('onMeshStatus', 0);
    jest.advanceTimersByTime(5000);
    expect(startRemoteTopic).not.toHaveBeenCalled();
  });

  test('what is sent goes through the cloud once that has found the home; then Bluetooth doesn’t matter', () => {
    appEvents.emit('mesh_status', 1);
    expect(calls).toContainEqual(['setDataTransmitByBLE', false]);
    meshEvents.emit('onBluetoothAdapterChanged', RemoteUtil.STATE_OFF);
    expect(home.state.isJoined).toBe(true);
  });

  test('who logs out from afar is out of the home', () => {
    appEvents.emit('mesh_status', 1);
    logOut();
    expect([constant.JOIN_MESH, home.state.isJoined, RemoteUtil.SET_DATA_TRANSMIT_BY_BLE]).toEqual([0, false, true]);
  });

  test.each([[[2]], [[4]], [[2, 3, 2]]])('a search by Bluetooth that fails with %j leaves the home in reach', told => {
    meshEvents.emit('onMeshStatus', 3);
    appEvents.emit('mesh_status', 1);
    toast.set(undefined);
    for (const status of told) meshEvents.emit('onMeshStatus', status);
    jest.advanceTimersByTime(10_000);
    expect([constant.JOIN_MESH, toast.value]).toEqual([1, undefined]);
  });
});

describe('the devices get the time', () => {
  test('when their number has changed and the network has come to rest', () => {
    constant.ALL_DEVICES_NUM = 3;
    meshEvents.emit('deviceNum', 4);
    meshEvents.emit('load', 0);
    jest.advanceTimersByTime(4000);
    meshEvents.emit('load', 1);
    jest.advanceTimersByTime(4999);
    expect(called('timeSet')).toBe(0);
    jest.advanceTimersByTime(1);
    expect(called('timeSet')).toBe(1);

    meshEvents.emit('deviceNum', 4);
    meshEvents.emit('load', 1);
    jest.advanceTimersByTime(10_000);
    expect(called('timeSet')).toBe(1);
  });

  test('only after an added device has been set up', () => {
    constant.ADD_SINGLE_BTADDR = 'AA:00:00:00:00:01';
    meshEvents.emit('deviceNum', 5);
    meshEvents.emit('load', 1);
    jest.advanceTimersByTime(60_000);
    expect(called('timeSet')).toBe(0);
    constant.ADD_SINGLE_BTADDR = '';
    jest.advanceTimersByTime(5000);
    expect(called('timeSet')).toBe(1);
  });
});
