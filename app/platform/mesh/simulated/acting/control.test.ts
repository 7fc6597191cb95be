/*
 * Sends light, group and scene commands through the module's public calls and checks both the
 * events that come back and the state that the app can read afterwards. Each test starts the mesh
 * and joins the home anew. Answers queue up, so a test that counts events or expects none must
 * first collect those of its earlier commands.
 */
import { ZiRuzUdi } from '../..';
import type { AddressText } from '../../contract';
import { addressBytes } from '../bytes';
import { simulation } from '../simulation';
import { mesh } from '../testing';

/**
 * As 32 bits this is 0x8000ffff, so the lower 16 bits, one for each unit index, are all set.
 */
const ALL_UNITS = -2147418113;
const EVERYBODY = [-1, -1, -1, -1];

beforeEach(async () => {
  mesh.start();
  await mesh.joinHome();
});

async function statusOf(address: AddressText, unit = 0) {
  ZiRuzUdi.allDevicesStatus();
  return (await mesh.next('allDevicesStatus'))[address][unit];
}

it('keeps raw values, and the last light of a lamp that is off', async () => {
  const lamp = mesh.addressOf('Floor lamp');
  const address = addressBytes(lamp);
  // Values wrap to 16 bits: -1 is read back as 65535, and the deltaUv of -200 below as 65336.
  ZiRuzUdi.hslSet(address, 0, -1, 21845, -1, 0);
  expect(await statusOf(lamp)).toMatchObject({ onoff: 1, level: 65535, hue: 21845, saturation: 65535, functionId: 5 });
  // The fraction is cut off, not rounded: 32750.6 comes back as a restoreLevel of 32750 once level
  // 0 has put the lamp out.
  ZiRuzUdi.ctlSet(address, 0, 32750.6, 6800, -200, 800, 0, 0);
  ZiRuzUdi.levelSet(address, 0, 0, 0, 0, 2);
  expect(await statusOf(lamp)).toMatchObject({ onoff: 0, level: 0, temperature: 6800, deltaUv: 65336, functionId: 4 });

  ZiRuzUdi.allDevices();
  const bean = (await mesh.next('allDevices')).find(({ btAddrStr }) => btAddrStr === lamp);
  expect(bean?.unitInfoList[0]).toMatchObject({
    level: 0,
    restoreLevel: 32750,
    ctl: { lightness: 0 },
    restoreCtl: { lightness: 32750, temperature: 6800 },
  });
  ZiRuzUdi.onoffSet(address, ALL_UNITS, 1, 0, 0, 2);
  expect(await statusOf(lamp)).toMatchObject({ onoff: 1, level: 32750 });
});

it('reaches a device by both of its addresses, and ignores one that it does not know', async () => {
  ZiRuzUdi.allDevices();
  const [{ btAddrStr, vAddr }] = await mesh.next('allDevices');
  ZiRuzUdi.levelSet(vAddr, 0, 1, 0, 0, 0);
  expect((await statusOf(btAddrStr)).level).toBe(1);
  await mesh.answers();
  for (const address of [[], [1, 2, 3, 4], [1, 2, 3, 4, 5, 6]]) ZiRuzUdi.onoffSet(address, 0, 1, 0, 0, 2);
  expect(await mesh.answers()).toEqual([]);
});

it('has every member of a group obey, also of group 0, and nobody else', async () => {
  ZiRuzUdi.levelSetGroup(1, 13100, 0, 0, 0);
  const events = await mesh.answers();
  expect(new Set(events.map(([name]) => name))).toEqual(new Set(['onLevelStatus']));
  expect((await statusOf(mesh.addressOf('Floor lamp'))).level).toBe(13100);
  expect((await statusOf(mesh.addressOf('Bedroom lamp'))).onoff).toBe(0);
  ZiRuzUdi.onoffSetGroup(0, 1, 0, 0, 0);
  expect((await statusOf(mesh.addressOf('Bedroom lamp'))).onoff).toBe(1);
  expect((await statusOf(mesh.addressOf('Curtain'))).onoff).toBe(0);
});

it('runs several group commands at once', async () => {
  // Each record starts with its length, 10 bytes after the first, then type 5 for a group and the
  // group's number. 98, 3 is opcode 866 for the level, low byte first, and 238, 127 is 32750. In
  // the second record 146, 3 is 914 for white light, and 160, 15 is a temperature of 4000.
  const level = [10, 5, 1, 98, 3, 238, 127, 0, 0, 0, 0];
  const white = [10, 5, 2, 146, 3, 255, 255, 160, 15, 0, 0];
  ZiRuzUdi.multiControl([...level, ...white]);
  expect((await statusOf(mesh.addressOf('Floor lamp'))).level).toBe(32750);
  expect(await statusOf(mesh.addressOf('Bedroom lamp'))).toMatchObject({ level: 65535, temperature: 4000 });
});

it('takes what the app writes into the state cache without a word, until the unit reports by itself', async () => {
  const lamp = mesh.addressOf('Floor lamp');
  ZiRuzUdi.setDeviceLevel(lamp, 0, -1);
  expect(await mesh.answers()).toEqual([]);
  expect((await statusOf(lamp)).level).toBe(65535);
  // Only the cache has changed; the unit itself is still off, and its next own report overwrites
  // the 65535.
  expect(simulation.device(lamp).units[0].light.on).toBe(false);
  ZiRuzUdi.levelSet(addressBytes(lamp), 0, 6550, 0, 0, 0);
  expect((await statusOf(lamp)).level).toBe(6550);
});

it('loses a message when it is told to', async () => {
  const lamp = mesh.addressOf('Floor lamp');
  simulation.lose();
  ZiRuzUdi.onoffSet(addressBytes(lamp), 0, 1, 0, 0, 2);
  expect(await mesh.answers()).toEqual([]);
  ZiRuzUdi.onoffSet(addressBytes(lamp), 0, 1, 0, 0, 2);
  expect(await mesh.answers()).toHaveLength(1);
});

it('stores scenes in the units, recalls them and tells what they hold', async () => {
  const lamp = mesh.addressOf('Spotlights');
  const address = addressBytes(lamp);
  ZiRuzUdi.ctlSet(address, 0, 32750, 65535, 0, 0, 0, 2);
  ZiRuzUdi.sceneAdd(address, 0, 7, 1000, 1, 1);
  ZiRuzUdi.onoffSet(address, 0, 0, 0, 0, 2);
  await mesh.answers();

  ZiRuzUdi.sceneRecall(EVERYBODY, ALL_UNITS, 7, 0, 0, 0);
  const source = { srcType: 2, addr: address, unitIndex: 0 };
  expect((await mesh.answers())[0]).toEqual(['onSceneRecallStatus', { sceneId: 7, ...source }]);
  expect(await statusOf(lamp)).toMatchObject({ onoff: 1, level: 32750 });

  ZiRuzUdi.sceneStatusGet(address, ALL_UNITS, 256);
  // In the data ee7f is level 32750, ffff the temperature, 0000 deltaUv, e8030000 the transition
  // of 1000 and 0100 the delay of 1. The level is there because the scene was stored before the
  // lamp was switched off.
  const scenes = { 7: { funcId: 4, data: 'ee7fffff0000e80300000100' } };
  expect(await mesh.next('onSceneGetAll')).toEqual({ scenes, ...source });
  ZiRuzUdi.sceneDel(address, 0, 7, 1);
  ZiRuzUdi.sceneRegGet(address, 0);
  expect(await mesh.next('onSceneRegStatus')).toEqual({ sceneList: [], ...source });
});
