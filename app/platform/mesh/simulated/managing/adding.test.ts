/*
 * Plays the ways in which devices enter and leave the home network, and checks the events that the
 * app gets. Each test starts joined to the home, with the number of listed devices in `count`.
 * Tests that look for a device through `findNearby` have left the network by then, which is why an
 * add can be followed by a return into it.
 */
import { ZiRuzUdi } from '../..';
import type { MeshEvents } from '../../contract';
import { addressBytes } from '../bytes';
import { simulation } from '../simulation';
import { mesh, outline } from '../testing';

/** Devices of the home network. */
let count: number;
beforeEach(async () => {
  mesh.start();
  await mesh.joinHome();
  ZiRuzUdi.allDevices();
  count = (await mesh.next('allDevices')).length;
  // Takes the events still to come, so that a test sees just what it causes itself.
  await mesh.answers();
});

/**
 * Scans until a device passes the test, and gives its address. The phone is out of the network
 * afterwards, and the scan is off.
 */
async function findNearby(isWanted: (found: MeshEvents['onNearByDeviceFound']) => boolean) {
  ZiRuzUdi.exitNet();
  ZiRuzUdi.API_scan_nearby_dev(true, -60);
  const { btAddr } = await mesh.next('onNearByDeviceFound', isWanted);
  // A scan left running would report every 400 ms and mix into the events that the tests compare.
  ZiRuzUdi.API_scan_nearby_dev(false, -60);
  await mesh.answers();
  return btAddr;
}

it('adds a lamp that was found nearby, which is then switched on and read back', async () => {
  const lamp = await findNearby(({ type, productId }) => type === 1 && productId === 62);
  ZiRuzUdi.addSingleDevice(lamp);
  const [status, ...others] = await mesh.answers();
  expect(status).toEqual(['onDeviceAddStatus', { status: 0, addr: lamp }]);
  // The phone had left the network, so `finishAdd` enters it again instead of sending a list at
  // once. The new lamp makes the list one longer.
  expect(outline(others)).toEqual(['onMeshStatus 1', 'load 0', `deviceNum ${count + 1}`, 'allDevices']);
  // The lamp is new: no name, no groups and off. Level 0 is what an unlit unit shows, though 65535
  // is kept for switching on.
  expect(others.at(-1)?.[1]).toContainEqual(
    expect.objectContaining({
      btAddrStr: lamp,
      deviceName: '',
      unitInfoList: [expect.objectContaining({ groupList: [], onoff: false, level: 0 })],
    }),
  );

  ZiRuzUdi.onoffSetWithGroups(addressBytes(lamp), 0, true, 0, 0, 2, true, []);
  ZiRuzUdi.allDevicesStatus();
  const [answer, [, states]] = await mesh.answers();
  expect(answer[0]).toBe('onOnoffStatus');
  // Switching on brings back the kept level, 65535. The function id stays 3 because `newLight`
  // caps it at 4 and doesn't raise it.
  expect(states).toMatchObject({ [lamp]: [{ unit: 0, onoff: 1, level: 65535, functionId: 3 }] });
});

it('goes back into the network after an add that failed, but not after a battery device', async () => {
  const lamp = await findNearby(({ productId }) => productId === 62);
  // A silent device isn't heard, so `admit` gives false and the status is 1.
  simulation.silence(lamp);
  ZiRuzUdi.addSingleDevice(lamp);
  const [status, next] = await mesh.answers();
  expect([status, next]).toEqual([
    ['onDeviceAddStatus', { status: 1, addr: lamp }],
    ['onMeshStatus', 1],
  ]);

  const sensor = await findNearby(({ productId }) => productId === 58);
  ZiRuzUdi.addSingleDevice(sensor);
  // Exactly one event: after a battery device was added, `finishAdd` returns before it would enter
  // the network.
  expect(await mesh.answers()).toEqual([['onDeviceAddStatus', { status: 0, addr: sensor }]]);
});

it('has a close device touched before it can be added', async () => {
  // Type 0 is a device with `found` at "close", which `admit` turns down until it has been
  // touched.
  const lamp = await findNearby(({ type }) => type === 0);
  ZiRuzUdi.addSingleDevice(lamp);
  expect(await mesh.next('onDeviceAddStatus')).toEqual({ status: 1, addr: lamp });
  await mesh.answers();

  ZiRuzUdi.exitDeviceTouch(addressBytes(lamp));
  expect(await mesh.next('onTouchStatus')).toEqual({ status: 1, btAddr: lamp });
  // A touched device is reported as type 3 in odd rounds and as type 1 in even ones. Each scan
  // counts from 1 again, so both kinds turn up within two rounds.
  expect(await findNearby(({ type }) => type === 3)).toBe(lamp);
  expect(await findNearby(({ type, btAddr }) => type === 1 && btAddr === lamp)).toBe(lamp);
  ZiRuzUdi.addSingleDevice(lamp);
  expect(await mesh.next('onDeviceAddStatus')).toEqual({ status: 0, addr: lamp });
});

it('adds all mains devices around, one after another, and stays in the network', async () => {
  ZiRuzUdi.addAllDevice();
  await mesh.next('allDevices');
  // Asking again while the queue is running adds nothing twice: `add` skips queued addresses, and
  // devices already taken in are no longer new.
  ZiRuzUdi.addAllDevice();
  const names = (await mesh.answers()).map(([name]) => name);
  // Six more follow the first one. No `onMeshStatus` is among the names, as the phone never left
  // the network.
  expect(names).toEqual(Array(6).fill(['onDeviceAddStatus', 'deviceNum', 'allDevices']).flat());
});

it('takes a device in that a connected one passes the join data to', async () => {
  ZiRuzUdi.scanDevice();
  const { btAddr } = await mesh.next('onDiscoverableDeviceFound');
  ZiRuzUdi.scanStopDevice();
  ZiRuzUdi.connect(btAddr, 'abcdefgh');
  await mesh.answers();
  const { data } = JSON.parse(ZiRuzUdi.genMeshSetData());
  const service = '88121427-11e2-52a2-4615-ff00dec16900';
  const characteristic = '88121427-11e2-52a2-4615-ff00dec16903';
  // The join data are the digits of the network's id as numbers, placed behind the address of the
  // device that is to join.
  const packet = [0x11, 0x02, 192, 254, ...addressBytes(btAddr), 124, 0, ...data];
  expect(ZiRuzUdi.sendPacket(packet, 0, false, service, characteristic)).toBe(0);
  expect(outline(await mesh.answers())).toEqual([
    'onDataSent',
    'onDeviceAddStatus',
    `deviceNum ${count + 1}`,
    'allDevices',
  ]);
});

it('deletes devices, which are new again then', async () => {
  const lamps = ['Spotlights', 'Floor lamp'].map(mesh.addressOf);
  for (const lamp of lamps) ZiRuzUdi.deleteDevice(addressBytes(lamp), 4, 2);
  // Each device confirms for itself, but the list comes once: a second `reset` within 300 ms drops
  // the waiting list and starts the wait anew. So the count falls by 2 in one step.
  expect(outline(await mesh.answers())).toEqual([
    'onDeviceDeleted',
    'onDeviceDeleted',
    `deviceNum ${count - 2}`,
    'allDevices',
  ]);
  ZiRuzUdi.scanDevice();
  expect(await mesh.next('onDiscoverableDeviceFound', ({ btAddr }) => btAddr === lamps[1])).toBeTruthy();
});
