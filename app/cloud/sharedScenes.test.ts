import { constant } from '../core/constant';
import { currentNet, editHomes } from '../core/home/homes';
import { newHome } from '../core/home/newHome';
import { SyncStorage } from '../core/SyncStorage';
import { loadSharedScenes } from './sharedScenes';
import { answerRequests } from './testing';

constant.HOME_SCENE_URL = 'http://config/v4/homeScene';

beforeEach(() => {
  const home = newHome({ netId: '11121314', name: 'Home', password: '1234' });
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
  ]);
});

test.each([
  ['was refused', { error: 'gone', homeSceneS: [] }, 'm1'],
  ['came for the home before', { homeSceneS: [] }, 'm2'],
])('an answer that %s changes nothing', async (_, body, next) => {
  answerRequests({ body });
  constant.MESH_UID = 'm1';
  const done = loadSharedScenes();
  constant.MESH_UID = next;
  await done;
  expect(currentNet()?.scene).toHaveLength(2);
});
