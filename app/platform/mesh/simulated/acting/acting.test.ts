/*
 * Drives the simulated mesh through the same door that the app uses, on a fake clock that starts
 * on a Monday at noon. Before each test the world is started and the home network joined. A test
 * then causes something through `ZiRuzUdi` or `simulation`, lets fake seconds pass, and compares
 * the lights in the simulation or the events heard on `meshEvents`. Nothing that waits for a timer
 * happens until `pass` moves the clock.
 */
import { meshEvents, simulatedLan, ZiRuzUdi } from '../..';
import type { MeshEvents } from '../../contract';
import { addressBytes } from '../bytes';
import { EVERY_UNIT, EVERYBODY } from '../radio';
import { scheduler } from '../scheduler';
import { simulation } from '../simulation';
import { GROUPS, HOME, NETWORKS } from '../startingWorld';
import { mesh } from '../testing';
import { passMinute } from './surroundings';

/**
 * Months count from 0, so this is 7 January 2030, in local time.
 */
const MONDAY_NOON = new Date(2030, 0, 7, 12, 0);

/**
 * The async variant also lets promises settle between timers, which code that awaits in the
 * simulation would need.
 */
const pass = (seconds: number) => jest.advanceTimersByTimeAsync(1000 * seconds);
const bytesOf = (name: string) => addressBytes(mesh.addressOf(name));

/**
 * Reads the first unit only. The full level 65535 gives 100, 32750 gives 50 and 6550 gives 10; a
 * light that is off counts as 0, whatever level it remembers.
 */
function percentOf(name: string) {
  const { on, level } = simulation.device(name).units[0].light;
  return on ? Math.floor(level / 655) : 0;
}

async function join({ id, password, name } = HOME) {
  ZiRuzUdi.switchNet(id, password, name, true);
  await pass(1);
}

/** The events of that name which something causes. */
async function heard<Name extends keyof MeshEvents>(name: Name, cause: () => void) {
  // Subscribes before the cause, so that events sent at once are caught too, and listens for one
  // more second. Whatever comes later is missed.
  const events: MeshEvents[Name][] = [];
  const subscription = meshEvents.addListener(name, event => events.push(event));
  cause();
  await pass(1);
  subscription.remove();
  return events;
}

beforeEach(async () => {
  // The clock is replaced before the world starts, so that its timers are fake ones and its time
  // of day is noon.
  jest.useFakeTimers({ now: MONDAY_NOON });
  mesh.start();
  await join();
});

