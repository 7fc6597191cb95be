/*
 * Checks how the scenes stored for a home and those in the cloud are kept alike. The first tests
 * feed prepared answers to loadSharedScenes and look at the stored home; the others run against a
 * development cloud in memory, so that its records can be compared as well. Before each test there
 * is one home with the mesh uid m1. Whether a call reaches the cloud, and for which mesh, depends
 * on MESH_UID and NET_AUTHORITY in the shared `constant`, which the tests change on purpose.
 */
import { constant } from '../core/constant';
import { currentNet, editHomes } from '../core/home/homes';
import { defaultScenes, newHome } from '../core/home/newHome';
import { SyncStorage } from '../core/SyncStorage';
import {
  createSharedScene,
  deleteSharedScene,
  loadSharedScenes,
  readSharedMembers,
  saveSharedScene,
  uploadDefaultScenes,
} from './sharedScenes';
import { answerRequests, withCloud } from './testing';

constant.HOME_SCENE_URL = 'http://config/v4/homeScene';

beforeEach(() => {
  const home = newHome({ netId: '11121314', name: 'Home', password: '1234' }, { meshUid: 'm1' });
  editHomes(homes => homes.splice(0, homes.length, home));
  SyncStorage.putValue('using', '11121314');
});

const evening = {
  sceneId: 3,
  name: 'Evening',
  icon: 2,
  sort: 0,
  items: [
    { destType: 'group', groupId: 5, name: 'Hall', onOff: true, level: 40 },
    { destType: 'unit', bdAddr: 'AA:BB:CC:DD:EE:FF', unit: 1, name: 'Lamp', onOff: false, level: 0 },
  ],
};

// The built-in scenes follow the cloud's own because this list lacks them. Their upload starts
// after the reading and is recorded too, so only the first request is looked at.
test('the scenes of a shared home take the place of the stored ones', async () => {
  const sent = answerRequests({ body: { homeSceneS: [evening] } });
  Object.assign(constant, { PHONE_IMEI: 'phone 1', MESH_UID: 'm1' });
  await loadSharedScenes();
  expect(sent[0].url).toBe('http://config/v4/homeScene?deviceUid=phone%201&homeMeshUid=m1');
  expect(currentNet()?.scene).toEqual([
    {
      sceneId: 3,
      name: 'Evening',
      icon: 2,
      sort: 0,
      item: [
        { controlId: 5, index: 0, isGroup: true, name: 'Hall', onOff: true, level: 40 },
        { controlId: 'AA:BB:CC:DD:EE:FF', index: 1, isGroup: false, name: 'Lamp', onOff: false, level: 0 },
      ],
    },
    ...defaultScenes(),
  ]);
});

// The last two columns are MESH_UID when the reading starts and when its answer arrives. The
// stored home is m1: in the second case the uid changes on the way, in the third it stays m2 but
// isn't that of the stored home. Two scenes are what a new home starts with.
test.each([
  ['was refused', { error: 'gone', homeSceneS: [evening] }, 'm1', 'm1'],
  ['came for the home before', { homeSceneS: [evening] }, 'm1', 'm2'],
  ["came from a network that hasn't let the phone in", { homeSceneS: [evening] }, 'm2', 'm2'],
])('an answer that %s changes nothing', async (_, body, asked, next) => {
  answerRequests({ body });
  constant.MESH_UID = asked;
  // The mesh uid is read before the first await, so the change on the next line comes while the
  // reading is under way.
  const done = loadSharedScenes();
  constant.MESH_UID = next;
  await done;
  expect(currentNet()?.scene).toHaveLength(2);
});

