/*
 * Plays the adding of lamps and wall switches to a classroom on a simulated mesh, where devices
 * can be silenced, unplugged or lose messages. A typical test asks for a lamp or a switch, takes a
 * device from the search, and for a lamp then settles its place. The checks compare what the page
 * offers with what the simulated device has stored.
 */
import { constant } from '../../../core/constant';
import { meshEvents } from '../../../platform/mesh';
import { faults } from '../../../platform/mesh/simulated/faults';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { NETWORKS } from '../../../platform/mesh/simulated/startingWorld';
import { world } from '../../../platform/mesh/simulated/world';
import { said } from '../../../screens/testing';
import { levels, open, openClassroom, sceneCalled, stack, wait } from '../testing';
import type { ClassroomAdding } from './ClassroomAdding';
import { MainEducatePage } from './MainEducatePage';

/**
 * Looks at the world as it is now: a device that has joined a network is no longer found, so the
 * address must be fetched before the adding and kept.
 */
const newcomer = (product: string) =>
  [...world.nodes.values()].filter(node => !node.network && node.product === product)[0].address;

const found = (adding: ClassroomAdding) =>
  adding.dialogOf('search')?.found.map(({ btAddr }) => world.nodes.get(btAddr)?.product);

/**
 * The search needs time to list the device before it can be chosen, and the adding runs on after
 * the confirmation.
 */
async function take(adding: ClassroomAdding, btAddr: string) {
  await wait(4000);
  adding.search.choose(btAddr);
  adding.search.confirm();
  await wait(10_000);
}

test('a lamp that is touched takes the place of a deleted one, also in the scenes', async () => {
  const page = await openClassroom();
  const { adding } = page;
  page.deleteLamp([...page.state.lamps.values()][6]);
  await wait();
  expect([said(), page.state.lamps.has(6)]).toEqual(['Successful deleted', false]);

  const btAddr = newcomer('kelvinLamp');
  adding.addLamp(6);
  await take(adding, btAddr);
  expect(adding.placing.value).toMatchObject({ btAddr, free: [6], place: 6 });
  adding.confirmPlace();
  await wait();
  expect([adding.placing.value, page.state.lamps.get(6)?.controlId]).toEqual([undefined, btAddr]);
  expect(simulation.device(btAddr).units[0].groups).toEqual([6]);

  page.startScene(sceneCalled('Projection'));
  await wait();
  // Level 30 at place 6 shows that the scene reaches the new lamp, which has joined group 6.
  expect([levels()[6], world.networks.get('1203')?.theme]).toEqual([30, 9]);
});

test('a lamp goes to the place that is ticked, and asks again until it has confirmed that', async () => {
  const page = await openClassroom(NETWORKS.artRoom);
  const { adding } = page;
  const btAddr = newcomer('dimmer');
  adding.addLamp(2);
  await take(adding, btAddr);
  expect(adding.placing.value?.free).toEqual([2, 6, 8, 9, 10, 11]);
  // The lamp must be silent before the place is confirmed: the dialog then stays with place 9
  // chosen, and can be tried again.
  simulation.silence(btAddr);
  adding.choosePlace(9);
  adding.confirmPlace();
  await wait(10_000);
  expect([said(), adding.placing.value?.place]).toEqual(['Operation failed', 9]);

  adding.postponePlacing();
  const [lamp] = page.state.lamps.values();
  // A lamp that merely switches doesn't bring the question back; it returns after one has been
  // unplugged for a minute.
  page.switchLamp(lamp);
  await wait();
  expect(adding.placing.value).toBeUndefined();
  simulation.unplug(String(lamp.controlId));
  await wait(60_000);
  expect(adding.placing.value?.btAddr).toBe(btAddr);

  adding.choosePlace(9);
  simulation.silence(btAddr, false);
  adding.confirmPlace();
  await wait();
  // Place 9 is written on the lamp twice, as group 9 and as the name Classroom7, and both must
  // have arrived.
  expect(simulation.device(btAddr)).toMatchObject({ stored: { name: 'Classroom7' }, units: [{ groups: [9] }] });
});

test('an empty place first offers a lamp that has none, also after a restart, and then the search', async () => {
  const page = await openClassroom(NETWORKS.artRoom);
  page.adding.addWallSwitch();
  await take(page.adding, newcomer('backlitPanel'));
  const lamps = [newcomer('dimmer'), newcomer('kelvinLamp')];
  for (const btAddr of lamps) {
    page.adding.addLamp(2);
    // From the second lamp on, asking for a place offers the one still without any; postponing
    // that leads on to the search.
    if (page.adding.placing.value) page.adding.postponePlacing();
    await take(page.adding, btAddr);
    page.adding.postponePlacing();
  }
  page.end();

  const { adding } = open(MainEducatePage, undefined);
  await wait(10_000);
  expect(adding.placing.value).toBeUndefined();
  // Each round offers another lamp, since the postponed one isn't offered again at once;
  // postponing opens the search in its stead.
  const offered = [1, 2].map(() => {
    adding.addLamp(9);
    const { btAddr, place } = adding.placing.value ?? {};
    adding.postponePlacing();
    expect([place, adding.placing.value, adding.state.dialog?.kind]).toEqual([9, undefined, 'search']);
    adding.close();
    return btAddr;
  });
  expect(offered.sort()).toEqual(lamps.sort());
  await wait(10_000);
  adding.addLamp(9);
  adding.confirmPlace();
  await wait();
  expect(
    simulation.device(String(lamps.find(btAddr => simulation.device(btAddr).stored.name === 'Classroom7'))).units,
  ).toMatchObject([{ groups: [9] }]);
});

