import { currentNet } from '../../core/home/homes';
import type { Navigation, Screen } from '../../core/screen/Screen';
import { mountScreen } from '../../core/screen/testing';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { HOME } from '../../platform/mesh/simulated/startingWorld';
import { joinFurnishedHome, said } from '../testing';

export const navigation = { key: 'panel', navigate: jest.fn(), goBack: jest.fn() };

/** Lets the simulated devices answer. */
export const settle = (ms = 500) => jest.advanceTimersByTimeAsync(ms);
/** Until a write has been given up. */
export const giveUp = () => settle(10_000);

let lives: { end(): void }[] = [];

export function join(network = HOME) {
  for (const life of lives) life.end();
  jest.useFakeTimers();
  jest.clearAllMocks();
  lives = [joinFurnishedHome(network)];
  said();
}

afterEach(() => {
  for (const life of lives) life.end();
  lives = [];
});

export function mount<Params, Opened extends Screen<Params>>(
  Class: new (params: Params, navigation: Navigation) => Opened,
  params: NoInfer<Params>,
) {
  const screen = mountScreen(Class, params, navigation);
  lives.unshift(screen);
  return screen;
}

/** The screen is closed. */
export function leave(screen: { end(): void }) {
  lives = lives.filter(life => life !== screen);
  screen.end();
}

export const entriesOf = (name: string) =>
  currentNet()?.devices.filter(({ btAddr }) => btAddr === simulation.device(name).address) ?? [];

export function deviceCalled(name: string) {
  const [{ btAddr, pid, cid }] = entriesOf(name);
  return { btAddr, pid, cid };
}

export const lightOf = (name: string, unit = 0) => simulation.device(name).units[unit].light;

/** The indexes of the keys that a newer panel holds. */
export const boundKeys = (name: string) =>
  Object.keys(simulation.device(name).settings).flatMap(key => (key.startsWith('place') ? [Number(key.slice(5))] : []));

/** The parameters of the screen that was opened last. */
export const handedOn = () => navigation.navigate.mock.lastCall?.[1];
