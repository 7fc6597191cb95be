/*
 * Checks how downloaded version ranges limit the features of firmware.
 */
import { answerRequests } from '../cloud/testing';
import { constant } from '../core/constant';
import { DeviceFunctionUtil } from './DeviceFunctionUtil';

const range = (start: [number, number], end: [number, number]) => ({
  appid: 100,
  function: 'syncControl',
  startVersionMajor: start[0],
  startVersionMinor: start[1],
  endVersionMajor: end[0],
  endVersionMinor: end[1],
});

const hasSync = (appId: number, version: [number, number]) =>
  DeviceFunctionUtil.getDeviceFunction(appId, ...version).includes(DeviceFunctionUtil.SYNC_CONTROL);

test('firmware has every feature but those that the list gives to other versions', async () => {
  constant.DEVICE_FUNCTION_URL = 'https://config.test/v3/deviceFunction';
  expect(DeviceFunctionUtil.getDeviceFunction(100, 0, 1)).toHaveLength(4);

  // The second answer has no list, so the ranges of the first must outlive it.
  answerRequests(
    { body: { deviceFunctionS: [range([1, 5], [1, 9])] } },
    { body: { error: 'busy' } },
    { body: { deviceFunctionS: [range([1, 5], [2, 3])] } },
  );
  await DeviceFunctionUtil.initDevicesFunction();
  await DeviceFunctionUtil.initDevicesFunction();
  // With 1.5 to 1.9, version 1.4 lies below, 1.7 inside, and 2.0 beyond the last major.
  expect([hasSync(100, [1, 4]), hasSync(100, [1, 7]), hasSync(100, [2, 0])]).toEqual([false, true, false]);
  expect(hasSync(101, [2, 0])).toBe(true);

  await DeviceFunctionUtil.initDevicesFunction();
  // With 1.5 to 2.3, version 1.9 fails because 9 is above 3 in the first major; 2.9 passes because
  // its minor isn't compared.
  expect([hasSync(100, [1, 9]), hasSync(100, [2, 9]), hasSync(100, [3, 0])]).toEqual([false, true, false]);
});
