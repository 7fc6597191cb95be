/*
 * Runs `syncStorage` on a test page, with fake timers and a recorded native mesh. Each test emits
 * mesh events and then looks at the native calls, the `loading` events or the stored home. The
 * home and the constants have to be set before the page opens, because opening it may read at
 * once.
 */
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { currentNet, editNet, readHomes } from '../../../core/home/homes';
import { SyncStorage } from '../../../core/SyncStorage';
import { LoadingKind } from '../../../core/screen/loadingKinds';
import { StorageConstant } from '../../../mesh/StorageConstant';
import { device, enterHome } from '../../../mesh/testing';
import { meshEvents } from '../../../platform/mesh';
import { recordCalls } from '../../../platform/mesh/testing';
import { openPage } from '../testing';
import { syncStorage } from './storageSync';

let calls: ReturnType<typeof recordCalls>;
let loading: number[];
/**
 * The listener reads the variable afresh for each event, so a new array per test is enough and one
 * subscription serves them all.
 */
const subscription = appEvents.addListener('loading', kind => loading.push(kind));
afterAll(() => subscription.remove());

const called = () => calls.map(([name]) => name);

beforeEach(() => {
  jest.useFakeTimers();
  // With -1 for theme and mesh type, `readNetworkKind` leaves both as they are.
  calls = recordCalls({ getTheme: -1, getMeshType: -1, storageExist: '1', needGroupNameUpdate: 0 });
  loading = [];
  enterHome({ rooms: [] });
  Object.assign(constant, {
    JOIN_MESH: 1,
    USING_NET: '11121314',
    LOADING_TYPE: LoadingKind.JOIN,
    ALL_DEVICES: [device('AA:00:00:00:00:01', 62)],
    IS_SYNC_GROUP_NAME: false,
    IS_PING_TYPE_NORMAL: false,
  });
  openPage(syncStorage);
  // Opening the page may already have called the native side; the tests count from here.
  calls.length = 0;
});

const names = { groupNames: { '1': 'Hall' } };
const rooms = () => currentNet()?.rooms.filter(({ roomId }) => roomId === 1);

test('names that can’t be read end the waiting', () => {
  meshEvents.emit('onStorageStatus', StorageConstant.StorageUpdateStatusFail);
  expect([called(), loading]).toEqual([[], [LoadingKind.NONE]]);
});

test('the names of the network become those of the home', () => {
  meshEvents.emit('allStoreGroupNames', names);
  expect([rooms(), loading]).toEqual([[expect.objectContaining({ name: 'Hall' })], [LoadingKind.NONE]]);
});

test('the first names of a network chosen from the list are the list’s own', () => {
  // `takeNames` drops the report that finds 1 here, but sets it back to 0, so the second one is
  // merged.
  constant.LOGIN_MESH = 1;
  meshEvents.emit('allStoreGroupNames', names);
  expect(rooms()).toEqual([]);
  meshEvents.emit('allStoreGroupNames', names);
  expect(rooms()).toHaveLength(1);
});

test.each([
  ['has left the network', () => Object.assign(constant, { JOIN_MESH: 0 })],
  ['has deleted the home', () => SyncStorage.putValue('using', '0')],
])('names that come when the user %s change nothing', (_, leave) => {
  // Compared as text, so that a change anywhere in the homes shows, whichever of the two reports
  // caused it.
  const before = JSON.stringify(readHomes());
  leave();
  meshEvents.emit('allStoreGroupNames', names);
  meshEvents.emit('groupNameManagementGet', { groupList: [{ groupId: 1, name: 'Hall', version: 1 }] });
  expect(JSON.stringify(readHomes())).toBe(before);
});

test.each([
  ['stays in the commerce edition', true, [170]],
  ['goes in the others', false, []],
])('a group that the network’s own table doesn’t name %s', (_, isCommerce, left) => {
  const edition = jest.replaceProperty(constant, 'IS_THEME_COMMERCE', isCommerce);
  // The report below names group 1 only, so 170 is the one missing from the table.
  editNet(net => net.groups.push({ groupId: 170, name: 'Sofa', sort: 0 }));
  meshEvents.emit('groupNameManagementGet', { groupList: [{ groupId: 1, name: 'Hall', version: 1 }] });
  // Put back before the expectation, so that a failure doesn't carry the edition into later tests.
  edition.restore();
  expect(currentNet()?.groups.map(({ groupId }) => groupId)).toEqual(left);
});

test('a burst of writes is read back once', () => {
  meshEvents.emit('onMeshStorageSetResult', {});
  jest.advanceTimersByTime(300);
  // Starts the 500 ms anew: nothing is read at 799 ms after the first write, and both lists are
  // asked for once at 800.
  meshEvents.emit('onMeshStorageSetResult', {});
  jest.advanceTimersByTime(499);
  expect(called()).toEqual([]);
  jest.advanceTimersByTime(1);
  expect(called()).toEqual(['allStoreGroupNames', 'allStoreSceneNames']);
});

test('only what another phone changed in a device is read again', () => {
  const written = { sid: 0, vid: 0, mac: 'AA:00:00:00:00:01' };
  meshEvents.emit('onDeviceStorageSetResult', { ...written, status: 0 });
  meshEvents.emit('onDeviceStorageSetResult', { ...written, status: 1 });
  expect(called()).toEqual([]);
  meshEvents.emit('onDeviceStorageSetResult', { ...written, status: StorageConstant.StorageUpdate });
  expect(called()).toEqual(['allStoreDeviceNames']);
});

test('a network that its devices call shared has its scenes in the cloud', () => {
  // Replaces the answers given in `beforeEach`, so the mesh type read after the storage status is
  // now the shared one.
  calls = recordCalls({ getTheme: -1, getMeshType: constant.MESH_TYPE_SHARE });
  meshEvents.emit('onStorageStatus', StorageConstant.StorageUpdateStatusFinish);
  expect(constant.NET_AUTHORITY).toBe(constant.NET_AUTHORITH_SHARE);
  const scenes = currentNet()?.scene.length;
  meshEvents.emit('allStoreSceneNames', { sceneNames: { '3': 'Evening' } });
  expect(currentNet()?.scene).toHaveLength(scenes ?? 0);
  // `beforeEach` doesn't reset this, and a shared home would make later tests skip the scene
  // names.
  constant.NET_AUTHORITY = '';
});
