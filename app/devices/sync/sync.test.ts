/*
 * Lets two phones take turns on one simulated mesh and checks that each shows what the other one
 * changed. The listeners pass the reports on in a chain: group names, then scene names and
 * devices, then device names. Switching phones swaps the stored home but leaves the mesh as it is,
 * so whatever the second phone shows has to come from the devices. Each step waits for the mesh's
 * answers before the homes are compared.
 */
import { constant } from '../../core/constant';
import { currentNet, editNet } from '../../core/home/homes';
import { SyncStorage } from '../../core/SyncStorage';
import { MeshUtil } from '../../mesh/MeshUtil';
import { StorageConstant } from '../../mesh/StorageConstant';
import { entry } from '../../mesh/testing';
import { findUnit } from '../../mesh/units/lookups';
import { meshEvents, ZiRuzUdi } from '../../platform/mesh';
import { mesh } from '../../platform/mesh/simulated/testing';
import { MeshPrivateUtil } from './MeshPrivateUtil';
import { StorageUtil } from './StorageUtil';
import { presentLight, sceneMember } from './sceneMember';

const NET = '11121314';
const network = { netId: NET, name: 'Home', password: '1234', meshUid: '', accessMode: 'private', themeUid: '2' };

// What the home page does with the reports of a joined network
meshEvents.addListener('onStorageStatus', status => {
  // Other states of the storage are passed over; the chain starts once the update has finished.
  if (status !== StorageConstant.StorageUpdateStatusFinish) return;
  constant.IS_PING_CHECK = true;
  ZiRuzUdi.allStoreGroupNames();
});
// A name that was stored runs the whole chain again, so the phone that wrote it also takes over
// the devices' answer.
meshEvents.addListener('onMeshStorageSetResult', () => ZiRuzUdi.allStoreGroupNames());
meshEvents.addListener('allStoreGroupNames', report => {
  // Rooms and groups are merged into the home before scenes and devices are asked for.
  MeshPrivateUtil.syncAllGroupName(MeshPrivateUtil.syncGroupsName(report), network);
  ZiRuzUdi.allStoreSceneNames();
  ZiRuzUdi.allDevices();
});
meshEvents.addListener('allStoreSceneNames', MeshPrivateUtil.syncSceneName);
meshEvents.addListener('allDevices', devices => {
  constant.ALL_DEVICES = devices;
  MeshUtil.initALLDevicesData(devices);
  // The units are read only after initALLDevicesData has run. Address and index together tell them
  // apart, since one device can have several units. A new one goes by its controlId until the
  // device names arrive.
  editNet(net => {
    const known = new Set(net.devices.map(({ btAddr, index }) => `${btAddr}/${index}`));
    const added = constant.ALL_DEVICES_UNITS.filter(({ controlId, index }) => !known.has(`${controlId}/${index}`));
    net.devices.push(...added.map(({ controlId, ...unit }) => entry(controlId, { ...unit, name: controlId })));
  });
  ZiRuzUdi.allStoreDeviceNames();
});
meshEvents.addListener('allStoreDeviceNames', MeshPrivateUtil.syncDevicesName);

/** The homes that each phone has stored. The mesh around them is the same. */
const phones = { hers: '0', his: '0' };
let held: keyof typeof phones = 'hers';

/**
 * The home of the phone that was held is saved before the other one's replaces it. A phone without
 * a home starts from '0'. The mesh restarts and is joined anew, and the reports have been handled
 * when this resolves.
 */
async function take(phone: keyof typeof phones) {
  phones[held] = SyncStorage.getText('data') || '0';
  held = phone;
  SyncStorage.putValue('data', phones[phone]);
  SyncStorage.putValue('using', NET);
  mesh.restart();
  MeshUtil.joinMesh(NET, '1234', 'Home');
  await mesh.answers();
}

/** What a phone shows of the home. */
const shown = () => {
  // Only what both phones must agree on. Fade times, rhythm and the groups within a room are left
  // out, as the devices don't report them.
  const { rooms, groups, scene, devices } = currentNet() ?? { rooms: [], groups: [], scene: [], devices: [] };
  return {
    rooms: rooms.map(({ roomId, name }) => [roomId, name]),
    groups: groups.map(({ groupId, name }) => [groupId, name]),
    scenes: scene.map(({ sceneId, name, item }) => [sceneId, name, item]),
    devices: devices.map(({ btAddr, index, name }) => [btAddr, index, name]),
  };
};

