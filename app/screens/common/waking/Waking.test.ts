import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { type Navigation, Screen } from '../../../core/screen/Screen';
import { getButtonSetting } from '../../../mesh/buttons/buttons';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { joinFurnishedHome, said } from '../../testing';
import { hearDevice } from '../reading/hearDevice';
import { type SleeperKind, Waking } from './Waking';

let remote: string;
let lives: { end(): void }[];

class Asking extends Screen {
  state = {};
  readonly waking = new Waking(this);
  readonly ask = jest.fn(() => getButtonSetting(remote));
}

function open(kind: SleeperKind = 'panel') {
  const screen = new Asking(undefined, {} as Navigation);
  hearDevice(screen, remote, appEvents, { get_button_config: () => screen.waking.answered() });
  screen.waking.start(remote, kind, kind === 'controller' ? {} : { ask: screen.ask });
  lives = [screen, ...lives];
  return screen;
}

const pass = (seconds: number) => jest.advanceTimersByTimeAsync(1000 * seconds);

async function openAwake(kind?: SleeperKind) {
  const screen = open(kind);
  simulation.press(remote);
  await pass(0.5);
  return screen;
}

beforeEach(() => {
  jest.useFakeTimers();
  lives = [joinFurnishedHome()];
  remote = mesh.addressOf('Remote');
});
afterEach(() => {
  for (const life of lives) life.end();
});

test('asks every second until a press wakes the device, keeps it awake, and gives up after 250 s', async () => {
  const { waking, ask } = open();
  await pass(2);
  simulation.press(mesh.addressOf('Large remote'));
  await pass(0.5);
  expect([waking.isPrompting, ask.mock.calls.length]).toEqual([true, 3]);

  simulation.press(remote);
  await pass(0.2);
  ask.mockClear();
  await pass(240);
  expect([waking.isPrompting, waking.version, simulation.isAwake(remote)]).toEqual([false, '61725 1.8', true]);
  expect(ask).not.toHaveBeenCalled();

  await pass(100);
  expect([waking.isPrompting, simulation.isAwake(remote)]).toEqual([true, false]);
  waking.close();
  expect([waking.needsAwake(), waking.isPrompting]).toEqual([false, true]);
  simulation.press(remote);
  await pass(1);
  expect([waking.isPrompting, waking.needsAwake()]).toEqual([false, true]);
});

test('screens above each other share it, and it sleeps after the last of them and their work', async () => {
  const lower = await openAwake();
  const upper = open();
  expect([upper.waking.isPrompting, upper.waking.version]).toEqual([false, '61725 1.8']);
  upper.end();
  lower.waking.during(new Promise(resolve => setTimeout(resolve, 5000)));
  lower.end();
  await pass(4);
  expect(simulation.isAwake(remote)).toBe(true);
  await pass(2);
  expect(simulation.isAwake(remote)).toBe(false);
});

test('a screen that takes the place of another finds it awake', async () => {
  const first = await openAwake();
  first.waking.handOver();
  first.end();
  const { waking } = open();
  await pass(10);
  expect([waking.isPrompting, simulation.isAwake(remote)]).toEqual([false, true]);
});

test('the user is asked when a device that was awake stays silent', async () => {
  await openAwake();
  simulation.silence(remote);
  const { waking } = open();
  await pass(4);
  expect(waking.isPrompting).toBe(true);
});

test('out of the network nobody is asked to wake it before the phone is back', async () => {
  simulation.walkAway();
  await pass(1);
  said();
  const { waking } = open();
  expect([waking.isPrompting, said()]).toEqual([false, 'Please join the network first']);
  const back = async (isBack: boolean) => {
    simulation.walkAway(!isBack);
    await pass(1);
    return waking.isPrompting;
  };
  expect([await back(true), await back(false), await back(true)]).toEqual([true, false, true]);

  waking.close();
  expect([await back(false), await back(true)]).toEqual([false, false]);
});

test('nobody is told to join the network that the phone has left for an update', async () => {
  const { waking } = await openAwake();
  jest.replaceProperty(constant, 'IS_UPDATE', true);
  simulation.walkAway();
  said();
  await pass(300);
  expect([waking.isPrompting, said()]).toEqual([false, undefined]);
  jest.restoreAllMocks();
  simulation.walkAway(false);
  await pass(1);
  expect(waking.isPrompting).toBe(true);
});

test('old firmware is pointed out once', async () => {
  simulation.device(remote).profileVersion = 0;
  await openAwake();
  expect(said()).toBe('For a better experience, please update the firmware.');
  await pass(26);
  expect(said()).toBeUndefined();
});

test('a controller is pinged for as long as it answers, without a prompt and without sleep', async () => {
  expect(open('controller').waking.isPrompting).toBe(false);
  lives.shift()?.end();
  const screen = await openAwake('controller');
  await pass(400);
  screen.end();
  expect([screen.waking.isPrompting, simulation.isAwake(remote)]).toEqual([false, true]);
});
