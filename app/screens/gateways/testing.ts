import { newHome } from '../../core/home/newHome';
import { joinHome } from '../../mesh/joinHome';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { NETWORKS } from '../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../platform/mesh/simulated/testing';
import { wait } from '../networks/testing';
import { said } from '../testing';

export { inFurnishedHome, navigation, open, wait } from '../networks/testing';

/** Goes to another of the simulated networks. */
export async function enter({ id, password, name }: (typeof NETWORKS)[keyof typeof NETWORKS]) {
  joinHome(newHome({ netId: id, password, name }));
  await wait(20_000);
  said();
}

/** The simulated gateways with their types, and where they are. */
const gateways = {
  'Platform gateway': [1, undefined],
  'Wi Fi gateway': [2, undefined],
  Gateway: [4, NETWORKS.cottage],
  Bridge: [5, NETWORKS.showroom],
} as const;

export type GatewayName = keyof typeof gateways;

/** Goes to the network of a gateway, and gives the parameters that name it. */
export async function goTo(name: GatewayName) {
  const [gateWayType, network] = gateways[name];
  if (network) await enter(network);
  return { btAddr: mesh.addressOf(name), gateWayType };
}

/** What a device really has. */
export const keptBy = (name: string) => simulation.device(name).settings;
