/*
 * Checks the deletion of many devices, from the list in which they are chosen to what is left in
 * the network and in the stored home. Every test begins with fake timers, a furnished home and a
 * screen opened for lights, and makes its choice by pressing names in the chooser. Answers come
 * from the simulated mesh as time passes, or from events that a test emits itself. The outcome is
 * read from the device's network, its stored record, the message and the calls of goBack.
 */
import { constant } from '../../core/constant';
import { currentNet, editNet } from '../../core/home/homes';
import { Loading } from '../../core/screen/Loading';
import { mountScreen } from '../../core/screen/testing';
import { device, enterHome, entry } from '../../mesh/testing';
import { meshEvents, ZiRuzUdi } from '../../platform/mesh';
import { addressBytes } from '../../platform/mesh/simulated/bytes';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { mesh } from '../../platform/mesh/simulated/testing';
import { recordCalls } from '../../platform/mesh/testing';
import { choosing } from '../common/targets/testing';
import { joinFurnishedHome, said } from '../testing';
import { DeleteDevices } from './DeleteDevices';

const goBack = jest.fn();
let home: ReturnType<typeof joinFurnishedHome>;
let screen: DeleteDevices;

/**
 * Replaces the shared screen, so a test that has edited the home calls this again to get a list
 * built from the edited one.
 */
function open(type: 'light' | 'curtain' = 'light') {
  screen = mountScreen(DeleteDevices, { type }, { goBack });
}

const user = () => choosing(screen.chooser);
const names = (room: string) => user().listed()[room] ?? [];
/**
 * Looks the row up anew on each call, and throws when it is missing so that a wrong name fails
 * with a clear message.
 */
const row = (name: string) => {
  const found = screen.chooser.rows.find(each => each.name === name);
  if (!found) throw new Error(`${name} is not listed`);
  return found;
};
const isWaiting = () => Loading.tip.value !== undefined;
const isStored = (btAddr: string) => currentNet()?.devices.some(unit => unit.btAddr === btAddr);

beforeEach(() => {
  jest.useFakeTimers();
  goBack.mockClear();
  home = joinFurnishedHome();
  open();
  said();
});
// Ends the screen while its home and the fake timers are still there, and gives the real timers
// back last.
afterEach(() => {
  screen.end();
  home.end();
  jest.useRealTimers();
});

describe('the list', () => {
  test('has the units of one kind by room, but not the loads of panels', () => {
    const loads = entry('AA:00:00:00:00:01', { name: 'Load', group: [0, 4], pid: 179 });
    // This lamp has no group but 0, and the list gets no further heading for it.
    const elsewhere = entry('AA:00:00:00:00:02', { name: 'Garage lamp', group: [0] });
    editNet(net => net.devices.push(loads, elsewhere));
    open();
    expect(Object.keys(user().listed())).toEqual(['Living room', 'Bedroom', 'Kitchen', 'Office']);
    expect(names('Office')).toEqual([
      ...['Desk lamp', 'Reading lamp(Up light)', 'Reading lamp(Down light)', 'Drawing lamp(Up light)'],
      ...['Drawing lamp(Down light)', 'Sky light', 'Spot left', 'Spot right', 'Bookcase light'],
    ]);
    open('curtain');
    expect(names('Office')).toEqual(['Blind']);
  });

  test('is chosen row by row, by rooms, or as a whole', () => {
    const chosen = () =>
      screen.chooser.shownLists[0].sections.map(({ rows }) => rows.filter(screen.chooser.isRowChosen).length);
    // One lamp of two units.
    user().press('Reading lamp(Up light)');
    // The counts stand for the rooms in the order of the list. One press ticks both units, because
    // the chooser's key is the address that they share.
    expect(chosen()).toEqual([0, 0, 0, 2]);
    user().press('Bedroom');
    expect([chosen(), user().isTicked('Bedroom')]).toEqual([[0, 7, 0, 2], true]);
    user().press('Sun lamp');
    // Taking one lamp out leaves the other six of the room ticked, but the room itself is no
    // longer ticked as a whole.
    expect([chosen(), user().isTicked('Bedroom')]).toEqual([[0, 6, 0, 2], false]);
    user().press('All devices');
    // The tick for all covers every row, 9 + 7 + 4 + 9 = 29 of them, and a second press clears
    // them all.
    expect([chosen(), user().isTicked('All devices')]).toEqual([[9, 7, 4, 9], true]);
    user().press('All devices');
    expect(chosen()).toEqual([0, 0, 0, 0]);
    expect([screen.chooser.isValid(), said()]).toEqual([false, 'Please choose']);
  });

  // The other phone changes the name but not the address, and the tick hangs on the address.
  test('keeps the choice when it is built anew', () => {
    user().press('Sun lamp');
    simulation.otherPhone.nameDevice(mesh.addressOf('Sun lamp'), 'Moon lamp');
    jest.advanceTimersByTime(5000);
    expect(user().isTicked('Moon lamp')).toBe(true);
  });

  test('shows which lamp it is by switching it', () => {
    const { onOff } = row('Sun lamp');
    screen.chooser.identify(row('Sun lamp'));
    expect(row('Sun lamp').onOff).toBe(!onOff);
  });
});

