/*
 * Checks what the endpoint functions send: each row makes one call and compares method, address
 * and body with the recorded request. The last test covers the call that must send none.
 */
import { constant } from '../../core/constant';
import { cloudHome } from '../cloudHome';
import { DeviceUnitApi } from '../DeviceUnitApi';
import { GroupApi } from '../GroupApi';
import { answerRequests, buildWith } from '../testing';
import { HomeApiTable } from './HomeApiTable';

const LAMP = 'AA:BB:CC:DD:EE:FF';

buildWith({ API_SERVER_V5: 'https://api.test/' });
// The slash shows the escaping: it must arrive as `a%2Fb`, not as two segments.
constant.UUID = 'a/b';

test.each([
  [
    () => DeviceUnitApi.deleteDeviceUnitGroup(LAMP, 2, 170),
    ['DELETE', `api-home/v5/homes/a%2Fb/meshs/devices/bdAddr/${LAMP}/units/unit/2/groups/groupId/170`, {}],
  ],
  [() => GroupApi.getGroup(7), ['GET', 'api-home/v5/homes/a%2Fb/groups/groupId/7?homeUid=a%2Fb&groupId=7', undefined]],
  [() => HomeApiTable.homeDeviceGet({ bdAddr: LAMP }), ['GET', `v3/homeDevice/bdAddr/${LAMP}`, undefined]],
  [() => HomeApiTable.homeSceneDelete({ sceneId: 3, more: 1 }), ['DELETE', 'v3/homeScene/sceneId/3', { more: 1 }]],
  [() => HomeApiTable.meshIdCreate(), ['POST', 'home-api/v1/meshId', undefined]],
])('values go into the path escaped, and the rest into query or body (%#)', async (ask, [method, path, body]) => {
  const sent = answerRequests({ body: { meshId: 1 } });
  await ask();
  expect(sent).toMatchObject([{ method, url: `https://api.test/${path}`, body }]);
});

test('nothing is sent for a home that has no uid', async () => {
  const sent = answerRequests({});
  // An empty uid would give `homes//groups/groupId/7`; `endpoint` finds the empty segment and
  // returns undefined before any request.
  expect(await GroupApi.updateGroup(7, { name: 'Hall' }, cloudHome(''))).toBeUndefined();
  expect(sent).toEqual([]);
});
