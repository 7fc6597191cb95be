import type { MeshBackend, MeshModule } from '../contract';
import { multipleControl } from './actions';
import { adding } from './adding';
import { battery } from './battery';
import { beacons } from './beacons';
import { control } from './control';
import { devices } from './devices';
import { finding } from './finding';
import { firmware } from './firmware';
import { gateways } from './gateways';
import { groups } from './groups';
import { joining } from './joining';
import { lifeCycle } from './lifeCycle';
import { lightSettings } from './lightSettings';
import { link } from './link';
import { pinging } from './pinging';
import { scenes } from './scenes';
import { scheduler } from './scheduler';
import { schedules } from './schedules';
import { sensors } from './sensors';
import { simulation } from './simulation';
import { stateCache } from './stateCache';
import { storage } from './storage';
import { transported } from './transport';
import { vendorMessages } from './vendorMessages';
import { world } from './world';

const module: MeshModule = {
  ...lifeCycle,
  ...joining,
  ...finding,
  ...adding,
  ...devices,
  ...stateCache,
  ...storage,
  ...firmware,
  ...link,
  ...transported({
    ...pinging,
    ...control,
    ...multipleControl,
    ...vendorMessages,
    ...groups,
    ...scenes,
    ...schedules,
    ...sensors,
    ...lightSettings,
    ...battery,
    ...gateways,
    ...beacons,
  }),
};

/** A small world of devices that stands in for the radio where a build has none. */
export const simulatedMesh: MeshBackend = {
  module,
  listen(handler) {
    world.read();
    scheduler.listen(handler);
    Object.assign(globalThis, { meshSimulation: simulation });
  },
};
