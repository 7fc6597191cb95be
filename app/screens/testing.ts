import type { Navigation } from '../core/screen/Screen';
import { toast } from '../core/screen/ToastUtil';
import { MeshUtil } from '../mesh/MeshUtil';
import { enterHome } from '../mesh/testing';
import { HOME } from '../platform/mesh/simulated/startingWorld';
import { mesh } from '../platform/mesh/simulated/testing';
import { Page1 } from './shell/home/Page1';

/**
 * Puts the phone into the furnished home of the simulated mesh. The home tab hears its devices, as in the app. Needs
 * jest's fake timers.
 */
export function joinFurnishedHome() {
  mesh.start();
  enterHome();
  const home = new Page1(undefined, { navigate() {} } as unknown as Navigation);
  home.mounted();
  MeshUtil.joinMesh(HOME.id, HOME.password, HOME.name);
  jest.advanceTimersByTime(20_000);
  return home;
}

/** What the app told the user last, once. */
export function said() {
  const { text } = toast.value ?? {};
  toast.set(undefined);
  return text;
}
