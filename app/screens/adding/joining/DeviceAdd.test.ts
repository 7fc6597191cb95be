import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { currentNet } from '../../../core/home/homes';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { ZiRuzUdi } from '../../../platform/mesh';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { recordCalls } from '../../../platform/mesh/testing';
import { add, find, isWaiting, navigate, newcomer, openPage, wait } from '../testing';

const DIMMER = 62;
const TOUCH_LAMP = 160;

test('a new lamp joins the network, and asks for a name until it has one', async () => {
  const adding = await openPage();
  const lamp = newcomer(DIMMER).address;
  await add(adding, lamp);
  expect([adding.state.dialog, isWaiting()]).toEqual([undefined, true]);
  await wait(3000);
  expect(adding.dialogOf('naming')).toMatchObject({ btAddr: lamp, pid: DIMMER, name: '', roomId: 1 });
  expect([isWaiting(), constant.JOIN_MESH, constant.ADD_SINGLE_BTADDR]).toEqual([false, 1, lamp]);

  adding.close();
  expect(constant.ADD_SINGLE_BTADDR).toBe('');
  adding.unitsChanged();
  expect(adding.dialogOf('naming')).toMatchObject({ btAddr: lamp });
});

test('a lamp that refuses is given up, and the phone is back in its network', async () => {
  const adding = await openPage();
  const lamp = newcomer(DIMMER).address;
  await find(adding, lamp);
  simulation.silence(lamp);
  adding.search.confirm();
  await wait(1100);
  expect([adding.state.dialog, isWaiting()]).toEqual([{ kind: 'failed', reason: 'toast8' }, false]);
  adding.close();
  await wait(5000);
  expect([adding.state.dialog, constant.JOIN_MESH]).toEqual([undefined, 1]);
});

test('a lamp that does not answer in time can still be named when it comes', async () => {
  const adding = await openPage();
  const { address } = newcomer(DIMMER);
  await find(adding, address);
  const addSingleDevice = jest.spyOn(ZiRuzUdi, 'addSingleDevice').mockImplementation(() => {});
  adding.search.confirm();
  await wait(15_000);
  expect([adding.state.dialog?.kind, isWaiting()]).toEqual(['failed', false]);
  addSingleDevice.mockRestore();
  ZiRuzUdi.addSingleDevice(address);
  await wait(5000);
  expect(adding.dialogOf('naming')).toMatchObject({ btAddr: address });
});

describe('a lamp that was held to the phone', () => {
  test('has to be touched, and then joins', async () => {
    const adding = await openPage();
    await add(adding, newcomer(TOUCH_LAMP).address);
    await wait(8000);
    expect(adding.dialogOf('naming')).toMatchObject({ pid: TOUCH_LAMP });
  });

  test.each([
    ['is never touched', 0, 6000, 'touch_nearby_tips1'],
    ['does not come back after the touch', 1600, 6600, 'toast8'],
  ])('is given up when it %s', async (_, silentFrom, limit, reason) => {
    const adding = await openPage();
    const { address } = newcomer(TOUCH_LAMP);
    await find(adding, address);
    if (!silentFrom) simulation.silence(address);
    adding.search.confirm();
    await wait(silentFrom);
    simulation.silence(address);
    await wait(limit - silentFrom - 200);
    expect([adding.state.dialog, isWaiting()]).toEqual([undefined, true]);
    await wait(400);
    expect([adding.state.dialog, isWaiting()]).toEqual([{ kind: 'failed', reason }, false]);
    await wait();
    expect(constant.JOIN_MESH).toBe(1);
  });

  test('may turn out to belong on another page', async () => {
    const adding = await openPage();
    const curtain = newcomer(118);
    curtain.found = 'close';
    await add(adding, curtain.address);
    await wait(4000);
    expect(adding.state.dialog).toEqual({ kind: 'otherPage', apperance: constant.APPEARANCE_MOTORIZED_CURTAINS });
    expect([isWaiting(), constant.JOIN_MESH]).toEqual([false, 1]);
  });
});

