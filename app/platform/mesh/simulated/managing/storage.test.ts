/*
 * Checks what is stored in devices and networks: names and their answers, the group table of old
 * lamps, what survives a restart, and changes by another phone. Each test joins a network first,
 * since names are kept only through the network that the phone is in.
 */
import { ZiRuzUdi } from '../..';
import { addressBytes } from '../bytes';
import { simulation } from '../simulation';
import { NETWORKS } from '../startingWorld';
import { mesh, outline } from '../testing';

/**
 * Only the delete value is told apart by the name setters; with another value they write.
 */
const ADD = -128;
const DELETE = -127;

beforeEach(() => mesh.start());

it('keeps names in the devices, and answers each write', async () => {
  await mesh.joinHome();
  const panel = mesh.addressOf('Kitchen panel');
  const address = addressBytes(panel);
  ZiRuzUdi.setGroupName(ADD, 5, 'Hall');
  ZiRuzUdi.setGroupName(DELETE, 4, 'Office');
  ZiRuzUdi.setSceneName(ADD, 1, 'Evening');
  // Three writes give three equal answers, as none says which name it was about.
  expect(outline(await mesh.answers())).toEqual(Array(3).fill('onMeshStorageSetResult'));
  // A unit's name is answered with `vid` 1 + unit, so unit 2 gives 3, while a button in record 1
  // keeps its own number.
  ZiRuzUdi.storeUnitName(address, panel, 2, 'Hood');
  ZiRuzUdi.storeSwitchBtnName(address, panel, 0, 'Left');
  ZiRuzUdi.storeSwitchGroup(address, panel, [0, 5]);
  expect((await mesh.answers()).map(([, result]) => result)).toEqual([
    { status: 0, sid: 0, vid: 3, mac: panel },
    { status: 0, sid: 1, vid: 0, mac: panel },
    { status: 0, sid: 0, vid: 17, mac: panel },
  ]);

  ZiRuzUdi.allStoreGroupNames();
  ZiRuzUdi.allStoreSceneNames();
  ZiRuzUdi.allStoreDeviceNames();
  // Shows the writes from above: group 4 is gone, group 5 is there, and the panel has its unit,
  // button and groups.
  expect(await mesh.answers()).toEqual([
    [
      'allStoreGroupNames',
      { groupNames: { 1: 'Living room', 2: 'Bedroom', 3: 'Kitchen', 5: 'Hall', ...NETWORKS.home.groups } },
    ],
    ['allStoreSceneNames', { sceneNames: { 1: 'Evening', 2: 'Movie night' } }],
    [
      'allStoreDeviceNames',
      {
        lowPowerDevices: expect.objectContaining({
          [mesh.addressOf('Door sensor')]: { name: 'Door sensor', group: 65, pid: 58, cid: 32771 },
        }),
        deviceStorages: expect.objectContaining({
          [panel]: {
            name: 'Kitchen panel',
            unitNames: expect.objectContaining({ 2: 'Hood' }),
            swBtnName: { 0: 'Left' },
            swGroups: [0, 5],
          },
        }),
      },
    ],
  ]);
});

it('has no storage to read where the lamps are old, but a table of group names', async () => {
  ZiRuzUdi.switchNet('15161718', '1234', 'Workshop', true);
  ZiRuzUdi.storageEnable('15161718', true);
  await mesh.answers();
  // Both calls stay silent, because they need a listed device that supports storage.
  ZiRuzUdi.storagePingCheck();
  ZiRuzUdi.setGroupName(ADD, 1, 'Bench');
  expect(await mesh.answers()).toEqual([]);
  expect(ZiRuzUdi.storageExist('15161718')).toBe('0');

  // The group has no entry yet, so its version counts as 0 and the next one is 1. Setting it sends
  // no event; the table comes with the following call.
  ZiRuzUdi.groupNameSetAll(1, ZiRuzUdi.getNextGroupNameVersion(1), 'Bench');
  ZiRuzUdi.startGroupNameUpdate();
  const groupList = [{ groupId: 1, name: 'Bench', version: 1 }];
  expect(await mesh.answers()).toEqual([['groupNameManagementGet', { groupList }]]);
});

it('is as it was after the app starts anew', async () => {
  await mesh.joinHome();
  const lamp = mesh.addressOf('Floor lamp');
  const address = addressBytes(lamp);
  ZiRuzUdi.levelSet(address, 0, 6550, 0, 0, 2);
  ZiRuzUdi.setGroups(address, 0, [0, 2, 160]);
  // The level is set before the scene is added, and scene 3 is expected to hold that level of
  // 6550.
  ZiRuzUdi.sceneAdd(address, 0, 3, 0, 0, 1);
  ZiRuzUdi.setTheme(ADD, 4, 1);
  ZiRuzUdi.scheduleSet([-1, -1, -1, -1], 0, 2, 1, 3, 62, 7, 30, 2, [1, 2, 0, 0, 0, 0, 0], 1, 0, 0, 1);
  await mesh.answers();

  // The join below has to find everything in what was saved.
  mesh.restart();
  await mesh.joinHome();
  expect([ZiRuzUdi.getTheme(), ZiRuzUdi.getMeshType()]).toEqual([4, 1]);
  expect(simulation.device(lamp).units[0]).toMatchObject({
    groups: [0, 2, 160],
    light: { on: true, level: 6550 },
    scenes: { 3: { light: { level: 6550 } } },
  });
  ZiRuzUdi.scheduleGet([-1, -1, -1, -1], 0);
  const lists = await mesh.answers();
  expect(lists.map(([name]) => name)).toEqual(['onScheduleList', 'onScheduleList']);
  expect(lists[0][1]).toMatchObject({
    part: 0,
    scheduleList: { 2: { scheduleType: 3, onoff: 1, hour: 7, minute: 30 } },
  });
});

it('hears what another phone changed, as a change by somebody else', async () => {
  await mesh.joinHome();
  const lamp = mesh.addressOf('Floor lamp');
  simulation.otherPhone.nameDevice(lamp, 'Big lamp');
  // Storing a scene raises the version that the lamp reports, here from nothing to 1.
  simulation.otherPhone.storeScene(lamp, 4);
  // Status 2 marks the change as somebody else's; the phone's own writes are answered with 0.
  expect((await mesh.answers()).map(([, result]) => result)).toEqual([
    { status: 2, sid: 0, vid: 0, mac: lamp },
    { status: 2, sid: 0, vid: 18, mac: lamp, sceneVersion: 1 },
  ]);
  expect(ZiRuzUdi.getSceneVersion(lamp)).toBe(1);
});
