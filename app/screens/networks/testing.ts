import { constant } from '../../core/constant';
import type { Navigation, Screen } from '../../core/screen/Screen';
import { mountScreen } from '../../core/screen/testing';
import { joinFurnishedHome, said } from '../testing';

export const wait = (ms = 1000) => jest.advanceTimersByTimeAsync(ms);

export const navigation = { navigate: jest.fn(), goBack: jest.fn(), goBackFrom: jest.fn() };

const opened: { end(): void }[] = [];

/** Shows a screen until the test ends. */
export function open<Params, S extends Screen<Params>>(
  Class: new (params: Params, navigation: Navigation) => S,
  params: NoInfer<Params>,
) {
  const screen = mountScreen(Class, params, navigation);
  opened.push(screen);
  return screen;
}

/** Every test of the file begins in the furnished home. */
export function inFurnishedHome() {
  beforeEach(() => {
    jest.useFakeTimers();
    localStorage.clear();
    Object.assign(constant, { MESH_DEMO: 0, THEME_UID: '2', UUID: '', MESH_UID: '', HOME_LIST: [] });
    opened.push(joinFurnishedHome());
    said();
  });
  afterEach(() => {
    for (const screen of opened.splice(0).reverse()) screen.end();
    for (const call of Object.values(navigation)) call.mockClear();
    jest.useRealTimers();
  });
}
