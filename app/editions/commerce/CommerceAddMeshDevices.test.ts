/*
 * Runs the screen that brings devices into a room against the simulated network, from the list on
 * offer to the groups that the units end up with. It covers the full success, a unit that never
 * confirms and a group with a lamp that has no power. The screen may go back only when nothing is
 * left to report.
 */
import { MeshUtil } from '../../mesh/MeshUtil';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { choosing, namesOf } from '../../screens/common/targets/testing';
import { said } from '../../screens/testing';
import { CommerceAddMeshDevices } from './CommerceAddMeshDevices';
import { mount, navigation, openHome, unitOf, wait } from './testing';

function open(roomId: number) {
  const screen = mount(CommerceAddMeshDevices, { roomId });
  return { screen, ...choosing(screen.chooser) };
}

test('it lists what is outside the room by where it is, a group without a room too', async () => {
  await openHome();
  // Both lamps keep group 160 but lose their room, so their group has to be listed as one that has
  // none.
  for (const name of ['Sofa left', 'Sofa right'])
    MeshUtil.addDeviceGroups(simulation.device(name).address, 0, [0, 160]);
  await wait();
  const listed = open(3).listed();
  expect(Object.keys(listed)).toEqual(['No config', 'All devices', 'Living room', 'Bedroom', 'Office']);
  expect([listed['No config'], listed['All devices']]).toEqual([['Sofa lights'], ['Awning']]);
  expect(listed['Living room']).toEqual(expect.arrayContaining(['Floor lamp', 'Bay window', 'Door sensor', 'Remote']));
});

test('units of every kind come into the room, and a group with its members', async () => {
  const { names, show } = await openHome();
  const { screen, press } = open(3);
  const chosen = ['Floor lamp', 'Bay window', 'Door sensor', 'Living room panel'];
  press(...chosen);
  screen.confirm();
  await wait(20_000);
  // Bay left was chosen only through its group: it gets room 3 and keeps group 162.
  expect([unitOf('Floor lamp').groups, unitOf('Bay left').groups]).toEqual([
    [0, 3],
    [0, 3, 162],
  ]);
  expect([said(), navigation.goBack.mock.calls.length]).toEqual(['Successful operation', 1]);
  show('Kitchen');
  expect(names()).toEqual(expect.arrayContaining(chosen));
  show('Living room');
  // Coming into the kitchen also takes the units out of the room they were in.
  expect(names().filter(name => chosen.includes(name))).toEqual([]);
});

test('what never confirms is told, and stays ticked', async () => {
  await openHome();
  const { screen, press } = open(3);
  simulation.silence('Shelf lamp');
  press('Floor lamp', 'Shelf lamp');
  screen.confirm();
  await wait(30_000);
  // Only the lamp that failed stays ticked, so another Confirm doesn't repeat the floor lamp.
  expect([namesOf(screen.state.failed), namesOf(screen.chooser.chosen)]).toEqual([['Shelf lamp'], ['Shelf lamp']]);
  expect([said(), navigation.goBack.mock.calls]).toEqual([undefined, []]);
});

test('a group comes without its lamp that has no power: that is named, and the next Confirm closes', async () => {
  await openHome();
  simulation.unplug('Sofa left');
  await wait();
  const { screen, press } = open(3);
  press('Sofa lights');
  screen.confirm();
  await wait(20_000);
  // The member that has power moves on its own and stays in group 160.
  expect([namesOf(screen.state.failed), unitOf('Sofa right').groups]).toEqual([['Sofa left'], [0, 3, 160]]);
  expect([said(), navigation.goBack.mock.calls.length]).toEqual([undefined, 0]);
  screen.closeFailed();
  screen.confirm();
  await wait(20_000);
  // The count was 0 after the first Confirm, so this one call belongs to the second.
  expect(navigation.goBack).toHaveBeenCalledTimes(1);
});
