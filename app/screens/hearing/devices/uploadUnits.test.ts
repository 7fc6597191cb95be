import { HomeMeshApi } from '../../../cloud/HomeMeshApi';
import { logIn, withCloud } from '../../../cloud/testing';
import { constant } from '../../../core/constant';
import type { DeviceUnit } from '../../../core/home/deviceTypes';
import { uploadUnits } from './uploadUnits';

const cloud = withCloud();

test("every unit of a new device reaches the customer's own server, though the device is created only once", async () => {
  jest.useFakeTimers();
  logIn();
  Object.assign(constant, { THEME_UID: '14', MESH_ID: '77', UUID: (await HomeMeshApi.createHome('Flat'))?.uid });
  const panel = { controlId: 'AA:BB:CC:DD:EE:FF', name: 'Panel', appId: 1, pid: 2, cid: 3, unitCount: 3 };
  uploadUnits([0, 1, 2].map(index => ({ ...panel, index, apperanceType: 'light' }) as DeviceUnit));
  await jest.runAllTimersAsync();
  expect(cloud.records.homes[0].devices.map(device => device.unitList.map(({ unit }) => unit))).toEqual([[0, 1, 2]]);
});
