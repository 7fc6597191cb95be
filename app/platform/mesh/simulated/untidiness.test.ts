import { ZiRuzUdi } from '..';
import type { AddressText } from '../contract';
import { addressBytes } from './bytes';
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
  takeOn(habits);
  return mesh.joinHome();
}

const lists = async (events = mesh.answers()) =>
  (await events).flatMap(([name, payload]) => (name === 'allDevices' ? [payload] : []));

it('knows only the beginning of a long name, which may end within a character', async () => {
  await joinWith('cutsNames');
  ZiRuzUdi.setSceneName(-128, 3, '客厅的电影之夜');
  ZiRuzUdi.allStoreSceneNames();
  const sceneNames = expect.objectContaining({ 3: '客厅的电影之\ufffd' });
  expect(await mesh.answers()).toContainEqual(['allStoreSceneNames', { sceneNames }]);
});

it('gives ids and levels a sign', async () => {
  await joinWith('signsNumbers');
  ZiRuzUdi.levelSet(lamp(), 0, 40000, 0, 0, 2);
  ZiRuzUdi.allDevices();
  const [list] = await lists();
  expect(list).toContainEqual(bean({ companyId: -32765, unitInfoList: [expect.objectContaining({ level: -25536 })] }));
});

it('lists a device that has left, with what it was', async () => {
  await joinWith('listsLeavers');
  ZiRuzUdi.deleteDevice(lamp(), 0, 2);
  const events = await mesh.answers();
  const [list] = await lists(Promise.resolve(events));
  expect(list).toContainEqual(bean({ deleted: true, unitInfoList: [expect.objectContaining({ groupList: [0, 2] })] }));
  expect(events).toContainEqual(['deviceNum', list.length]);
});

it('finds out bit by bit who is there', async () => {
  const [first, second, whole, ...others] = (await lists(joinWith('listsInPieces'))).map(({ length }) => length);
  expect([0 < first, first < second, second < whole, others]).toEqual([true, true, true, []]);
});

it('refuses a message once, if its answer can say so', async () => {
  await joinWith('refusesOnce');
  const namings: unknown[] = [];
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
  ZiRuzUdi.lightDefaultTransitionTimeSet(lamp(), 0, 800, 0);
  expect(simulation.device(address).units[0].settings.fadeTime).toBe(800);
});
