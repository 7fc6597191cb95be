/*
 * Starts the batch adding from the page's menu, once from inside the network and once after
 * leaving it, and then reads the groups of two new devices from the current net.
 */
import { constant } from '../../core/constant';
import { currentNet } from '../../core/homes';
import { ZiRuzUdi } from '../../platform/mesh';
import { isWaiting, newcomer, openPage, wait } from './testing';

/**
 * An unknown label presses nothing and throws nothing; the expectations that follow have to catch
 * it.
 */
const press = (adding: Awaited<ReturnType<typeof openPage>>, label: string) =>
  adding
    .menu(false)
    .find(action => action.label === label)
    ?.onPress();
const groupsOf = (address: string) => currentNet()?.devices.find(({ btAddr }) => btAddr === address)?.group;

test('every new device around joins the room on show', async () => {
  const adding = await openPage();
  const [dimmer, lamp] = [newcomer(62).address, newcomer(94).address];
  press(adding, 'Batch add devices');
  expect([constant.ADD_ALL_ROOM_ID, isWaiting()]).toEqual([1, true]);
  await wait(60_000);
  expect([groupsOf(dimmer), groupsOf(lamp)]).toEqual([
    [0, 1],
    [0, 1],
  ]);
  // -1 stands for no batch running, the value at which AddAll.hear ignores what is scanned.
  expect([constant.ADD_ALL_ROOM_ID, isWaiting()]).toEqual([-1, false]);
});

test('outside its network the phone finds them itself', async () => {
  const adding = await openPage();
  const [dimmer, lamp] = [newcomer(62).address, newcomer(94).address];
  // Left only after the page is open, so that the press itself happens outside the network.
  ZiRuzUdi.exitNet();
  await wait();
  press(adding, 'Batch add devices');
  await wait(60_000);
  expect([groupsOf(dimmer), groupsOf(lamp)]).toEqual([
    [0, 1],
    [0, 1],
  ]);
});
