/*
 * Runs the controller screen against the simulated mesh. Some tests let the simulation answer,
 * others emit mesh events by hand to check how charge and time become text. The last one follows a
 * deletion from the question to the changed home.
 */
import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import { currentNet, editNet } from '../../../core/home/homes';
import { macAddress } from '../../../mesh/delivery';
import { entry } from '../../../mesh/testing';
import { meshEvents } from '../../../platform/mesh';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { recordCalls } from '../../../platform/mesh/testing';
import { navigation, settle } from '../../../screens/common/settings/testing';
import { said } from '../../../screens/testing';
import { inWarehouse } from '../testing';
import { OrvineTimer } from './OrvineTimer';

const open = inWarehouse();
const callback = jest.fn();
const device = () => ({ btAddr: mesh.addressOf('Dock controller'), pid: 3, cid: 1465 });
const visit = () => open(OrvineTimer, { ...device(), name: 'Dock controller', callback });

// `void` drops the spy, since a Jest hook may return only undefined or a promise.
beforeEach(() => void jest.spyOn(console, 'log').mockImplementation());

test('its groups and its firmware open only once it has been woken', async () => {
  const screen = await visit();
  screen.openGroups();
  expect(screen.waking.isPrompting).toBe(true);
  expect(navigation.navigate).not.toHaveBeenCalled();

  simulation.press('Dock controller');
  // The press alone isn't enough: both pages need `waking.version`, which takes a while to arrive.
  await settle(2000);
  expect(screen.waking.isPrompting).toBe(false);
  screen.openGroups();
  screen.openFirmware();
  // The full list of calls also shows that the refused first attempt wasn't made up for later.
  expect(navigation.navigate.mock.calls).toEqual([
    ['OrvineRemoteSelectGroup', device()],
    ['Firmware', { ...device(), version: expect.stringMatching(/^61750 \d+\.\d+$/) }],
  ]);
});

test('the charge is that of its own record, with the time of a clock that was set', async () => {
  const screen = await visit();
  const record = (btAddr: string, percent: number, at = 0) => [...macAddress(btAddr), percent, ...BleUtil.u32(at)];
  const other = record('AA:00:00:00:00:01', 12);
  const shownAfter = (data: number[]) => {
    meshEvents.emit('onBatteryCacheStatus', { data });
    return screen.state.electricity;
  };
  expect(screen.state.electricity).toMatch(/^\d+\(/);
  // The time is left at 0, which falls in 1970, before the first year that counts as set, so only
  // the percentage shows.
  expect(shownAfter([...other, ...record(device().btAddr, 85)])).toBe('85%');
  expect(shownAfter(other)).toBe('85%');
  // One byte too many makes the whole message unreadable, so its 1 percent never replaces the 85.
  expect(shownAfter([...record(device().btAddr, 1), 0])).toBe('85%');
  // Months count from 0 in `Date`, so 2 is March. Local time is used, which keeps the expected
  // text the same in every time zone.
  const at = new Date(2024, 2, 5, 8, 7, 6).getTime() / 1000;
  expect(shownAfter(record(device().btAddr, 80, at))).toBe('80(2024-03-05 08:07:06)');
});

test.each([
  [2020, '08:07:06(Timekeeping mode)'],
  [2021, '2021-03-05 08:07:06'],
])('a clock in the year %d shows %s', async (year, text) => {
  const screen = await visit();
  meshEvents.emit('onTimeStatus', { year, month: 3, day: 5, hour: 8, minute: 7, second: 6 });
  expect(screen.state.timeTxt).toBe(text);
});

test('deleting only forgets it, and is not for the demo home', async () => {
  editNet(({ devices }) => devices.push(entry(device().btAddr)));
  // Taken after the push, so the slice holds all devices but the controller.
  const others = currentNet()?.devices.slice(0, -1);
  const screen = await visit();
  constant.MESH_DEMO = 1;
  await screen.askToDelete();
  expect(screen.state.isAskingToDelete).toBe(false);

  constant.MESH_DEMO = 0;
  // Recording starts after the visit, so the questions sent on opening don't count as calls of the
  // deletion.
  const calls = recordCalls();
  await screen.askToDelete();
  expect(screen.state.isAskingToDelete).toBe(true);
  screen.delete();
  // `callback` is called on unmounting, not by `delete`, so the screen has to be ended here.
  screen.end();
  expect([currentNet()?.devices, calls, said()]).toEqual([others, [], 'Successful deleted']);
  expect(callback).toHaveBeenCalled();
});