describe('a sensor', () => {
  // Each row has the seconds that the light is held, then the percentages while held, just after,
  // and at the end. The night light shows the same 20 in the first two.
  test.each([
    ['Wardrobe sensor', 'Wardrobe lamp', 60, [70, 50, 0]],
    ['Presence sensor', 'Night light left', 30, [20, 20, 0]],
    ['Radar sensor', 'Desk lamp', 300, [100, 0, 0]],
    ['Terrace sensor', 'Dining lamp', 600, [55, 50, 0]],
  ])('%s has %s hold its light, dim and go out', async (sensor, lamp, seconds, levels) => {
    simulation.trigger(sensor);
    // Samples lie one second before the hold ends, one after, and eleven after: for the wardrobe
    // at 59, 61 and 71 seconds. The colour strip, which none of these sensors lights, must still
    // be at 60.
    await pass(seconds - 1);
    const held = percentOf(lamp);
    await pass(2);
    const dimmed = percentOf(lamp);
    await pass(10);
    expect([held, dimmed, percentOf(lamp), percentOf('Colour strip')]).toEqual([...levels, 60]);
  });

  test('leaves a lamp alone that has been set by hand since', async () => {
    simulation.trigger('Wardrobe sensor');
    ZiRuzUdi.levelSet(bytesOf('Wardrobe lamp'), 0, 6550, 0, 0, 2);
    // Well past the 71 seconds at which the lamp is out in the test above, so a fade still pending
    // would show as 0.
    await pass(100);
    expect(percentOf('Wardrobe lamp')).toBe(10);
  });

  // Columns: title, kind of rule, lux limit, window as start hour, start minute, end hour and end
  // minute, and the percentage expected. From 22:00 to 12:30 includes noon only if the window is
  // taken to run past midnight.
  test.each<[string, number, number, [number, number, number, number], number]>([
    ['by day', 2, 0, [0, 0, 0, 0], 70],
    ['at night', 3, 0, [0, 0, 0, 0], 0],
    ['within hours that pass midnight', 1, 0, [22, 0, 12, 30], 70],
    ['at other hours', 1, 0, [13, 0, 14, 0], 0],
    ['below 100 lux', 0, 100, [0, 0, 0, 0], 0],
  ])('obeys at noon a rule that lets it act %s', (_, kind, lux, window, level) => {
    ZiRuzUdi.sensorMotionActiveLimitAdd(
      bytesOf('Wardrobe lamp'),
      0,
      kind,
      lux,
      bytesOf('Wardrobe sensor'),
      ...window,
      1,
    );
    simulation.trigger('Wardrobe sensor');
    // Read without letting time pass: a sensor that may act does so within `trigger`.
    expect(percentOf('Wardrobe lamp')).toBe(level);
  });

  test('does nothing while its sensing is off, nor to the groups that it was merely told of', () => {
    ZiRuzUdi.vendorSend(bytesOf('Kitchen sensor'), 0, 5, [16, 0, 3]);
    simulation.trigger('Kitchen sensor');
    ZiRuzUdi.sensorSettingOnoffSet(bytesOf('Pantry lamp'), 0, 1, 0, 0);
    simulation.trigger('Pantry lamp');
    // One look serves both triggers: had either lit the lamp, it would not be at 0.
    expect(percentOf('Pantry lamp')).toBe(0);
  });

  test('in a lamp with a day plan gives the levels of the hour', async () => {
    await join(NETWORKS.warehouse);
    // Sets the time of day without firing any timer.
    jest.setSystemTime(new Date(2030, 0, 7, 19, 0));
    simulation.trigger('Aisle 1');
    const lit = percentOf('Aisle 1');
    await pass(61);
    expect([lit, percentOf('Aisle 1')]).toEqual([80, 20]);
  });
});

test('a lamp follows its rhythm until it is given another light', async () => {
  ZiRuzUdi.onoffSetGroup(GROUPS.deskSpots, 1, 0, 0, 0);
  expect(percentOf('Spot left')).toBe(100);
  ZiRuzUdi.levelSet(bytesOf('Spot right'), 0, 6550, 0, 0, 2);
  jest.setSystemTime(new Date(2030, 0, 7, 15, 0));
  // Called by hand, because moving the system time runs no timers. At 15:00 the left spot follows
  // its rhythm down to 75, while the right one keeps the 10 it was given.
  passMinute();
  expect([percentOf('Spot left'), percentOf('Spot right')]).toEqual([75, 10]);
});

test('a lamp runs through its day in a minute, and returns to its light', async () => {
  ZiRuzUdi.dynamicFastSet(bytesOf('Dining lamp'), 0, 1, 1);
  const atMidnight = percentOf('Dining lamp');
  // A day in 60 seconds makes 2.5 seconds an hour, so 30 seconds after midnight it is noon.
  await pass(30);
  const atNoon = percentOf('Dining lamp');
  ZiRuzUdi.dynamicFastSet(bytesOf('Dining lamp'), 0, 0, 1);
  // A full minute more, so that a run which had not really stopped would have moved the light away
  // from 65.
  await pass(60);
  expect([atMidnight, atNoon, percentOf('Dining lamp')]).toEqual([5, 100, 65]);
});

