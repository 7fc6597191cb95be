/*
 * Takes a battery device through a full cycle: asleep, woken by a press, and sent back to sleep.
 * The same three requests go out in each state, and silence shows as an empty list of answers, so
 * the answers are collected after each step before the next one begins.
 */
import { ZiRuzUdi } from '../..';
import { addressBytes } from '../bytes';
import { simulation } from '../simulation';
import { mesh, outline } from '../testing';

beforeEach(async () => {
  mesh.start();
  await mesh.joinHome();
});

it('sleeps until it is woken, answers then, and can be sent back to sleep', async () => {
  const remote = mesh.addressOf('Remote');
  const address = addressBytes(remote);
  const ask = () => {
    ZiRuzUdi.getBattery(address);
    ZiRuzUdi.pingLowPowerAll();
    ZiRuzUdi.vendorSend(address, 0, 32761, [0]);
  };
  ask();
  expect(await mesh.answers()).toEqual([]);

  simulation.press(remote);
  expect(await mesh.answers()).toEqual([
    ['onLowPowerDeviceFound', expect.objectContaining({ btAddr: remote, productId: 127, companyId: 32771 })],
  ]);
  ask();
  expect(outline(await mesh.answers())).toEqual(['onBatteryStatus', 'onLowPowerDeviceFound', 'onVendorDataReceived']);

  ZiRuzUdi.lowPowerGoSleep(address, 3);
  ask();
  expect(await mesh.answers()).toEqual([]);
});
