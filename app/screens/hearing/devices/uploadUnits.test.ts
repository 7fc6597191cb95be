import { HomeMeshApi } from '../../../cloud/HomeMeshApi';
import { logIn, withCloud } from '../../../cloud/testing';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import type { DeviceUnit } from '../../../core/home/deviceTypes';
import { SyncStorage } from '../../../core/SyncStorage';
import { copyToServer } from '../../../mesh/copyToServer';
import { nameOnServer } from '../../common/writes/names';
import { uploadUnits } from './uploadUnits';
import '../../../cloud/serverCopy';

const cloud = withCloud();
beforeEach(() => localStorage.clear());

test("every unit of a new device reaches the customer's own server, though the device is created only once", async () => {
  jest.useFakeTimers();
  logIn();
  SyncStorage.putValue('ipData', '10.0.0.7');
  appEvents.emit('change_theme', '14');
  Object.assign(constant, { THEME_UID: '14', MESH_ID: '77', UUID: (await HomeMeshApi.createHome('Flat'))?.uid });
  const panel = { controlId: 'AA:BB:CC:DD:EE:FF', name: 'Panel', appId: 1, pid: 2, cid: 3, unitCount: 3 };
  uploadUnits([0, 1, 2].map(index => ({ ...panel, index, apperanceType: 'light' }) as DeviceUnit));
  const fetched = jest.spyOn(globalThis, 'fetch');
  // The user goes to an ordinary home.
  Object.assign(constant, { THEME_UID: '2', MESH_ID: '78', UUID: 'next' });
  appEvents.emit('change_theme', '2');
  await jest.runAllTimersAsync();
  expect(new Set(fetched.mock.calls.map(([url]) => new URL(String(url)).host))).toEqual(new Set(['10.0.0.7:443']));
  expect(cloud.records.homes[0].devices.map(device => device.unitList.map(({ unit }) => unit))).toEqual([[0, 1, 2]]);
});

test('groups and names wait until their unit is there, also in a crowd of new lamps', async () => {
  jest.useFakeTimers();
  logIn();
  Object.assign(constant, { THEME_UID: '14', MESH_ID: '77', UUID: (await HomeMeshApi.createHome('Flat'))?.uid });
  const lamps = ['01', '02', '03'].map(end => `AA:BB:CC:DD:EE:${end}`);
  const lamp = { name: 'New', appId: 1, pid: 2, cid: 3, unitCount: 1, index: 0, apperanceType: 'light' };
  uploadUnits(lamps.map(controlId => ({ ...lamp, controlId }) as DeviceUnit));
  for (const btAddr of lamps) {
    copyToServer({ change: 'unitGroups', btAddr, unit: 0, groups: [0, 3] });
    nameOnServer(btAddr, 0, `Lamp ${btAddr.slice(-1)}`);
  }
  await jest.runAllTimersAsync();
  const units = cloud.records.homes[0].devices.flatMap(({ unitList }) => unitList);
  expect(units).toMatchObject([1, 2, 3].map(number => ({ name: `Lamp ${number}`, groupIds: [0, 3] })));
});
