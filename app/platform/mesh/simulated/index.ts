import type { MeshBackend, MeshModule } from '../contract';
import { adding } from './adding';
import { control } from './control';
import { devices } from './devices';
import { finding } from './finding';
import { groups } from './groups';
import { joining } from './joining';
import { pinging } from './pinging';
import { scheduler } from './scheduler';
import { stateCache } from './stateCache';
import { storage } from './storage';
import { world } from './world';

const module = {
  isStartService: () => 1,
  getPhoneMac: () => '02:00:00:00:00:01',
  getVersion: () => scheduler.send('version', '1.0.0'),
  ...joining,
  ...pinging,
  ...finding,
  ...adding,
  ...devices,
  ...control,
  ...stateCache,
  ...groups,
  ...storage,
} as Partial<MeshModule>;

/** A small world of devices that stands in for the radio where a build has none. */
export const simulatedMesh: MeshBackend = {
  module: new Proxy(module, { get: (known, name) => known[name as keyof MeshModule] ?? (() => {}) }) as MeshModule,
  listen(handler) {
    world.read();
    scheduler.listen(handler);
  },
};
