import { toast } from '../core/screen/ToastUtil';
import { mountScreen } from '../core/screen/testing';
import { MeshUtil } from '../mesh/MeshUtil';
import { enterHome } from '../mesh/testing';
import { HOME } from '../platform/mesh/simulated/startingWorld';
import { mesh } from '../platform/mesh/simulated/testing';
import { Page1 } from './shell/home/Page1';

/**
 * Puts the phone into the furnished home of the simulated mesh, or into another of its `NETWORKS`. The home tab hears
 * its devices, as in the app. Needs jest's fake timers.
 */
export function joinFurnishedHome(network = HOME) {
  mesh.start();
  return joinAsNewPhone(network);
}

/** The same for a phone that knows nothing of the network yet. The devices stay as they are. */
export function joinAsNewPhone({ id, password, name } = HOME) {
  mesh.restart();
  enterHome({ netId: id, password, name });
  const home = mountScreen(Page1, undefined, { navigate() {} });
  MeshUtil.joinMesh(id, password, name);
  jest.advanceTimersByTime(20_000);
  return home;
}

/** What the app told the user last, once. */
export function said() {
  const { text } = toast.value ?? {};
  toast.set(undefined);
  return text;
}
