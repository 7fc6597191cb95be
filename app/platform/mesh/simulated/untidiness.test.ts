/*
 * Checks the untidy habits, both on single payloads through faults.telling and in a whole run with
 * a joined home network. joinWith makes a fresh world, switches the habits on and joins, and the
 * tests then compare the events heard with the state of the simulated device.
 */
import { ZiRuzUdi } from '..';
import type { AddressText, MeshEvents } from '../contract';
import { addressBytes } from './bytes';
import { faults } from './faults';
import { simulation } from './simulation';
import { mesh } from './testing';
import { type Habit, takeOn } from './untidiness';

const LAMP = 'Bedroom lamp';
let address: AddressText;
const lamp = () => addressBytes(address);
const bean = (what: object) => expect.objectContaining({ btAddrStr: address, ...what });

async function joinWith(...habits: Habit[]) {
  mesh.start();
  address = mesh.addressOf(LAMP);
  // This has to follow mesh.start, which takes on its own habits and would replace these, and
  // precede the join, whose events are to be told with them.
  takeOn(habits);
  return mesh.joinHome();
}

const lists = async (events = mesh.answers()) =>
  (await events).flatMap(([name, payload]) => (name === 'allDevices' ? [payload] : []));

const sceneNames = (name: string) => ({ sceneNames: { 3: name } });
const registered = (cid: number, pid: number) => ({ lowPowerDevices: { 'AA:BB:CC:DD:EE:FF': { cid, pid } } });

// Each of the seven characters takes 3 bytes in UTF-8, 21 in all. A cut at 20 leaves six whole and
// two bytes of the last, which become one U+FFFD. As a signed number 32771 is 32771 - 65536 =
// -32765, while 58 stays.
it.each<[Habit, keyof MeshEvents, payload: unknown, told: unknown]>([
  ['cutsNames', 'allStoreSceneNames', sceneNames('客厅的电影之夜'), sceneNames('客厅的电影之\ufffd')],
  ['signsNumbers', 'allStoreDeviceNames', registered(32771, 58), registered(-32765, 58)],
])('%s in what the phone tells', (habit, name, payload, told) => {
  takeOn([habit]);
  expect(faults.telling(name, payload)).toEqual([told]);
});

it('lists a device that has left, with what it was', async () => {
  await joinWith('listsLeavers');
  ZiRuzUdi.deleteDevice(lamp(), 0, 2);
  const events = await mesh.answers();
  const [list] = await lists(Promise.resolve(events));
  expect(list).toContainEqual(bean({ deleted: true, unitInfoList: [expect.objectContaining({ groupList: [0, 2] })] }));
  // The count has to include the leaver too, or it would contradict the list.
  expect(events).toContainEqual(['deviceNum', list.length]);
});

it('finds out bit by bit who is there', async () => {
  // The shares are rounded up, so strict growth needs at least three devices: 3 give 1, 2, 3, but
  // 2 would give 1, 2, 2.
  const [first, second, whole, ...others] = (await lists(joinWith('listsInPieces'))).map(({ length }) => length);
  expect([0 < first, first < second, second < whole, others]).toEqual([true, true, true, []]);
});

it('refuses a message once, if its answer can say so', async () => {
  await joinWith('refusesOnce');
  const namings: unknown[] = [];
  // Both rounds send the same message, as a refusal is remembered by content: the first is refused
  // with status 1 and leaves the name alone, the second is taken.
  for (let time = 0; time < 2; time++) {
    ZiRuzUdi.storeDeviceName(lamp(), address, 'Lantern');
    const [[, result]] = await mesh.answers();
    namings.push([result, simulation.device(address).stored.name]);
  }
  const result = (status: number) => expect.objectContaining({ status });
  expect(namings).toEqual([
    [result(1), LAMP],
    [result(0), 'Lantern'],
  ]);
  // No answer could report a refusal here, so the first attempt has to take effect.
  ZiRuzUdi.lightDefaultTransitionTimeSet(lamp(), 0, 800, 0);
  expect(simulation.device(address).units[0].settings.fadeTime).toBe(800);
});