test('lamps answer a scene at once, and take it after their delays, unless they are given another light before', async () => {
  const lamps = ['Floor lamp', 'Shelf lamp', 'Piano lamp'];
  for (const [place, name] of lamps.entries()) {
    ZiRuzUdi.levelSet(bytesOf(name), 0, 32750, 0, 0, 2);
    // The scene stores the light of the moment, here 50 percent, with a delay of 1 for the first
    // lamp and 50 for the others. Each lamp is then switched off, so that the recall can be seen.
    ZiRuzUdi.sceneAdd(bytesOf(name), 0, 7, 0, [1, 50, 50][place], 1);
    ZiRuzUdi.onoffSet(bytesOf(name), 0, 0, 0, 0, 2);
  }
  const answers = await heard('onSceneRecallStatus', () => ZiRuzUdi.sceneRecall(EVERYBODY, EVERY_UNIT, 7, 0, 0, 0));
  // `heard` has let one second pass: the short delay is over, the long ones are not, yet all three
  // lamps have answered.
  const early = lamps.map(percentOf);
  // Falls within the delay of the piano lamp, whose pending scene must then not overwrite the 10
  // percent.
  ZiRuzUdi.levelSet(bytesOf('Piano lamp'), 0, 6550, 0, 0, 2);
  await pass(5);
  expect([answers.length, early, lamps.map(percentOf)]).toEqual([3, [50, 0, 0], [50, 50, 10]]);
});

test('where time passes, a curtain can be stopped on its way', async () => {
  scheduler.pace = 1;
  // As sixteen bits, -1 is 65535, the highest level.
  ZiRuzUdi.levelSet(bytesOf('Curtain'), 0, -1, 0, 0, 2);
  await pass(1.7);
  ZiRuzUdi.vendorSend(bytesOf('Curtain'), 0, 4099, []);
  // Long enough for the curtain to run on if it had not been stopped; it must still stand at 40.
  await pass(10);
  expect(percentOf('Curtain')).toBe(40);
  ZiRuzUdi.onoffSet(bytesOf('Curtain'), 0, 0, 0, 0, 2);
  await pass(3);
  expect(percentOf('Curtain')).toBe(0);
});

test('where time passes, somebody wakes a battery device that is asked for', async () => {
  scheduler.pace = 1;
  simulation.keepAsleep('Door sensor');
  for (const name of ['Remote', 'Door sensor']) ZiRuzUdi.pingLowPower(bytesOf(name));
  // The large remote is sent to sleep before everybody is asked for, and must not be awake at the
  // end. The window sensor is reached by the call to all alone.
  ZiRuzUdi.lowPowerGoSleep(bytesOf('Large remote'), 3);
  ZiRuzUdi.pingLowPowerAll();
  await pass(5);
  const names = ['Remote', 'Window sensor', 'Door sensor', 'Large remote'];
  expect(names.filter(simulation.isAwake)).toEqual(['Remote', 'Window sensor']);
});

