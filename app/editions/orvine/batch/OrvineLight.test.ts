/*
 * Tests the screen that applies one action to many lamps: pairing, copying a plan or a recording,
 * clearing and exporting. Each test opens it through `batch`, ticks targets in the chooser and
 * confirms, then compares the simulated lamps, the spoken message and whether the screen went
 * back. Lamps are silenced or unplugged at chosen moments to show which failures keep the screen
 * open. The pairing tests also write and read the slots of the source lamp directly.
 */
import { editNet } from '../../../core/home/homes';
import type { OrvineBatch } from '../../../core/screen/routeTypes';
import { OrvineUtil } from '../../../devices/lamps/OrvineUtil';
import { UmbrixSwitchBtnConfig } from '../../../mesh/buttons/UmbrixSwitchBtnConfig';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { entry } from '../../../mesh/testing';
import { exportedFiles } from '../../../platform/files/exportedFiles';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { navigation, settle } from '../../../screens/common/settings/testing';
import { choosing } from '../../../screens/common/targets/testing';
import { said } from '../../../screens/testing';
import { configOf } from '../plan/dayPlan';
import { HIGH_BAYS, inWarehouse, lamp } from '../testing';
import { OrvineLight } from './OrvineLight';

// Export writes no real file; the mock keeps the arguments, from which a test reads the file
// names.
jest.mock('../../../platform/files/exportedFiles', () => ({
  exportedFiles: { write: jest.fn(), offer: jest.fn(async () => {}) },
}));

const open = inWarehouse();
/**
 * Passed in two shapes: as `syncInfo` when it is copied, and spread into the parameters to clear
 * or export.
 */
const recording = { onOff: true, time: 10, motionOnOff: false, power: 18 };

beforeEach(() => void jest.spyOn(console, 'log').mockImplementation());

async function batch(params: OrvineBatch) {
  const screen = await open(OrvineLight, params);
  // The run isn't awaited, only the given time is, so a short `ms` lets a test look at it while it
  // is still under way.
  async function confirm(ms?: number) {
    screen.confirm();
    await settle(ms);
  }
  return { ...choosing(screen.chooser), confirm };
}

test('the source is offered only to be exported or cleared, and groups stand for their lamps', async () => {
  const aisles = async (params: OrvineBatch) => (await batch(params)).listed().Aisles;
  // The exact list shows two things: the source Aisle 1 is left out, and the group stands there
  // without its single lamps.
  expect(await aisles({ ...lamp('Aisle 1'), type: 'bind' })).toEqual(['Aisle 2', 'Aisle 3', 'High bays']);
  expect(await aisles({ ...HIGH_BAYS, type: 'syncEnergy', syncInfo: recording })).not.toContain('High bays');
  expect(await aisles({ ...lamp('Aisle 1'), type: 'export', ...recording })).toContain('Aisle 1');
  expect(await aisles({ ...HIGH_BAYS, type: 'clear', ...recording })).toContain('High bays');
});

test('a plan goes to a room and to single lamps, of which a silent one is named and can be tried again', async () => {
  const syncInfo = configOf({ motionFlag: true, photoFlag: false, t1StartTime: 30, maxBrightness: 80 }, true);
  const list = await batch({ ...lamp('Aisle 1'), type: 'sync', syncInfo });
  list.press('Loading bay', 'Aisle 3');
  // Silenced after it was ticked, so the lamp is a chosen target that doesn't answer.
  simulation.silence('Aisle 3');
  await list.confirm(10_000);
  // The screen hasn't gone back, so the choice is still there for the second Confirm, which needs
  // no new press.
  expect([said(), navigation.goBack.mock.calls]).toEqual([expect.stringContaining('Aisle 3'), []]);
  simulation.silence('Aisle 3', false);
  await list.confirm();
  // Loading bay was ticked as a room, and is checked by its lamps Dock 1 and Dock 2.
  const settings = ['Dock 1', 'Dock 2', 'Aisle 3'].map(name => simulation.device(name).units[0].settings);
  // A brightness of 80 is stored as 80 * 655 = 52400. `motionFlag: true` turns sensor 1 on and
  // `photoFlag: false` turns sensor 2 off.
  expect(settings).toMatchObject(
    Array(3).fill({
      levelRange: { min: 0, max: 80 * 655 },
      sensors: { 1: { onoff: 1 }, 2: { onoff: 0 } },
      motionStep: { step1Time: syncInfo.step1Time, step1Level: syncInfo.step1Level },
    }),
  );
  expect(navigation.goBack).toHaveBeenCalledTimes(1);
});

test('a lamp without power is named, and doesn’t keep the copy to its room open', async () => {
  const copy = await batch({ ...lamp('Aisle 1'), type: 'syncEnergy', syncInfo: recording });
  copy.press('Loading bay');
  // Unlike a silenced lamp, an unplugged one is named as offline and the screen still goes back.
  simulation.unplug('Dock 1');
  await settle();
  await copy.confirm();
  expect([said(), navigation.goBack.mock.calls.length]).toEqual(['Dock 1: Device is offline', 1]);
});