/** Has lamps keep their light as a scene, as the screen for it does. */
async function storeScene(sceneId: number, name: string, ...btAddrs: string[]) {
  // Earlier light commands have to be answered first, because presentLight below reads the state
  // of the units.
  await mesh.answers();
  for (const btAddr of btAddrs) MeshUtil.addScene(btAddr, 0, sceneId, 500, 1500);
  StorageUtil.setSceneVersion(...btAddrs);
  editNet(net => {
    // The members are written with the same 500 and 1500 ms that the lamps were given. Otherwise
    // this phone's scene would differ from the one that the other phone reads back.
    const item = btAddrs.flatMap(btAddr => {
      const unit = findUnit(btAddr, 0);
      const known = net.devices.find(device => device.btAddr === btAddr);
      if (!unit || !known) return [];
      return sceneMember(unit, known.name, { ...presentLight(unit), transitionTime: 500, delayTime: 1500 });
    });
    // Storing under an id that is in use replaces the scene instead of listing it twice.
    net.scene = net.scene.filter(scene => scene.sceneId !== sceneId);
    net.scene.push({ sceneId, name, icon: 0, sort: net.scene.length, item });
  });
  StorageUtil.updateSceneName(sceneId, name);
  await mesh.answers();
}

beforeEach(() => {
  localStorage.clear();
  mesh.start();
});

test('what one phone names, groups and stores as scenes, the other one shows after joining', async () => {
  await take('hers');
  const lamps = ['Floor lamp', 'Spotlights'].map(mesh.addressOf);
  MeshUtil.updateGroupName(1, 'Salon', true);
  MeshUtil.updateGroupName(170, 'Reading', true);
  MeshUtil.updateDeviceName(lamps[1], 'Picture lights');
  MeshUtil.hSL(lamps[0], 0, 40, 21845, 65535, 1);
  MeshUtil.temperature(lamps[1], 0, 1, 100, 1);
  await storeScene(3, 'Evening', ...lamps);
  const hers = shown();
  expect(hers.rooms[0]).toEqual([1, 'Salon']);
  expect(hers.groups).toContainEqual([170, 'Reading']);
  expect(hers.scenes.at(-1)).toMatchObject([
    3,
    'Evening',
    [
      { name: 'Floor lamp', level: 40, hue: 21845 },
      { name: 'Picture lights', level: 1, temperature: 65535 },
    ],
  ]);
  // These values and the room's group exist in her home alone. They are checked again at the end,
  // after his renaming has been merged in.
  editNet(net => Object.assign(net.groups.at(-1) ?? {}, { transitionTime: 800, isRhythmOpen: true }));
  editNet(net => net.rooms[0].groups.push('170'));

  // His home is empty up to here, so the rooms, groups, scene members and device names must all
  // have been learnt from the mesh.
  await take('his');
  expect(shown()).toEqual(hers);

  // He renames both, takes a lamp out of the scene and gives it to another one
  MeshUtil.updateGroupName(170, 'Corner', true);
  StorageUtil.updateSceneName(3, 'Late evening');
  MeshUtil.deleteDeviceScene(lamps[0], 3, 0);
  await storeScene(4, 'Cleaning', lamps[0]);
  // deleteDeviceScene tells the lamp; his own list of members is edited separately.
  editNet(net => {
    const evening = net.scene.find(({ sceneId }) => sceneId === 3);
    if (evening) evening.item = evening.item?.filter(({ controlId }) => controlId !== lamps[0]);
  });
  const his = shown();

  await take('hers');
  expect(shown()).toEqual(his);
  const net = currentNet();
  // The new name arrives, while the fade time, the rhythm and the group's place in the room
  // survive the merge.
  expect(net?.groups.at(-1)).toMatchObject({ name: 'Corner', transitionTime: 800, isRhythmOpen: true });
  expect(net?.rooms[0]).toMatchObject({ name: 'Salon', groups: ['170'] });
});
