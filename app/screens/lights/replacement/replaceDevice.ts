import { forgetDevice } from '../../../cloud/forgetDevice';
import { editNet } from '../../../core/home/homes';
import type { DeviceEntry } from '../../../core/home/homeTypes';
import type { AddressText } from '../../../platform/mesh/contract';
import { configureScenes, configureSensors, configureUnits } from './configure';
import { moveInHome } from './moveInHome';
import { retarget } from './retarget';

/**
 * Hands on all that a home knows of a device to another one, which is in the network already. False, and the home stays
 * as it is, when the new device can't be reached.
 */
export async function replaceDevice(units: readonly DeviceEntry[], to: AddressText): Promise<boolean> {
  const [{ btAddr: from }] = units;
  if (!(await configureUnits(to, units))) return false;
  const links = editNet(net => moveInHome(net, units, { from, to }));
  if (!links) return false;
  configureSensors(to, links.sensors);
  configureScenes(to, links.scenes);
  // A device that was only reset comes back with its old address.
  if (from !== to) forgetDevice(from);
  await retarget({ from, to });
  return true;
}