describe('a curtain that was held to the phone', () => {
  const btAddr = 'AA:00:00:00:00:01';
  const nameless = { apperance: 0, btAddr, pid: 0, cid: 0, level: 1 };

  /** Nothing is around but what the test reports. */
  async function choose() {
    const adding = await openPage('curtain');
    const calls = recordCalls();
    adding.search.start('nearby');
    appEvents.emit('scan_data', { ...nameless, type: 0, rssi: -30 });
    await wait(3000);
    adding.search.choose(btAddr);
    adding.search.confirm();
    return { adding, added: () => calls.filter(([name]) => name === 'addSingleDevice') };
  }

  test('is not mixed up with another device that is touched meanwhile', async () => {
    const { adding, added } = await choose();
    const other = 'BB:00:00:00:00:02';
    appEvents.emit('touch_status', { status: 1, btAddr: other });
    appEvents.emit('scan_data', { ...nameless, btAddr: other, type: 1 });
    await wait(6000);
    expect([added(), adding.state.dialog]).toEqual([[], { kind: 'failed', reason: 'touch_nearby_tips1' }]);
  });

  test('is added in the end when it comes back only as a deleted device', async () => {
    const { added } = await choose();
    appEvents.emit('touch_status', { status: 1, btAddr });
    appEvents.emit('scan_data', { ...nameless, type: 3 });
    await wait(4900);
    expect(added()).toEqual([]);
    await wait(100);
    expect(added()).toEqual([['addSingleDevice', btAddr]]);
  });
});

test('a battery sensor that was held to the phone is known for one after its touch', async () => {
  const adding = await openPage('sensor');
  const sensor = newcomer(58);
  sensor.found = 'close';
  await add(adding, sensor.address);
  await wait(8000);
  expect(adding.dialogOf('naming')).toMatchObject({ btAddr: sensor.address, pid: 58, roomId: 65 });
  expect(constant.JOIN_MESH).toBe(1);
});

test('a battery panel is in no report: the home remembers it, and the phone returns by itself', async () => {
  const adding = await openPage();
  const remote = simulation.place('sixKeyRemote');
  await add(adding, remote);
  await wait(3000);
  expect(adding.dialogOf('naming')).toMatchObject({ btAddr: remote, pid: 127 });
  expect(currentNet()?.devices.filter(({ btAddr }) => btAddr === remote)).toMatchObject([
    { name: remote, group: [0], appId: 61725, apperanceType: 'switch', buttonNames: { 0: '3', 4: 'Rhythm mode' } },
  ]);
  await wait(5000);
  expect([constant.JOIN_MESH, isWaiting()]).toEqual([1, false]);
});

test('a battery panel is kept awake from the start, and asks for its name once', async () => {
  const adding = await openPage();
  const ping = jest.spyOn(ZiRuzUdi, 'pingLowPower');
  await add(adding, simulation.place('sixKeyRemote'));
  await wait(3000);
  expect(ping).toHaveBeenCalled();
  adding.close();
  adding.unitsChanged();
  expect(adding.state.dialog).toBeUndefined();
});

test('after a battery device that tells no product the phone returns into its network', async () => {
  const adding = await openPage();
  const btAddr = simulation.place('sixKeyRemote');
  adding.searchByLabel?.();
  ZiRuzUdi.exitNet();
  navigate.mock.lastCall[1].callback({ apperance: 0, btAddr, pid: 0, cid: 0, type: 1, level: 1 });
  await wait(15_000);
  expect([constant.JOIN_MESH, isWaiting()]).toEqual([0, true]);
  await wait(10_000);
  expect([constant.JOIN_MESH, isWaiting()]).toEqual([1, false]);
});

test('a lamp without a name has the theme and records its energy, and does not follow into the next home', async () => {
  const adding = await openPage();
  jest.replaceProperty(constant, 'ENERGY_THEME_UID', [constant.THEME_UID]);
  const [setTheme, vendorSend] = [jest.spyOn(ZiRuzUdi, 'setTheme'), jest.spyOn(ZiRuzUdi, 'vendorSend')];
  const lamp = newcomer(DIMMER);
  await add(adding, lamp.address);
  await wait(3000);
  expect(setTheme).toHaveBeenCalledTimes(1);
  expect(vendorSend).toHaveBeenCalledWith(lamp.vAddr, 0, 98257, expect.anything());

  MeshUtil.joinMesh('15161718', '1234', 'Workshop');
  expect(adding.state.dialog).toBeUndefined();
  jest.restoreAllMocks();
});

test('a device is found by its label', async () => {
  const adding = await openPage();
  const { address } = newcomer(DIMMER);
  adding.search.start('nearby');
  adding.searchByLabel?.();
  await wait();
  expect(constant.JOIN_MESH).toBe(1);
  const [screen, { tag, callback }] = navigate.mock.lastCall;
  expect([screen, tag]).toEqual(['ScanDeviceByQR', 'Page2']);
  callback({ apperance: 1984, btAddr: address, pid: DIMMER, cid: 32771, type: 1, level: 1 });
  await wait(3000);
  expect(adding.dialogOf('naming')).toMatchObject({ btAddr: address });
});