describe('with a cloud', () => {
  const cloud = withCloud();
  const stored = () => currentNet()?.scene.map(({ sceneId, name, item }) => [sceneId, name, item?.length]);

  beforeEach(() => {
    // The uid has to equal that of the stored home, or loadSharedScenes would drop every list.
    const mesh = { uid: 'm1', meshId: '1', name: '', pwd: '', themeUid: '2', accessMode: '', scenes: [], devices: [] };
    cloud.records.meshes.push(mesh);
    Object.assign(constant, { MESH_UID: 'm1', NET_AUTHORITY: 'anonymous' });
  });

  test("a download doesn't bring back what this phone is still writing", async () => {
    const { fetch: prompt } = globalThis;
    globalThis.fetch = async (url, options) => {
      // Holds writes back for a turn of the event loop while readings go straight through, so that
      // a reading could overtake a write sent before it.
      if (options?.method !== 'GET') await new Promise(resolve => setImmediate(resolve));
      return prompt(url, options);
    };
    // Not awaited: the upload has already put itself into `writing` when the call returns, so the
    // reading waits for it.
    uploadDefaultScenes();
    await loadSharedScenes();
    expect(stored()).toEqual([
      [256, 'ALL ON', 0],
      [257, 'ALL OFF', 0],
    ]);

    await createSharedScene(3);
    // The deletion replaces `writing` while this reading is under way. The reading notices that
    // after its answer and begins anew; a list that still held scene 3 would otherwise leave three
    // scenes stored.
    const underWay = loadSharedScenes();
    deleteSharedScene(3);
    await underWay;
    expect(stored()).toHaveLength(2);
  });

  test('the built-in scenes stay where the cloud never got them, and go up with the next reading', async () => {
    jest.spyOn(console, 'warn').mockImplementation();
    cloud.faults = { 'POST /v4/homeScene': 500 };
    expect(await uploadDefaultScenes()).toBe(false);
    await loadSharedScenes();
    expect(stored()?.map(([id]) => id)).toEqual([256, 257]);
    cloud.faults = {};
    // The first reading finds both scenes lacking and starts their upload without waiting for it.
    // The second waits for that write, so the records are complete when they are compared.
    await loadSharedScenes();
    await loadSharedScenes();
    expect(cloud.records.meshes[0].scenes.map(({ sceneId, name }) => [sceneId, name])).toEqual([
      [256, 'ALL ON'],
      [257, 'ALL OFF'],
    ]);
  });

  test('readings at the same time cost a request each', async () => {
    // Nothing may be lacking in the cloud here, or the readings would start uploads and raise the
    // count above three.
    await uploadDefaultScenes();
    const prompt = jest.spyOn(globalThis, 'fetch');
    await Promise.all([loadSharedScenes(), loadSharedScenes(), loadSharedScenes()]);
    expect(prompt).toHaveBeenCalledTimes(3);
    prompt.mockRestore();
  });

  test('work of several requests stays with the home that it began in', async () => {
    const upload = uploadDefaultScenes();
    // Leaves the shared home in the middle of the upload. The mesh was settled when the upload was
    // called, so its later requests still go to m1.
    Object.assign(constant, { MESH_UID: '', NET_AUTHORITY: '' });
    expect([await upload, cloud.records.meshes[0].scenes.length]).toEqual([true, 2]);
  });

  test('members come back as they were saved, and a private home sends nothing', async () => {
    const item = [
      { controlId: 5, index: 0, isGroup: true, name: 'Hall', level: 40, hue: -1 },
      { controlId: 'AA:BB:CC:DD:EE:FF', index: 1, isGroup: false, name: 'Lamp', onOff: false, delayTime: 500 },
    ];
    const { sceneId = -1 } = (await createSharedScene()) ?? {};
    // Saves the type under the key `apperanceType`, which is sent as `appearanceType`, and adds a
    // deltaUv, which isn't sent. The members read back therefore have the first under its other
    // name and lack the second.
    await saveSharedScene({ sceneId, item: item.map(member => ({ ...member, apperanceType: 'light', deltaUv: 3 })) });
    expect(await readSharedMembers(sceneId)).toEqual(item.map(member => ({ ...member, appearanceType: 'light' })));

    // Without the authority the deletion is answered locally and no request leaves, so the scene
    // stays in the cloud.
    constant.NET_AUTHORITY = '';
    await deleteSharedScene(sceneId);
    expect(cloud.records.meshes[0].scenes).toHaveLength(1);
  });
});
