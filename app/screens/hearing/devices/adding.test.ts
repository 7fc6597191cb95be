import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { currentNet } from '../../../core/home/homes';
import { LoadingKind } from '../../../core/screen/loadingKinds';
import { toast } from '../../../core/screen/ToastUtil';
import { mountScreen } from '../../../core/screen/testing';
import { AddAllUtil } from '../../../devices/AddAllUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { device, enterHome, unitInfo } from '../../../mesh/testing';
import { meshEvents } from '../../../platform/mesh';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { recordCalls } from '../../../platform/mesh/testing';
import { Page1 } from '../../shell/home/Page1';
import { openPage } from '../testing';
import { fillRoom } from './addAll';
import { greetAddedDevices } from './addedDevices';
import { takeDeviceReports } from './deviceReport';

const KITCHEN = 3;
const A = 'AA:00:00:00:00:01';
const B = 'AA:00:00:00:00:02';

/** As the lights tab does it. */
function addAll() {
  Object.assign(constant, { ADD_ALL_ROOM_ID: KITCHEN, ADD_ALL_ROOM_NAME: 'Kitchen', IS_START_REMOTE_BEACON: false });
  appEvents.emit('loading', LoadingKind.ADD_ALL);
  AddAllUtil.addAllDevices();
}

beforeEach(() => {
  jest.useFakeTimers();
  enterHome();
  Object.assign(constant, { JOIN_MESH: 0, ADD_ALL_ROOM_ID: -1, LOADING_TYPE: LoadingKind.NONE });
});

test('all new devices go into their room, each kind into its own groups, and then adding is over', () => {
  mesh.start();
  const page = mountScreen(Page1, undefined, { navigate() {} });
  MeshUtil.joinMesh('11121314', '1234', 'Home');
  jest.advanceTimersByTime(100);
  const before = new Set(currentNet()?.devices.map(({ btAddr }) => btAddr));

  addAll();
  jest.advanceTimersByTime(4000);
  const added = currentNet()?.devices.filter(({ btAddr, index }) => !before.has(btAddr) && index === 0) ?? [];
  const groups = Object.fromEntries(added.map(({ apperanceType, group }) => [apperanceType, group]));
  expect(groups).toMatchObject({ light: [0, KITCHEN], curtain: [32, 32 + KITCHEN], sensor: [64, 64 + KITCHEN] });

  jest.advanceTimersByTime(60_000);
  expect([constant.ADD_ALL_ROOM_ID, page.state.dialog]).toEqual([-1, undefined]);
  page.end();
});

describe('adding all', () => {
  let calls: ReturnType<typeof recordCalls>;
  const called = (name: string) => calls.filter(([operation]) => operation === name).length;
  const newLamp = (address: string, ...groupList: number[]) =>
    device(address, 62, { profileVer: 0, unitInfoList: [unitInfo({ groupList })] });

  beforeEach(() => {
    calls = recordCalls();
    constant.JOIN_MESH = 1;
    constant.ALL_DEVICES = [];
    openPage(takeDeviceReports, fillRoom);
    addAll();
  });

  test('goes on after each report, until the user says that nothing flashes any more', () => {
    meshEvents.emit('allDevices', [newLamp(A)]);
    expect(called('addAllDevice')).toBe(2);
    appEvents.emit('loading', LoadingKind.GIVE_ROOMS);
    expect(called('addAllDeviceStop')).toBe(1);
    meshEvents.emit('allDevices', [newLamp(A, 0, KITCHEN)]);
    expect([called('addAllDevice'), constant.ADD_ALL_ROOM_ID]).toEqual([2, KITCHEN]);
    jest.advanceTimersByTime(15_000);
    expect(constant.ADD_ALL_ROOM_ID).toBe(-1);
  });

  test('gets its full time again when the user says that lamps still flash', () => {
    meshEvents.emit('load', 1);
    jest.advanceTimersByTime(14_000);
    appEvents.emit('loading', LoadingKind.ADD_ALL);
    jest.advanceTimersByTime(14_000);
    expect(constant.ADD_ALL_ROOM_ID).toBe(KITCHEN);
  });

  test('comes to its end although the mesh is lost', () => {
    appEvents.emit('loading', LoadingKind.GIVE_ROOMS);
    meshEvents.emit('onMeshStatus', 0);
    jest.advanceTimersByTime(15_000);
    expect(constant.ADD_ALL_ROOM_ID).toBe(-1);
  });

  test('does not go on in the next home', () => {
    MeshUtil.joinMesh('15161718', '1234', 'Workshop');
    meshEvents.emit('allDevices', [newLamp(A)]);
    jest.advanceTimersByTime(15_000);
    expect(['addAllDeviceStop', 'setGroups', 'meshNameSetAll'].map(called)).toEqual([1, 0, 0]);
  });

  test('tells a device its room once, and again when it stays silent', () => {
    meshEvents.emit('allDevices', [newLamp(A)]);
    meshEvents.emit('allDevices', [newLamp(A), newLamp(B)]);
    expect(called('setGroups')).toBe(2);
    jest.advanceTimersByTime(3000);
    expect(called('allDevices')).toBe(1);
    meshEvents.emit('allDevices', [newLamp(A, 0, KITCHEN), newLamp(B)]);
    expect(called('setGroups')).toBe(3);
  });
});

test.each([
  [0, 'Added successful', A],
  [1, 'Add failed, please try again', '0'],
])('an add that ends with %i is told to the user and to the page that waits', (status, text, told) => {
  recordCalls();
  const heard: string[] = [];
  const subscription = appEvents.addListener('add_single_device', address => heard.push(address));
  openPage(greetAddedDevices);
  meshEvents.emit('onDeviceAddStatus', { status, addr: A });
  expect([toast.value?.text, heard]).toEqual([text, [told]]);
  subscription.remove();
});