test('a new lamp records its energy at once, and one that a place offers once it is meant', async () => {
  const { adding } = await openClassroom(NETWORKS.artRoom);
  const btAddr = newcomer('dimmer');
  // This is the device's live record: deleting energy from it below makes the lamp one that
  // doesn't record yet.
  const { settings } = simulation.device(btAddr);
  adding.addLamp(2);
  await take(adding, btAddr);
  adding.postponePlacing();
  expect(settings.energy).toBeDefined();

  delete settings.energy;
  adding.addLamp(9);
  await wait();
  expect([adding.placing.value?.btAddr, settings.energy]).toEqual([btAddr, undefined]);
  adding.confirmPlace();
  await wait();
  expect(settings.energy).toBeDefined();
});

test('a lamp that fell silent halfway is offered again', async () => {
  const { adding } = await openClassroom(NETWORKS.artRoom);
  const btAddr = newcomer('dimmer');
  adding.addLamp(9);
  await take(adding, btAddr);
  // A copy, because the simulated device changes in place and would otherwise be compared with
  // itself.
  const { stored, units } = structuredClone(simulation.device(btAddr));
  const isHalfDone = () => {
    const lamp = simulation.device(btAddr);
    return lamp.stored.name !== stored.name || String(lamp.units[0].groups) !== String(units[0].groups);
  };
  // Messages get lost as soon as the name or the group has changed, so the lamp is left with its
  // placing unfinished.
  faults.isMessageLost = isHalfDone;
  adding.confirmPlace();
  await wait(20_000);
  expect([said(), isHalfDone()]).toEqual(['Operation failed', true]);
  faults.isMessageLost = () => false;
  adding.postponePlacing();
  await wait(10_000);
  adding.addLamp(9);
  expect(adding.placing.value).toMatchObject({ btAddr, place: 9 });
});

test('a place is not offered any longer once its lamp has reported', async () => {
  const page = await openClassroom(NETWORKS.artRoom);
  const { adding } = page;
  const late = String(page.state.lamps.get(0)?.controlId);
  simulation.unplug(late);
  adding.addLamp(2);
  await take(adding, newcomer('dimmer'));
  adding.choosePlace(0);
  expect(adding.placing.value).toMatchObject({ free: [0, 2, 6, 8, 9, 10, 11], place: 0 });

  simulation.unplug(late, false);
  await wait(10_000);
  // The lamp's report takes 0 off the list and clears the choice, so two lamps can't end in one
  // place.
  expect(adding.placing.value).toMatchObject({ free: [2, 6, 8, 9, 10, 11], place: undefined });
});

test('the device that answers the touch is added, also under another address', async () => {
  const { adding } = await openClassroom(NETWORKS.artRoom);
  const [held, answering] = [newcomer('kelvinLamp'), newcomer('dimmer')];
  adding.addLamp(2);
  await wait(4000);
  adding.search.choose(held);
  // Silenced only after it was listed and chosen, so that the touch is answered by the other
  // device alone.
  simulation.silence(held);
  adding.search.confirm();
  meshEvents.emit('onTouchStatus', { status: 1, btAddr: answering });
  await wait(10_000);
  expect(adding.placing.value?.btAddr).toBe(answering);
});

test('a new wall switch gets the scenes', async () => {
  const page = await openClassroom(NETWORKS.artRoom);
  const btAddr = newcomer('backlitPanel');
  page.adding.addWallSwitch();
  await take(page.adding, btAddr);
  expect([said(), page.state.switchBtAddr, page.adding.isBusy]).toEqual(['Successful operation', btAddr, false]);
  simulation.press(btAddr, 2);
  await wait();
  // Place 2 has no lamp in the art room, hence the undefined between the levels.
  expect(levels().slice(0, 4)).toEqual([100, 0, undefined, 30]);
});

test('only the kind that was asked for is listed, and leaving the search returns into the network', async () => {
  const { adding } = await openClassroom();
  adding.addLamp(0);
  await wait(4000);
  expect([found(adding), constant.JOIN_MESH]).toEqual([['dimmer', 'colourLamp', 'kelvinLamp'], 0]);
  adding.close();
  await wait();
  expect(constant.JOIN_MESH).toBe(1);
});

test('a touched or labelled lamp is not taken for the wall switch', async () => {
  const { adding } = await openClassroom(NETWORKS.artRoom);
  const btAddr = newcomer('kelvinLamp');
  adding.addWallSwitch();
  await take(adding, btAddr);
  expect([adding.state.dialog?.kind, constant.JOIN_MESH]).toEqual(['otherPage', 1]);

  adding.addWallSwitch();
  adding.searchByLabel();
  // The test acts for the label page: it hands the callback the address and the appearance of a
  // lamp.
  const [[, { callback }]] = stack.navigate.mock.calls;
  callback({ btAddr, apperance: constant.APPEARANCE_GENERIC_LIGHT_SOURCE, type: 1 });
  await wait(10_000);
  // The same lamp came by touch and by label, so its missing network covers both ways.
  expect([adding.state.dialog?.kind, simulation.device(btAddr).network]).toEqual(['otherPage', undefined]);
});

test('after an add that failed the phone returns by itself', async () => {
  const { adding } = await openClassroom();
  adding.addLamp(0);
  await wait();
  // Status 1 is a failure here; nobody closes the search, and still JOIN_MESH must go back to 1.
  meshEvents.emit('onDeviceAddStatus', { status: 1, addr: newcomer('dimmer') });
  await wait();
  expect(constant.JOIN_MESH).toBe(1);
});
