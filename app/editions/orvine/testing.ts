/*
 * Gives tests their targets, a group and single lamps found by name, and a simulated warehouse to
 * open screens in. `inWarehouse` registers hooks, so it is called outside the tests, and the
 * function it returns inside them.
 */
import { constant } from '../../core/constant';
import type { Navigation, Screen } from '../../core/screen/Screen';
import { NETWORKS } from '../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../platform/mesh/simulated/testing';
import { mount, navigation, settle } from '../../screens/common/settings/testing';
import { joinFurnishedHome, said } from '../../screens/testing';

export const HIGH_BAYS = { controlId: 160, unitIndex: 0, isGroup: true };

export const lamp = (name: string) => ({ controlId: mesh.addressOf(name), unitIndex: 0, isGroup: false });

/** Has every test of a file begin in the warehouse. The result opens a screen there and lets the lamps answer. */
export function inWarehouse() {
  // Shared by the hooks and the returned function: whatever is opened is ended after the test, the
  // home first.
  let screens: { end(): void }[] = [];
  beforeEach(() => {
    jest.useFakeTimers();
    jest.clearAllMocks();
    screens = [joinFurnishedHome(NETWORKS.warehouse)];
    Object.assign(constant, { IS_THEME_IMAGE_LOCAL: false, MESH_DEMO: 0 });
    said();
  });
  afterEach(() => {
    for (const screen of screens) screen.end();
  });
  return async <Params, Opened extends Screen<Params>>(
    Class: new (params: Params, navigation: Navigation) => Opened,
    params: NoInfer<Params>,
  ) => {
    const screen = mount(Class, params);
    screens.push(screen);
    // Forgets calls made so far, so that a test counts its own.
    navigation.goBack.mockClear();
    await settle();
    return screen;
  };
}
