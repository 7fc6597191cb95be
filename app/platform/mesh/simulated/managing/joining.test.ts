/*
 * Checks the order of events that the app sees when it joins, leaves, creates or looks for a
 * network. Each test calls the module as the app does and compares the answers collected by
 * `mesh`.
 */
import { ZiRuzUdi } from '../..';
import { HOME } from '../startingWorld';
import { mesh, outline } from '../testing';

const EVERYBODY = [-1, -1, -1, -1];

beforeEach(() => mesh.start());

it('joins step by step, and then reads what the devices store', async () => {
  ZiRuzUdi.switchNet(HOME.id, HOME.password, HOME.name, true);
  // This comes while the phone is still joining, so the wish is only noted, and the storage events
  // follow the device list.
  ZiRuzUdi.storageEnable(HOME.id, true);
  expect(outline(await mesh.answers())).toEqual([
    'onMeshStatus 3',
    'onMeshStatus 1',
    'load 0',
    expect.stringMatching(/^deviceNum [1-9]/),
    'allDevices',
    'onStorageStatus 0',
    'onStorageStatus 1',
  ]);
  ZiRuzUdi.pingDelay(EVERYBODY, 0, 2000);
  ZiRuzUdi.storagePingCheck();
  expect(outline(await mesh.answers())).toEqual(
    expect.arrayContaining(['load 0', 'load 1', 'onStorageStatus 0', 'onStorageStatus 1']),
  );
});

it('says once that it left, and only where it was in', async () => {
  ZiRuzUdi.exitNet();
  await mesh.joinHome();
  // Only the first exit after the join sends status 0, because `leave` reports it only while
  // `phone.joined` is true.
  ZiRuzUdi.exitNet();
  ZiRuzUdi.exitNet();
  ZiRuzUdi.joinNet();
  expect(outline(await mesh.answers()).slice(0, 3)).toEqual(['onMeshStatus 0', 'onMeshStatus 3', 'onMeshStatus 1']);
});

it('refuses a wrong password', async () => {
  ZiRuzUdi.switchNet(HOME.id, '0000', HOME.name, true);
  // The noted wish is served in `enterNetwork`, which a wrong password never reaches.
  ZiRuzUdi.storageEnable(HOME.id, true);
  expect(outline(await mesh.answers())).toEqual(['onMeshStatus 3', 'onMeshStatus 9']);
});

it('makes a network of an unused id, whose empty storage is not reported', async () => {
  ZiRuzUdi.switchNet('19191919', 'abcd', 'New', true);
  ZiRuzUdi.storageEnable('19191919', true);
  const events = await mesh.answers();
  expect(outline(events)).toEqual([
    'onMeshStatus 3',
    'onMeshStatus 1',
    'load 0',
    'deviceNum 0',
    'allDevices',
    'load 1',
    'onGroupManagementStatusChanged 1',
  ]);
  // No listed device stores names, so this sends nothing and the group table is the only answer.
  ZiRuzUdi.storagePingCheck();
  ZiRuzUdi.groupNameManagementGet('19191919');
  expect(await mesh.answers()).toEqual([['groupNameManagementGet', { groupList: [] }]]);
});

it('finds the networks around, classrooms by their number', async () => {
  ZiRuzUdi.scanNet();
  const found = await mesh.next('onHomeidFound');
  expect(found.map(({ homeid }) => homeid)).toEqual(expect.arrayContaining(['11121314', '15161718', 1203]));
});
