/*
 * Runs the naming dialog from a newly added device to the saved result, against simulated devices.
 * Each test opens a page, adds a device, changes the entry and saves, then looks at two places
 * that can differ: what the device has stored and what the home lists. Saving needs time to pass
 * for its commands and answers, so it is started first and awaited only after `wait`. Refused
 * entries, a silent device and what carries over to the next device are covered as well.
 */
import { constant } from '../../../core/constant';
import { currentNet, editNet } from '../../../core/home/homes';
import { addRoom } from '../../../core/home/rooms';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { switchRoom } from '../../../mesh/units/units';
import type { ProductName } from '../../../platform/mesh/simulated/products';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import type { Adding } from '../Adding';
import { add, openPage, said, wait } from '../testing';

/**
 * The home has an entry for each unit, so a lamp with two lights gives two here; without a current
 * home the list is empty.
 */
const entries = (address: string) => currentNet()?.devices.filter(({ btAddr }) => btAddr === address) ?? [];

/**
 * The five seconds after the add let the new device turn up among the units, which is what opens
 * its naming dialog.
 */
async function addNew(adding: Adding, product: ProductName) {
  const address = simulation.place(product);
  await add(adding, address);
  await wait(5000);
  return address;
}

/**
 * The promise is awaited last: the time that `wait` lets pass is what brings the answers the save
 * depends on.
 */
async function save(adding: Adding, isNextWanted = false) {
  const saved = adding.naming.save(isNextWanted);
  await wait(5000);
  await saved;
}

test.each([
  ['dimmer', 'light', [[0, 3]], [[0, 3]]],
  [
    'sensorDeskLamp',
    'light',
    [
      [0, 3],
      [0, 3],
    ],
    [
      [0, 3],
      [0, 3],
    ],
  ],
  [
    'backlitPanel',
    'light',
    [
      [0, 3],
      [0, 3],
    ],
    [
      [0, 3],
      [0, 3],
      [0, 3],
    ],
  ],
  ['curtain', 'curtain', [[32, 35]], [[32, 35]]],
  ['motionSensor', 'sensor', [[64, 67]], [[64, 67]]],
  ['batterySensor', 'sensor', [[]], [[64, 67]]],
] as const)('a %s is put into its room, on the device and in the home', async (product, kind, onDevice, inHome) => {
  // The two lists differ on purpose: the panel has two units of its own but three entries in the
  // home, and the battery sensor holds no group itself, so that only the home knows its room. The
  // second number of the first entry is the room chosen, such as 35 for the curtain.
  const adding = await openPage(kind);
  const address = await addNew(adding, product);
  adding.change('naming', { name: 'New one', roomId: inHome[0][1] });
  await save(adding);
  expect(simulation.device(address).units.map(({ groups }) => groups)).toEqual(onDevice);
  // Copied first, because `sort` works in place and would reorder the groups that the home holds.
  expect(entries(address).map(({ group }) => [...group].sort())).toEqual(inHome);
  expect(new Set(entries(address).map(({ name }) => name))).toEqual(new Set(['New one']));
});

test('where curtains have no rooms of their own, one is put among the lamps and listed there', async () => {
  const adding = await openPage('light');
  constant.THEME_UID = constant.SELF_THEME_UID;
  const address = await addNew(adding, 'curtain');
  Object.assign(constant, { THEME_UID: constant.DEFAULT_THEME_UID, LIGHT_GROUP_NUM: 64 });
  adding.change('naming', { name: 'Blind', roomId: 3 });
  await save(adding);
  const listed = switchRoom(constant.ALL_DEVICES_UNITS, 3)?.map(({ name }) => name);
  // Put back before the expectation, so that a failure there doesn't leave 64 for the tests that
  // follow.
  constant.LIGHT_GROUP_NUM = 32;
  expect([simulation.device(address).units[0].groups, listed]).toEqual([[0, 3], expect.arrayContaining(['Blind'])]);
});

test('a lamp is in the list of its room as soon as it is settled', async () => {
  let groups: readonly number[] | undefined;
  // Keeps what the unit list held at the latest refresh. Looking only after the save would also
  // pass if the room were entered too late for the page to show it.
  const refresh = () => {
    groups = MeshUtil.findUnit(address, 0)?.group;
  };
  const adding = await openPage('light', { refresh });
  const address = await addNew(adding, 'dimmer');
  adding.change('naming', { name: 'Lamp', roomId: 3 });
  await save(adding);
  expect(groups).toEqual([0, 3]);
});

test('a desk lamp has names for its two lights', async () => {
  const adding = await openPage();
  const address = await addNew(adding, 'sensorDeskLamp');
  adding.change('naming', { name: 'Desk' });
  await save(adding);
  expect(simulation.device(address).stored).toMatchObject({
    name: 'Desk',
    unitNames: { 0: 'Desk(Up light)', 1: 'Desk(Down light)' },
  });
});

