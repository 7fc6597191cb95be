/*
 * Feeds damaged data to the code that reads server replies and broker messages, and checks that
 * nothing throws and that what is kept stays usable. The first test sets up a home with intact
 * replies, then spoils each later one while it goes through login, homes, scenes, themes and
 * gateway key. The second hands spoilt messages straight to the MQTT client and examines the
 * recorded calls to the mesh module.
 */
import { ACCOUNT } from '../../devcloud/accounts';
import { constant } from '../core/constant';
import { currentNet, editHomes, readHomes } from '../core/home/homes';
import { newHome } from '../core/home/newHome';
import { SyncStorage } from '../core/SyncStorage';
import { DeviceFunctionUtil } from '../mesh/DeviceFunctionUtil';
import { getGatewayKey } from '../mesh/settings/gatewaySettings';
import { recordCalls } from '../platform/mesh/testing';
import { seededRandom, spoilt } from '../platform/testing';
import { readCloudHomes } from '../screens/networks/cloudHomes';
import { submitLogin } from './account';
import { HomeMeshApi } from './HomeMeshApi';
import { HttpUtils } from './HttpUtils';
import { MqttClientUtil } from './remote/MqttClientUtil';
import { MqttUtil } from './remote/MqttUtil';
import { loadSharedScenes, saveSharedScene, uploadDefaultScenes } from './sharedScenes';
import { ThemeUtil } from './ThemeUtil';
import { logIn, withCloud } from './testing';

const ROUNDS = 150;
const LAMP = 'AA:BB:CC:DD:EE:FF';

withCloud();
jest.spyOn(console, 'warn').mockImplementation(() => {});
jest.mock('../platform/files', () => ({ files: { isAvailable: false } }));

test('no spoilt reply throws, or costs a home its scenes', async () => {
  logIn();
  const uuid = (await HomeMeshApi.createHome('Flat'))?.uid;
  const meshUid = (await HomeMeshApi.createMesh('77', 'Flat', '', uuid))?.uid;
  editHomes(homes => homes.push(newHome({ netId: '77', name: 'Flat', password: '' }, { uuid, meshUid })));
  SyncStorage.putValue('using', '77');
  // Has to come before the upload: without a mesh uid and authority the home counts as private and
  // no scene would be sent.
  Object.assign(constant, { UUID: uuid, MESH_UID: meshUid, NET_AUTHORITY: 'anonymous' });
  await uploadDefaultScenes();
  await saveSharedScene({
    sceneId: 256,
    item: [{ controlId: LAMP, index: 0, isGroup: false, name: 'Lamp', level: 5 }],
  });

  // A fixed seed gives the same run of random values each time, so a failure can be repeated.
  const random = seededRandom(21);
  const { fetch: sound } = globalThis;
  // Put in place only after the home is set up. Status and headers are carried over from the real
  // answer; just the JSON body is spoilt.
  globalThis.fetch = async (...request) => {
    const answer = await sound(...request);
    return new Response(JSON.stringify(spoilt(await answer.json(), random)), answer);
  };

  for (let round = 0; round < ROUNDS; round++) {
    await submitLogin(ACCOUNT.name, ACCOUNT.pwd);
    await HttpUtils.getHomeList();
    await readCloudHomes();
    await loadSharedScenes();
    await HttpUtils.getCidPidInfo();
    await DeviceFunctionUtil.initDevicesFunction();
    await ThemeUtil.getThemeInfo('13');
    await getGatewayKey(LAMP);

    // An unusable list leaves the stored scenes alone, and a built-in scene that comes without its
    // name is replaced by the default one, so both ids remain in each round.
    expect(currentNet()?.scene.map(scene => scene.sceneId)).toEqual([256, 257]);
    // One bad member empties the whole list, so there may be nothing to check. A level may be
    // absent, which counts as 0, but must not be of another type.
    for (const { level = 0, controlId } of currentNet()?.scene[0].item ?? []) {
      expect([typeof level, controlId]).toEqual(['number', LAMP]);
    }
    for (const { netData } of readHomes()) expect(netData[0].netId).toMatch(/^.+$/);
    expect(constant.THEME_COLOR.topNavigationBar.text).toMatch(/^#/);
  }
}, 60_000);

test('no spoilt message of the broker throws, or hands the mesh module anything but numbers', () => {
  const calls = recordCalls();
  const random = seededRandom(21);
  constant.UUID = 'h1';
  MqttUtil.startRemoteTopic('h1');
  for (let round = 0; round < ROUNDS; round++) {
    for (const message of [
      { opCode: 2, cmd: [1, 2, 3, 4, 5] },
      { opCode: 1, meshNum: round },
    ])
      MqttClientUtil.initData('server2app/event/h1', JSON.stringify(spoilt(message, random)));
  }
  // Drops the name of each call and flattens its arguments by one level, so the bytes of an array
  // are checked one by one. NaN, text and undefined would all be left over.
  expect(calls.flatMap(([, ...given]) => given.flat()).filter(value => !Number.isFinite(value))).toEqual([]);
});
