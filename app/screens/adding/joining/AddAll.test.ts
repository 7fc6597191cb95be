import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { currentNet } from '../../../core/home/homes';
import { Loading } from '../../../core/screen/Loading';
import { LoadingKind } from '../../../core/screen/loadingKinds';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { ZiRuzUdi } from '../../../platform/mesh';
import { newDevices } from '../../../platform/mesh/simulated/managing/finding';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { isWaiting, newcomer, openPage, said, wait } from '../testing';

const press = (adding: Awaited<ReturnType<typeof openPage>>, label: string) =>
  adding
    .menu(false)
    .find(action => action.label === label)
    ?.onPress();
const groupsOf = (address: string) => currentNet()?.devices.find(({ btAddr }) => btAddr === address)?.group;

test('every new device around joins the room on show', async () => {
  const adding = await openPage();
  const [dimmer, lamp, panel] = [62, 94, 50].map(pid => newcomer(pid).address);
  press(adding, 'Batch add devices');
  expect([constant.ADD_ALL_ROOM_ID, isWaiting()]).toEqual([1, true]);
  await wait(60_000);
  expect([groupsOf(dimmer), groupsOf(lamp)]).toEqual([
    [0, 1],
    [0, 1],
  ]);
  const panelUnits = currentNet()?.devices.filter(({ btAddr }) => btAddr === panel);
  expect(panelUnits?.map(({ apperanceType, group }) => [apperanceType, group])).toEqual([
    ['light', [0, 1]],
    ['light', [0, 1]],
    ['switch', [0, 1]],
  ]);
  expect([constant.ADD_ALL_ROOM_ID, isWaiting()]).toEqual([-1, false]);
});

test('a device that joins after the user has had enough is waited for, and counted', async () => {
  const adding = await openPage();
  press(adding, 'Batch add devices');
  await wait(1500);
  appEvents.emit('loading', LoadingKind.GIVE_ROOMS);
  await wait(2000);
  expect([isWaiting(), Loading.note.value]).toEqual([true, 'Devices added: 2']);
  await wait(60_000);
  expect([isWaiting(), adding.dialogOf('allAdded')?.devices.length]).toEqual([false, 2]);
});

test('they are named one after another', async () => {
  const adding = await openPage();
  const { address } = newcomer(62);
  press(adding, 'Batch add devices');
  await wait(60_000);
  const { devices = [] } = adding.dialogOf('allAdded') ?? {};
  expect(devices).toContain(address);
  adding.naming.startAll(devices);
  adding.change('naming', { name: 'Lamp 1' });
  for (let count = 0; count < devices.length; count += 1) {
    const saved = adding.naming.save(false);
    await wait();
    await saved;
  }
  const names = devices.map(address => currentNet()?.devices.find(({ btAddr }) => btAddr === address)?.name);
  expect(names).toEqual(devices.map((_, index) => `Lamp ${index + 1}`));
  expect(adding.state.dialog).toBeUndefined();
});

test('nobody waits for devices that do not exist', async () => {
  const adding = await openPage();
  for (const { address } of newDevices()) simulation.silence(address);
  press(adding, 'Batch add devices');
  await wait(5000);
  MeshUtil.addAllDeviceStop();
  await wait(20_000);
  expect([constant.ADD_ALL_ROOM_ID, adding.state.dialog]).toEqual([-1, undefined]);
  expect(said()).toContain('No new device found');
});

test('outside its network the phone finds them itself', async () => {
  const adding = await openPage();
  const [dimmer, lamp] = [newcomer(62).address, newcomer(94).address];
  ZiRuzUdi.exitNet();
  await wait();
  press(adding, 'Batch add devices');
  await wait(60_000);
  expect([groupsOf(dimmer), groupsOf(lamp)]).toEqual([
    [0, 1],
    [0, 1],
  ]);
});