test('recording is copied, cleared and exported; a silent lamp is named in the end', async () => {
  const source = lamp('Aisle 1');
  const copy = await batch({ ...source, type: 'syncEnergy', syncInfo: recording });
  copy.press('All devices');
  await copy.confirm();
  const clear = await batch({ ...source, type: 'clear', ...recording });
  // These lamps had the recording copied to them just before; once cleared, they must be missing
  // from the exported names below.
  clear.press('Loading bay', 'Aisle 3');
  await clear.confirm();

  simulation.silence('Aisle 2');
  const all = await batch({ ...source, type: 'export', ...recording });
  all.press('All devices');
  await all.confirm(1000);
  // After one second the export still waits for the silent lamp; the next six let it give up and
  // finish.
  expect(navigation.goBack).not.toHaveBeenCalled();
  await settle(6000);
  // The part before the first underscore tells the lamp; for a member of a group it is the group
  // and the lamp, joined by "#".
  const names = jest.mocked(exportedFiles.write).mock.calls.map(([, name]) => name.split('_')[0]);
  expect(names).toEqual(['Aisle 1', 'High bays#High bay 1', 'High bays#High bay 2']);
  expect(said()).toBe('Operation failed: Aisle 2');
  expect(navigation.goBack).toHaveBeenCalledTimes(1);
});

test('a room whose lamps all stand under a group of another room can not be ticked', async () => {
  // With its three lamps in the group, Aisles has none left to list by itself.
  for (const name of ['Aisle 1', 'Aisle 2', 'Aisle 3', 'Dock 1']) {
    MeshUtil.addDeviceGroup(HIGH_BAYS.controlId, mesh.addressOf(name), 0);
  }
  await settle();
  const list = await batch({ ...lamp('Aisle 1'), type: 'export', ...recording });
  expect(list.listed().Aisles).toEqual([]);
  list.press('Aisles');
  expect([said(), list.isTicked('Aisles')]).toEqual(['No data', false]);
});

describe('pairing', () => {
  const pairing = () => batch({ ...lamp('Aisle 1'), type: 'bind' });
  // A unit is known by its address, a string, and a group by its number.
  const unit = (controlId: string) => ({ controlId, index: 0, isGroup: false });
  const group = (controlId: number) => ({ controlId, index: 0, isGroup: true });
  // Writes a slot of Aisle 1 without the screen, so that a test can begin with pairs already
  // stored.
  const store = (slot: number, ...targets: ReturnType<typeof unit | typeof group>[]) =>
    OrvineUtil.bindOtherDevice(mesh.addressOf('Aisle 1'), targets, slot);
  // Gives six lists in the order of the slots; one that is missing or can't be read counts as
  // empty.
  const stored = () =>
    [0, 1, 2, 3, 4, 5].map(
      slot =>
        UmbrixSwitchBtnConfig.read(simulation.device('Aisle 1').settings[`place${slot}`] ?? [])?.controlData ?? [],
    );

  test('paired lamps follow the source, and one that is unticked no longer, in whichever slot it was', async () => {
    // A slot in the middle, so that reading only the first one would fail the test.
    store(3, unit(mesh.addressOf('Dock 1')));
    const list = await pairing();
    expect(list.isTicked('Dock 1')).toBe(true);
    list.press('Dock 1', 'Aisle 2', 'High bays');
    await list.confirm();
    simulation.trigger('Aisle 1');
    await settle();
    const isLit = (name: string) => simulation.device(name).units[0].light.on;
    // High bay 2 was not ticked itself; it follows because its group was.
    expect(['Aisle 2', 'High bay 2', 'Dock 1'].map(isLit)).toEqual([true, true, false]);
    // Opened anew, so the ticks come from what the lamp has stored, not from the earlier choice.
    expect(['Aisle 2', 'High bays', 'Dock 1'].map((await pairing()).isTicked)).toEqual([true, true, false]);
  });

  test('Confirm waits for what the lamp has stored, and writes nothing without it', async () => {
    store(5, group(2));
    await settle();
    // Silenced before the screen opens, so the stored pairs can't be read; writing regardless
    // could lose the group in slot 5.
    simulation.silence('Aisle 1');
    const list = await pairing();
    list.press('Aisle 2');
    await list.confirm(10_000);
    expect(said()).toBe('Operation failed');
    expect(navigation.goBack).not.toHaveBeenCalled();

    simulation.silence('Aisle 1', false);
    await list.confirm();
    // The group that was stored before is still there beside the new lamp.
    expect(stored().flat()).toEqual([unit(mesh.addressOf('Aisle 2')), group(2)]);
  });

  test('a target that isn’t listed is kept while the home has it', async () => {
    editNet(({ groups }) => groups.push({ ...groups[0], groupId: 170, name: 'Plain lamps' }));
    // Of the three, only group 170 is in the home; confirming without a press must drop the other
    // two.
    store(0, group(170), group(171), unit('AA:00:00:00:00:01'));
    await (await pairing()).confirm();
    expect(stored().flat()).toEqual([group(170)]);
  });

  test('96 targets fill the six slots, and one more is refused', async () => {
    // Builds distinct addresses from the two hex digits of the place: 37 gives 2 and 5, so the
    // address ends in 02:05. Place 95 ends in 05:0f, which the next line turns to upper case.
    const others = Array.from({ length: 96 }, (_, place) => `AA:00:00:00:0${place >> 4}:0${(place & 15).toString(16)}`);
    const addresses = others.map(address => address.toUpperCase());
    editNet(({ devices }) => devices.push(...addresses.map(address => entry(address))));
    // Each slot takes 16 targets, slot 2 those from 32 to 47, so 6 * 16 = 96 leave no room.
    for (let slot = 0; slot < 6; slot++) store(slot, ...addresses.slice(16 * slot, 16 * slot + 16).map(unit));
    const list = await pairing();
    list.press('Aisle 2');
    await list.confirm();
    expect(said()).toBe('No more than 96 lamps');
    // The second press takes the tick away again, which brings the count back to 96.
    list.press('Aisle 2');
    await list.confirm();
    // Once for both confirms: the refused one left the screen open.
    expect(navigation.goBack).toHaveBeenCalledTimes(1);
    expect(stored().map(({ length }) => length)).toEqual([16, 16, 16, 16, 16, 16]);
  });
});