describe('deleting', () => {
  const [sun, reading] = ['Sun lamp', 'Reading lamp'];

  test('takes devices out of the network and out of the home', async () => {
    const addresses = [sun, reading].map(mesh.addressOf);
    // A shortcut to the lamp, which has to go together with it.
    editNet(net => net.quick.push({ controlId: addresses[0], index: 0, name: sun, type: 'light' }));
    user().press(sun);
    user().press(`${reading}(Up light)`);
    // Not awaited, so that the next line sees the screen halfway: back is held, and both records
    // are still stored.
    screen.delete();
    expect([screen.backPressed(), addresses.map(isStored)]).toEqual([true, [true, true]]);
    await jest.advanceTimersByTimeAsync(5000);
    expect(addresses.map(address => simulation.device(address).network)).toEqual([undefined, undefined]);
    expect([addresses.map(isStored), currentNet()?.quick]).toEqual([[false, false], []]);
    expect([said(), goBack.mock.calls.length]).toEqual(['Successful operation', 1]);
  });

  test('leaves those that did not answer where they are', async () => {
    const addresses = [sun, reading].map(mesh.addressOf);
    simulation.silence(addresses[0]);
    user().press(sun);
    user().press(`${reading}(Up light)`);
    screen.delete();
    // The other one has gone, and the network tells what is left of it.
    jest.advanceTimersByTime(4900);
    // A device that has answered is forgotten at once, while the screen goes on waiting for the
    // silent one.
    expect([isStored(addresses[1]), isWaiting()]).toEqual([false, true]);
    await jest.advanceTimersByTimeAsync(15_000);
    expect([addresses.map(isStored), isWaiting()]).toEqual([[true, false], false]);
    expect([said(), goBack.mock.calls.length]).toEqual(['Delete failed, please try again', 0]);
    // The failed lamp stays ticked for another try, and back is free again.
    expect([user().isTicked(sun), screen.backPressed()]).toEqual([true, false]);
  });

  // The order of the two events matters here: when the answer comes, the list no longer has the
  // device whose virtual address it carries.
  test('counts a device that answers by its virtual address after a list without it has come', async () => {
    const address = mesh.addressOf(sun);
    // Read before the deletion, to sign the answer with it later.
    const { vAddr } = simulation.device(address);
    recordCalls();
    user().press(sun);
    screen.delete();
    meshEvents.emit(
      'allDevices',
      constant.ALL_DEVICES.filter(({ btAddrStr }) => btAddrStr !== address),
    );
    meshEvents.emit('onDeviceDeleted', { srcType: 0, addr: vAddr, status: 0 });
    await jest.advanceTimersByTimeAsync(20_000);
    expect([isStored(address), said()]).toEqual([false, 'Successful operation']);
  });

  test('only forgets what is out of reach', async () => {
    const lost = entry('AA:00:00:00:00:01', { name: 'Lost lamp', group: [0, 4] });
    // Two records with one address, as a lamp of two units has them.
    editNet(net => net.devices.push(lost, { ...lost, index: 1 }));
    open();
    const calls = recordCalls();
    user().press('Lost lamp');
    await screen.delete();
    expect(isStored(lost.btAddr)).toBe(false);
    expect([said(), goBack.mock.calls.length]).toEqual(['Successful operation', 1]);
    // Nothing is sent to the lamp itself, and its address is cleared once although it has two
    // records.
    expect(calls).toEqual([['clearStoreDevice', lost.btAddr], ['allDevices']]);
  });

  test('forgets any device once the mesh is lost: all of them are out of reach then', async () => {
    // The screen is opened again after a second, so that it starts with the mesh already gone.
    ZiRuzUdi.exitNet();
    jest.advanceTimersByTime(1000);
    open();
    user().press(sun);
    const address = mesh.addressOf(sun);
    await screen.delete();
    expect([isStored(address), said()]).toEqual([false, 'Successful operation']);
  });

  // The cases at 49 and 50 stand on either side of a step: the fiftieth device raises the spread
  // from 4 to 8 and the time from 10 to 15 seconds.
  test.each([
    [1, 4, 10_000],
    [49, 4, 10_000],
    [50, 8, 15_000],
    [100, 16, 22_000],
    [150, 32, 40_000],
  ])('%i devices answer spread by %i and are remembered for %i ms', async (count, spread, ms) => {
    // Counting from 16 keeps the last part at two hexadecimal digits: the first address ends in
    // 10, and the last of 150 in A5.
    const addresses = Array.from(
      { length: count },
      (_, at) => `AA:00:00:00:00:${(at + 16).toString(16).toUpperCase()}`,
    );
    enterHome({ devices: addresses.map(address => entry(address, { group: [0, 1] })) });
    constant.ALL_DEVICES = addresses.map(address => device(address, 62));
    constant.DELETE_ALL_BTADDR = [];
    constant.ALL_DEVICES_UNITS = addresses.map(controlId => ({ ...constant.ALL_DEVICES_UNITS[0], controlId }));
    open();
    const calls = recordCalls();
    user().press('All devices');
    screen.delete();
    const deletes = calls.filter(([name]) => name === 'deleteDevice');
    // Every device gets its own call, and all calls carry the same spread.
    expect([deletes.length, new Set(deletes.map(call => call[2]))]).toEqual([count, new Set([spread])]);
    for (const address of addresses)
      meshEvents.emit('onDeviceDeleted', { srcType: 2, addr: addressBytes(address), status: 0 });
    // Stops one millisecond short, so that the two checks pin the moment of forgetting exactly.
    await jest.advanceTimersByTimeAsync(ms - 1);
    expect(constant.DELETE_ALL_BTADDR).toEqual(addresses);
    await jest.advanceTimersByTimeAsync(1);
    expect(constant.DELETE_ALL_BTADDR).toEqual([]);
  });
});

test('the demo home only forgets', async () => {
  constant.MESH_DEMO = 1;
  open();
  user().press('Kitchen');
  await screen.delete();
  expect([names('Kitchen'), said(), goBack.mock.calls.length]).toEqual([[], 'Successful operation', 1]);
  // The record has left the home, but the simulated lamp is still in its network.
  expect(simulation.device(mesh.addressOf('Dining lamp')).network).toBeDefined();
  // The constant is shared by the whole module, so it is set back after use.
  constant.MESH_DEMO = 0;
});