describe('a platform gateway', () => {
  async function ask(method: string, host: string, body?: object) {
    // The request is made first and awaited only after a second has passed, since an answer that
    // hangs on a fake timer would otherwise never come.
    const answer = simulatedLan?.(method, `http://${host}:9090/scene/config`, body);
    await pass(1);
    return answer;
  }

  async function hostOf(name: string) {
    const [{ ip }] = await heard('onIpCurrentGet', () => ZiRuzUdi.getIpInfo(bytesOf(name)));
    return ip.slice(0, 4).join('.');
  }

  test('serves its document at its own address, as long as it has a voice', async () => {
    const document = { result: expect.objectContaining({ bridgeName: 'Home bridge' }) };
    const first = await hostOf('Platform gateway');
    expect([await ask('GET', first), await ask('GET', await hostOf('Wi Fi gateway'))]).toEqual([document, undefined]);
    ZiRuzUdi.setIpStatic(bytesOf('Platform gateway'), [10, 0, 0, 5, 10, 0, 0, 1, 255, 0, 0, 0], 0);
    // After the change the old address must fall silent and the new one serve the document.
    expect([await ask('GET', first), await ask('GET', '10.0.0.5')]).toEqual([undefined, document]);
    simulation.silence('Platform gateway');
    expect(await ask('GET', '10.0.0.5')).toBeUndefined();
  });

  test('fires its timers, and one for once only once', async () => {
    const target = `${mesh.addressOf('Floor lamp').replaceAll(':', '')}0001`;
    const config = JSON.stringify({
      schedule: [{ onoff: true, id: 0, dateType: 'once', date: [], hour: 12, minute: 0, sceneID: 0 }],
      advancedScene: [{ id: 0, actions: [{ type: 'single', target, action: 'hsl', parameter: [32750, 100, 65535] }] }],
    });
    expect(await ask('POST', await hostOf('Platform gateway'), { config })).toEqual({ success: true });
    // The few seconds spent so far leave the clock within 12:00, the minute of the timer.
    passMinute();
    expect(simulation.device('Floor lamp').units[0].light).toMatchObject({ on: true, level: 32750, hue: 100 });
    ZiRuzUdi.onoffSet(bytesOf('Floor lamp'), 0, 0, 0, 0, 2);
    // Still the same minute, so the timer would match again and relight the lamp if it had not
    // been used up.
    passMinute();
    expect(percentOf('Floor lamp')).toBe(0);
  });
});

describe('what goes wrong', () => {
  test('a device that refuses keeps what it had, says so, and can still be read and switched', async () => {
    const panel = bytesOf('Living room panel');
    simulation.refuse('Living room panel');
    const replies = await heard('onVendorDataReceived', () => {
      ZiRuzUdi.vendorSend(panel, 0, 32762, [0, 131, 0]);
      ZiRuzUdi.vendorSend(panel, 0, 5, [72, 255]);
      ZiRuzUdi.vendorSend(panel, 0, 32761, [0]);
      ZiRuzUdi.onoffSet(panel, 0, 1, 0, 0, 2);
    });
    // Two refused writes, then a read: its middle value is still 255, not the 131 that the first
    // write carried. Switching on works all the same.
    expect(replies.map(({ data }) => data)).toEqual([[9], [73, 1], [0, 255, 0]]);
    expect(percentOf('Living room panel')).toBe(100);
  });

  test.each(['commands', 'answers'])('a seed loses the same share of %s each time', async what => {
    const answered = async () => {
      // Setting the seed again restarts the sequence of losses, so each round begins alike.
      simulation.loseShares({ [what]: 0.2, seed: 7 });
      const replies = await heard('onDeviceNameChanged', () => {
        for (let count = 0; count < 200; count++) ZiRuzUdi.deviceNameSet(lamp, String(count));
      });
      return replies.map(({ name }) => name);
    };
    const lamp = bytesOf('Floor lamp');
    const first = await answered();
    // Of 200 commands a fifth is lost, which leaves about 160. The names are the running count, so
    // equal lists mean that the very same ones were lost, not just as many.
    expect(first.length).toBeGreaterThan(140);
    expect(first.length).toBeLessThan(180);
    expect(await answered()).toEqual(first);
  });

  test('the phone goes out of range and returns by itself', async () => {
    expect(await heard('onMeshStatus', simulation.walkAway)).toEqual([0]);
    ZiRuzUdi.onoffSet(bytesOf('Floor lamp'), 0, 1, 0, 0, 2);
    // Out of range, joining reports 3 and then 2, and the lamp has not obeyed. Once back, 3 and 1
    // come without another call to join.
    expect([await heard('onMeshStatus', ZiRuzUdi.joinNet), percentOf('Floor lamp')]).toEqual([[3, 2], 0]);
    expect(await heard('onMeshStatus', () => simulation.walkAway(false))).toEqual([3, 1]);
  });

  test('a new network may have an empty password', async () => {
    expect(await heard('onMeshStatus', () => ZiRuzUdi.switchNet('10101010', '', 'Open', true))).toEqual([3, 1]);
  });
});