test('a new lamp can be switched on and off to see which one it is', async () => {
  const adding = await openPage();
  const address = await addNew(adding, 'dimmer');
  const states = [];
  // The second press must go the other way, which works only if the state reported after the first
  // one has reached the unit list.
  for (let press = 0; press < 2; press += 1) {
    adding.naming.light();
    await wait(100);
    states.push(simulation.device(address).units[0].light.on);
  }
  expect(states).toEqual([true, false]);
});

test('names that cannot be stored are refused, and nothing has changed', async () => {
  const adding = await openPage();
  const address = await addNew(adding, 'dimmer');
  const bad: [Parameters<typeof adding.change<'naming'>>[1], string][] = [
    [{ name: '' }, 'Please enter a name'],
    [{ name: 'x'.repeat(30) }, 'The name is too long, please re-enter'],
    [{ name: 'Lamp', newRoom: 'a/b' }, 'Cannot contain special characters'],
  ];
  for (const [change, message] of bad) {
    adding.change('naming', change);
    await adding.naming.save(false);
    // A device that has no name yet is listed under its address, so finding the address there
    // shows that nothing was written.
    expect([adding.dialogOf('naming')?.fault?.text, entries(address)[0].name]).toEqual([message, address]);
  }
});

describe('a new room', () => {
  const names = () => currentNet()?.rooms.map(({ roomId, name }) => [roomId, name]);

  test('takes the first free place, comes on show, and the devices remember it', async () => {
    const showRoom = jest.fn();
    const adding = await openPage('light', { showRoom });
    const address = await addNew(adding, 'dimmer');
    adding.change('naming', { name: 'Lamp', newRoom: 'Cellar' });
    await save(adding);
    expect(simulation.device(address).units[0].groups).toEqual([0, 5]);
    expect(showRoom).toHaveBeenCalledWith(5);
    // Joins the home anew before the names are read. The room is then expected in three ranges: 5
    // itself, 5 + 32 = 37 and 5 + 64 = 69.
    MeshUtil.joinMesh('11121314', '1234', 'Home');
    await wait(10_000);
    expect(names()).toEqual(
      expect.arrayContaining([
        [5, 'Cellar'],
        [37, 'Cellar'],
        [69, 'Cellar'],
      ]),
    );
  });

  test('is refused when there are as many as there can be', async () => {
    const adding = await openPage();
    await addNew(adding, 'dimmer');
    editNet(net => {
      // The loop has no body: it adds rooms until `addRoom` returns something falsy.
      while (addRoom(net, 'Room'));
    });
    adding.change('naming', { name: 'Lamp', newRoom: 'Cellar' });
    await adding.naming.save(false);
    expect([said(), adding.state.dialog?.kind]).toEqual(['Beyond', 'naming']);
  });
});

test('the next device is looked for once this one is settled, and offered the next name in the same room', async () => {
  const adding = await openPage();
  await addNew(adding, 'dimmer');
  adding.change('naming', { name: 'Hall 09', roomId: 3 });
  const saved = adding.naming.save(true);
  // Checked with no wait in between, while the device is still being settled and the search must
  // not have begun.
  expect(constant.JOIN_MESH).toBe(1);
  await wait(200);
  await saved;
  expect(adding.state.dialog?.kind).toBe('search');
  adding.close();
  await addNew(adding, 'dimmer');
  expect(adding.dialogOf('naming')).toMatchObject({ name: 'Hall 10', roomId: 3 });
});

test('a device that stays silent is in the home without its name, and the user is told', async () => {
  const adding = await openPage();
  const address = await addNew(adding, 'dimmer');
  // Silenced only after the add, so that it is the settling that fails.
  simulation.silence(address);
  adding.change('naming', { name: 'Lamp' });
  const saved = adding.naming.save(false);
  await wait(9000);
  await saved;
  expect(said()).toContain('not responding');
  expect([adding.state.dialog, entries(address)[0].name]).toEqual([undefined, address]);
});

test('the scenes of a sky light get their names, but those of the user keep theirs', async () => {
  const adding = await openPage();
  await addNew(adding, 'skyLight');
  StorageUtil.updateSceneName(246, 'My summer');
  await wait();
  adding.change('naming', { name: 'Sky' });
  await save(adding);
  // The names go out 500 ms apart. With nine scenes left to name, the last one follows after 8 ×
  // 500 = 4000 ms, so a further wait is needed.
  await wait(5000);
  const scenes = currentNet()?.scene.filter(({ sceneId }) => sceneId >= 245 && sceneId <= 254) ?? [];
  expect(scenes.map(({ name }) => name)).toEqual(expect.arrayContaining(['Spring', 'My summer', 'Focus']));
  expect(scenes).toHaveLength(10);
});
