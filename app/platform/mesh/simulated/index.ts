/*
 * Joins the simulated mesh into one backend: the method groups from `managing` and `acting` are
 * spread into a single module object, and the app gets it wrapped in `refusable`. Requests to
 * gateways take a second way, `lan`, beside the module. Events go the opposite way, through the
 * handler that `listen` hands to the scheduler.
 */
import type { MeshBackend, MeshModule } from '../contract';
import { multipleControl } from './acting/actions';
import { battery } from './acting/battery';
import { beacons } from './acting/beacons';
import { control } from './acting/control';
import { gateways } from './acting/gateways';
import { lightSettings } from './acting/lightSettings';
import { scenes } from './acting/scenes';
import { schedules } from './acting/schedules';
import { sensors } from './acting/sensors';
import { vendorMessages } from './acting/vendorMessages';
import { adding } from './managing/adding';
import { devices } from './managing/devices';
import { finding } from './managing/finding';
import { firmware } from './managing/firmware';
import { groups } from './managing/groups';
import { joining } from './managing/joining';
import { lifeCycle } from './managing/lifeCycle';
import { link } from './managing/link';
import { pinging } from './managing/pinging';
import { stateCache } from './managing/stateCache';
import { storage } from './managing/storage';
import { transported } from './managing/transport';
import { refusable } from './refusals';
import { scheduler } from './scheduler';
import { simulation } from './simulation';
import { world } from './world';

/**
 * Where two groups share a method name, the later spread wins, so moving a line can change
 * behaviour. The groups inside `transported` pass through its wrapper first; those above it are
 * spread in as they are.
 */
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
  module: refusable(module),
  // A browser fetches it for the first gateway that is opened
  lan: async (...request) => (await import('./lan/lan')).lan(...request),
  listen(handler) {
    // The world is read before the scheduler gets the handler.
    world.read();
    scheduler.listen(handler);
    // Reachable as `meshSimulation` on the global object, for instance from a browser console.
    Object.assign(globalThis, { meshSimulation: simulation });
  },
};
