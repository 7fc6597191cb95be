/*
 * Tests the development cloud through the app's own HTTP code: who may see a home, what a
 * malformed request leaves behind, and what the app gets from a cloud told to fail.
 */
import { HomeMeshApi } from '../app/cloud/HomeMeshApi';
import { HttpUtils } from '../app/cloud/HttpUtils';
import { logIn, withCloud } from '../app/cloud/testing';
import { constant } from '../app/core/constant';
import { anyRecord } from '../app/platform/shapes';
import { SCHOOL_ACCOUNT } from './accounts';

const cloud = withCloud();
jest.spyOn(console, 'warn').mockImplementation(() => {});

test("a home is its owner's alone", async () => {
  logIn();
  const { uid = '' } = (await HomeMeshApi.createHome('Flat')) ?? {};
  expect(await HomeMeshApi.getHomeMeshList(uid)).toEqual({ meshs: [], count: 0 });

  logIn(SCHOOL_ACCOUNT);
  expect(await HomeMeshApi.getHomeMeshList(uid)).toMatchObject({ error: 'home not found' });

  // The cloud goes by the id, not by name and password. Its refusal has status 403 and reaches the
  // app as undefined, unlike the one above, whose status 200 lets the error text through.
  logIn({ ...SCHOOL_ACCOUNT, id: 'stranger' });
  expect(await HomeMeshApi.createHome('Squat')).toBeUndefined();
  expect(cloud.records.homes).toHaveLength(1);
});

test('what is malformed changes nothing', async () => {
  expect(await HttpUtils.newPostJson(constant.HOME_MESH_LOCATION_URL, { deviceUid: 7, location: '' })).toBeUndefined();
  expect(cloud.records.places).toEqual([]);
});

test('it fails, refuses or stays silent where it is told to', async () => {
  jest.useFakeTimers();
  cloud.faults = { '/v3/theme/8': 500, '/v3/theme/9': { error: 'busy' }, '/v3/theme/11': 'silent' };
  const replies = Promise.all(['8', '9', '11', '13'].map(uid => HttpUtils.newGet(constant.THEME_URL + uid, anyRecord)));
  // Theme 11 is never answered, so the replies are complete only once the app gives up waiting,
  // within these 3 s of fake time.
  await jest.advanceTimersByTimeAsync(3000);
  expect(await replies).toMatchObject([undefined, { error: 'busy' }, undefined, { uid: '13' }]);
  jest.useRealTimers();
});
