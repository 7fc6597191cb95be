/*
 * Follows a room command that lamps missed. The room is switched off, a later report says that the
 * lamps are still lit, and the repeat has to reach each lamp by itself while listeners hear of the
 * outcome once. Fake timers drive the waiting.
 */
import { constant } from '../core/constant';
import { appEvents } from '../core/events';
import { MeshUtil } from '../mesh/MeshUtil';
import { device, enterHome, unitInfo } from '../mesh/testing';
import { recordCalls } from '../platform/mesh/testing';
import { ensureCommands } from './expectedState';
import { switchRow } from './rowControl';
import { FreshUIUtil } from './sync/FreshUIUtil';

const calls = recordCalls();

test('lamps that missed a command of their room get it one by one, and are shown anew together', async () => {
  jest.useFakeTimers();
  enterHome();
  const lamps = ['AA:BB:CC:DD:EE:01', 'AA:BB:CC:DD:EE:02', 'AA:BB:CC:DD:EE:03'];
  constant.ALL_DEVICES = lamps.map(lamp => device(lamp, 69, { unitInfoList: [unitInfo({ groupList: [0] })] }));
  MeshUtil.initALLDevicesData(constant.ALL_DEVICES);
  switchRow({ controlId: 0, index: 0, isGroup: true }, false);
  const ensured = ensureCommands(constant.ALL_DEVICES_UNITS);
  // Drops the room command, so that the count below covers what is sent afterwards.
  calls.length = 0;
  await jest.advanceTimersByTimeAsync(1000);
  const lit = { unit: 0, onoff: 1, level: 65535, temperature: 0, hue: 0, saturation: 0, deltaUv: 0, functionId: 3 };
  FreshUIUtil.freshUIByDevicesStatus(Object.fromEntries(lamps.map(lamp => [lamp, [lit]])));
  expect(constant.ALL_DEVICES_UNITS.every(({ onOff }) => onOff)).toBe(true);
  // Listens only from here on, because the report above may announce a change of its own.
  const shown = jest.fn();
  appEvents.addListener('devices_change', shown);
  await jest.advanceTimersByTimeAsync(10_000);
  // Awaited after the timers have moved on; without that the waiting inside it could not end.
  await ensured;
  expect(calls.filter(([name]) => name === 'onoffSetWithGroups')).toHaveLength(lamps.length);
  expect(constant.ALL_DEVICES_UNITS.some(({ onOff }) => onOff)).toBe(false);
  expect(shown).toHaveBeenCalledTimes(1);
});
