import { constant } from '../../core/constant';
import type { Life } from '../../core/Life';
import type { Navigation } from '../../core/screen/Screen';
import { toast } from '../../core/screen/ToastUtil';
import { mountScreen } from '../../core/screen/testing';
import { EducateUtil } from '../../devices/EducateUtil';
import { scheduler } from '../../platform/mesh/simulated/scheduler';
import { NETWORKS } from '../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../platform/mesh/simulated/testing';
import { world } from '../../platform/mesh/simulated/world';
import { enterClassroom } from './classroom';
import { MainEducatePage } from './home/MainEducatePage';
import { sceneTiles } from './scenes/sceneOrder';

export const wait = (ms = 2000) => jest.advanceTimersByTimeAsync(ms);

export const stack = { navigate: jest.fn(), replace: jest.fn(), goBack: jest.fn(), popToTop: jest.fn() };

const screens: Life[] = [];

/** A screen that ends with the test. */
export function open<Params, Opened extends Life & { mounted(): void }>(
  Class: new (params: Params, navigation: Navigation) => Opened,
  params: Params,
) {
  const screen = mountScreen(Class, params, { key: Class.name, ...stack });
  screens.push(screen);
  return screen;
}

/** The school's first page in a fresh simulated world. */
export function openSchool() {
  jest.useFakeTimers();
  mesh.start();
  scheduler.pace = 1;
  constant.THEME_UID = constant.EDUCATE_THEME_UID;
  const page = mountScreen(MainEducatePage, undefined, stack);
  screens.push(page);
  page.focused();
  return page;
}

/** The same, once the phone is in a classroom and has heard its devices. */
export async function openClassroom({ id, name } = NETWORKS.classroom) {
  const page = openSchool();
  enterClassroom({ netId: id, name });
  await wait(10_000);
  page.closePanel();
  toast.set(undefined);
  stack.navigate.mockClear();
  return page;
}

export const sceneCalled = (name: string) => sceneTiles().filter(scene => scene.name === name)[0];

/** How the lamps of the phone's network really shine, in percent by place. */
export const levels = (netId = constant.USING_NET) =>
  EducateUtil.lightNames().map((_, place) => {
    const nodes = [...world.nodes.values()].filter(({ network }) => network === netId);
    const light = nodes.find(({ stored }) => EducateUtil.positionOf(stored.name ?? '') === place)?.units[0].light;
    return light && (light.on ? Math.round(light.level / 655) : 0);
  });

beforeEach(() => {
  localStorage.clear();
  Object.assign(constant, { JOIN_MESH: 0, MESH_DEMO: 0, ALL_DEVICES: [], ALL_DEVICES_UNITS: [] });
});

afterEach(() => {
  for (const screen of screens.splice(0).reverse()) screen.end();
  for (const call of Object.values(stack)) call.mockClear();
  jest.useRealTimers();
});
