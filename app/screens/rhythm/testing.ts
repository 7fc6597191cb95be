import { constant } from '../../core/constant';
import { currentNet } from '../../core/home/homes';
import { SyncStorage } from '../../core/SyncStorage';
import type { Navigation, Screen } from '../../core/screen/Screen';
import { mountScreen } from '../../core/screen/testing';
import * as location from '../../platform/location';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { mesh } from '../../platform/mesh/simulated/testing';
import { joinFurnishedHome } from '../testing';

export const navigation = { key: 'editor', navigate: jest.fn(), goBack: jest.fn(), goBackFrom: jest.fn() };

export const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);

/** Where the sun rises at 07:00 and sets at 19:00 all year, by the clock of whoever runs the tests. */
export const nearEquator = () => ({ longitude: -15 - new Date().getTimezoneOffset() / 4 + 0.01, latitude: 0.001 });

/** The phone finds itself there after so many ms. */
export function locate(position: location.Position, ms = 0) {
  const found = () => new Promise<location.Position>(resolve => setTimeout(resolve, ms, position));
  jest.spyOn(location, 'currentPosition').mockImplementation(found);
}

let opened: { end(): void }[] = [];

/** Every test of the file begins in the furnished home, whose position nobody knows yet. */
export function inFurnishedHome() {
  beforeEach(async () => {
    jest.useFakeTimers();
    jest.clearAllMocks();
    locate('refused');
    opened = [joinFurnishedHome()];
    await pass(0);
    for (const prefix of ['', constant.UUID]) SyncStorage.putValue(`${prefix}longitude`, '');
  });
  afterEach(() => {
    for (const screen of opened) screen.end();
    jest.clearAllTimers();
  });
}

export async function open<Params, S extends Screen<Params>>(
  Class: new (params: Params, navigation: Navigation) => S,
  params: NoInfer<Params>,
  ms = 100,
) {
  const screen = mountScreen(Class, params, navigation);
  opened.push(screen);
  if (ms > 0) await pass(ms);
  return screen;
}

export const lamp = (name: string) => ({ controlId: mesh.addressOf(name), isGroup: false, unitIndex: 0 });
export const group = (controlId: number) => ({ controlId, isGroup: true, unitIndex: 0 });

const unitOf = (name: string, index = 0) => simulation.device(mesh.addressOf(name)).units[index];

/** What a lamp holds: whether its rhythm is on, and the minutes of its points. */
export function held(name: string, index = 0) {
  const { rhythm = 0, astroPoints } = unitOf(name, index).settings;
  return [rhythm, astroPoints?.map(({ offsetMinute }) => offsetMinute)];
}

export const entryOf = (name: string) => currentNet()?.devices.find(({ btAddr }) => btAddr === mesh.addressOf(name));
