/*
 * Sets up the edition's main page on a simulated mesh for tests. `openHome` starts the mesh,
 * enters the home and returns the page with helpers that read its state anew at each call. Screens
 * made with `mount` are remembered, and the hook at the end closes them after each test and resets
 * what `openHome` and the navigation mocks have changed.
 */
import { constant } from '../../core/constant';
import type { Navigation } from '../../core/screen/Screen';
import { mountScreen } from '../../core/screen/testing';
import { MeshUtil } from '../../mesh/MeshUtil';
import { enterHome } from '../../mesh/testing';
import { scheduler } from '../../platform/mesh/simulated/scheduler';
import { HOME } from '../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../platform/mesh/simulated/testing';
import { world } from '../../platform/mesh/simulated/world';
import { said } from '../../screens/testing';
import { MainPage } from './home/MainPage';

/**
 * Passes fake time, so fake timers must be on before it is called.
 */
export const wait = (ms = 5000) => jest.advanceTimersByTimeAsync(ms);

export const navigation = { navigate: jest.fn(), goBack: jest.fn() };

const screens: { end(): void }[] = [];

/** Has a screen live until the test ends. */
export function mount<Params, S extends { mounted(): void; end(): void }>(
  Class: new (params: Params, navigation: Navigation) => S,
  params: Params,
) {
  const screen = mountScreen(Class, params, navigation);
  screens.push(screen);
  return screen;
}

/** The edition in the furnished home, which was set up with the ordinary app. The living room is on show. */
export async function openHome() {
  // The fake clock comes first, so that the timers of the mesh and the page run on it.
  jest.useFakeTimers();
  mesh.start();
  scheduler.pace = 1;
  enterHome({ netId: HOME.id, password: HOME.password, name: HOME.name });
  constant.IS_THEME_COMMERCE = true;
  const page = mount(MainPage, undefined);
  // TilePage lists tiles only while it is on top, so without this call there would be none.
  page.focused();
  MeshUtil.joinMesh(HOME.id, HOME.password, HOME.name);
  await wait(20_000);
  // An unknown name gives page -1, for which `openPage` throws.
  const show = (room: string) => page.openPage(page.state.rooms.findIndex(({ name }) => name === room));
  show('Living room');
  said();
  return {
    page,
    show,
    names: () => page.state.tiles.map(({ name }) => name),
    tile(name: string) {
      const tile = page.state.tiles.find(each => each.name === name);
      if (!tile) throw new Error(`${name} has no tile`);
      return tile;
    },
  };
}

/** The first unit of a simulated device, as it really is. */
export function unitOf(name: string) {
  // Looks at the simulated device itself, not at what the app believes of it.
  const node = [...world.nodes.values()].find(({ stored }) => stored.name === name);
  if (!node) throw new Error(`No device is called ${name}`);
  return node.units[0];
}

afterEach(() => {
  // `splice(0)` empties the list for the next test; the last screen mounted ends first, still on
  // the test's clock.
  for (const screen of screens.splice(0).reverse()) screen.end();
  constant.IS_THEME_COMMERCE = false;
  navigation.navigate.mockClear();
  navigation.goBack.mockClear();
  jest.useRealTimers();
});
