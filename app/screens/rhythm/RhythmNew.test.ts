import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { currentNet } from '../../core/home/homes';
import { dimRow } from '../../devices/rowControl';
import { macAddress } from '../../mesh/delivery';
import { leaveNetwork } from '../../mesh/joinHome';
import { ZiRuzUdi } from '../../platform/mesh';
import { defaultPoints } from '../../platform/mesh/simulated/acting/rhythm';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { GROUPS } from '../../platform/mesh/simulated/starting/home';
import { mesh } from '../../platform/mesh/simulated/testing';
import { recordCalls } from '../../platform/mesh/testing';
import { FINAL } from '../colour/lamp';
import { said } from '../testing';
import { handlesOf, RANGES } from './points';
import { RhythmNew } from './RhythmNew';
import { entryOf, group, held, inFurnishedHome, lamp, locate, navigation, nearEquator, open, pass } from './testing';

inFurnishedHome();

const timesOf = ({ points }: RhythmNew) => points.map(({ time }) => time);

function setLevel(screen: RhythmNew, point: number, level: number) {
  screen.editPoint(point);
  screen.setLevel(level, FINAL);
  screen.close();
}

test('a rhythm with bedtime at midnight comes back from the lamp as it was set', async () => {
  locate(nearEquator());
  const screen = await open(RhythmNew, lamp('Bedroom lamp'));
  screen.pressSwitch();
  screen.moveHandle(1440, 3);
  setLevel(screen, 1, 80);
  setLevel(screen, 4, 12);
  screen.done();
  await pass(1000);
  screen.copyOffer.decline();
  screen.end();
  expect(held('Bedroom lamp')).toEqual([1, [419, 720, 1139, 1440, 1442, 417]]);
  expect(entryOf('Bedroom lamp')).toMatchObject({ isRhythmOpen: true, rhythmData: screen.points });

  Object.assign(entryOf('Bedroom lamp') ?? {}, { isRhythmOpen: false, rhythmData: [] });
  const again = await open(RhythmNew, lamp('Bedroom lamp'));
  expect([again.isOn, timesOf(again)[3]]).toEqual([true, '24:00']);
  expect(again.points.map(({ level }) => level)).toEqual([30, 80, 50, 10, 12, 12]);
});

test('without a position a running rhythm is read all the same', async () => {
  const screen = await open(RhythmNew, lamp('Sun lamp'));
  expect([screen.isOn, timesOf(screen)]).toEqual([true, ['06:30', '12:00', '18:00', '22:00', '22:02', '06:28']]);
});

test('an answer and a position that come late fill only what the user has left alone', async () => {
  locate(nearEquator(), 3000);
  const screen = await open(RhythmNew, lamp('Sun lamp'), 0);
  screen.moveHandle(300, 0);
  setLevel(screen, 3, 44);
  await pass(4000);
  expect(timesOf(screen)).toEqual(['05:00', '12:00', '18:59', '22:00', '22:02', '04:58']);
  expect(screen.points.map(({ level }) => level)).toEqual([30, 100, 50, 44, 5, 5]);
});

test.each([
  ['midnight sun', 5],
  ['polar night', 11],
])('in the %s the handles stay within their ranges', async (_, month) => {
  jest.setSystemTime(new Date(2030, month, 21));
  locate({ ...nearEquator(), latitude: 78 });
  const { points } = await open(RhythmNew, lamp('Bedroom lamp'));
  const [sunrise, , sunset] = handlesOf(points);
  expect([sunrise, sunset]).toEqual(month === 5 ? [RANGES[0][0], RANGES[2][1]] : [RANGES[0][1], RANGES[2][0]]);
});

describe('of a running rhythm that follows the sun', () => {
  const settings = () => JSON.stringify(simulation.device('Sun lamp').units[0].settings);

  async function follow() {
    const first = await open(RhythmNew, lamp('Sun lamp'));
    first.end();
    Object.assign(entryOf('Sun lamp') ?? {}, { isRhythmOpen: undefined, rhythmData: [] });
    ZiRuzUdi.astroRegSet(
      macAddress(mesh.addressOf('Sun lamp')),
      0,
      defaultPoints.map(point => JSON.stringify(point)),
      1,
    );
    await pass(100);
    locate(nearEquator());
    return settings();
  }

  test.each(['done', 'leave'] as const)('%s without an edit changes nothing in the lamp', async way => {
    const before = await follow();
    const screen = await open(RhythmNew, lamp('Sun lamp'));
    screen.editPoint(1);
    screen[way]();
    await pass(2000);
    expect(settings()).toBe(before);
  });

  test('a new level leaves its times to the sun', async () => {
    await follow();
    const screen = await open(RhythmNew, lamp('Sun lamp'));
    setLevel(screen, 1, 80);
    screen.done();
    await pass(2000);
    expect(held('Sun lamp')).toEqual([1, [0, 0, 0, 0, 1322, 0]]);
  });

  test('nothing is written until the lamp has told it', async () => {
    const before = await follow();
    simulation.silence('Sun lamp');
    const screen = await open(RhythmNew, lamp('Sun lamp'));
    simulation.silence('Sun lamp', false);
    for (const press of [screen.test, screen.done]) {
      press();
      expect(said()).toBe('The lamp has not answered yet. Please try again in a moment.');
    }
    await pass(100);
    expect([settings(), screen.isOn]).toEqual([before, true]);
  });

  test('a lamp that falls silent is told as failed, and takes all of it the next time', async () => {
    const screen = await open(RhythmNew, lamp('Sun lamp'));
    screen.moveHandle(300, 0);
    simulation.silence('Sun lamp');
    screen.done();
    await pass(10_000);
    expect([said(), screen.copyOffer.isOpen]).toEqual(['Operation failed', false]);
    simulation.silence('Sun lamp', false);
    screen.done();
    await pass(2000);
    expect([held('Sun lamp'), screen.copyOffer.isOpen]).toEqual([[1, [300, 720, 1080, 1320, 1322, 298]], true]);
  });
});

describe('leaving without saving', () => {
  const spots = group(GROUPS.deskSpots);

  test("keeps a group's running rhythm, in its members and in the home", async () => {
    const first = await open(RhythmNew, spots);
    first.pressSwitch();
    first.moveHandle(1500, 3);
    first.done();
    await pass(1000);

    const screen = await open(RhythmNew, spots);
    screen.moveHandle(1260, 3);
    expect([screen.backPressed(), screen.state.dialog]).toEqual([true, 'leave']);
    screen.leave();
    await pass(1000);
    expect(held('Spot right')).toEqual([1, [390, 720, 1080, 60, 62, 388]]);
    const kept = { isRhythmOpen: true, rhythmData: first.points };
    expect([
      entryOf('Spot left'),
      currentNet()?.groups.find(({ groupId }) => groupId === spots.controlId),
    ]).toMatchObject([kept, kept]);
    expect(navigation.goBack).toHaveBeenCalled();
  });

  test.each([
    ['a group', () => spots, 'Spot left'],
    ['a lamp that is silent', () => lamp('Sun lamp'), 'Sun lamp'],
  ])('sends and stores nothing for %s of which nothing is known', async (_, target, name) => {
    const { controlId } = lamp(name);
    simulation.silence(controlId);
    const screen = await open(RhythmNew, target());
    const before = JSON.stringify(currentNet());
    const calls = recordCalls();
    screen.leave();
    await pass(1000);
    expect(calls.filter(([call]) => /^(dynamic|astro)/.test(call))).toEqual([]);
    expect(JSON.stringify(currentNet())).toBe(before);
  });
});

test('a rhythm that is switched off is written without its points', async () => {
  const screen = await open(RhythmNew, lamp('Sun lamp'));
  screen.pressSwitch();
  expect([screen.state.dialog, screen.isOn]).toEqual(['switchOff', true]);
  screen.switchOff();
  screen.done();
  await pass(1000);
  expect([held('Sun lamp'), entryOf('Sun lamp')?.isRhythmOpen]).toEqual([[0, undefined], false]);
});

test('whoever switches a rhythm on where nothing keeps the time is told', async () => {
  const screen = await open(RhythmNew, lamp('Bedroom lamp'));
  constant.IS_SET_TIME_SWITCH = false;
  screen.pressSwitch();
  expect([screen.state.dialog, screen.isOn]).toEqual(['timeNode', true]);
});

test('points that are still to be sent stay out of the next network', async () => {
  const screen = await open(RhythmNew, group(GROUPS.deskSpots));
  screen.pressSwitch();
  const calls = recordCalls();
  screen.done();
  appEvents.emit('join_mesh', '21222324');
  await pass(1000);
  expect(calls.map(([call]) => call)).not.toContain('astroRegSetGroup');
});

test('points that are set while the rhythm is off hold, until the lamp tells others', async () => {
  const set = await open(RhythmNew, lamp('Bedroom lamp'));
  setLevel(set, 1, 70);
  set.done();
  await pass(1000);
  set.end();

  const again = await open(RhythmNew, lamp('Bedroom lamp'));
  expect([again.isOn, again.points[1].level]).toEqual([false, 70]);
  again.end();
  simulation.device(lamp('Bedroom lamp').controlId).units[0].settings.astroPoints = defaultPoints.map(point => ({
    ...point,
    funcPara: defaultPoints[0].funcPara,
  }));
  expect((await open(RhythmNew, lamp('Bedroom lamp'))).points[1].level).toBe(30);
});

test('they hold also when the user comes back from copying them, and leaves', async () => {
  const screen = await open(RhythmNew, lamp('Bedroom lamp'));
  setLevel(screen, 1, 70);
  screen.done();
  await pass(1000);
  screen.copyOffer.accept();
  screen.leave();
  await pass(1000);
  expect(entryOf('Bedroom lamp')?.rhythmData?.[1].level).toBe(70);
});

test('a group’s rhythm reaches the lamp that missed it; a silent one is named, and the home doesn’t note it there', async () => {
  const spots = ['Spot left', 'Spot right'];
  const screen = await open(RhythmNew, group(GROUPS.deskSpots));
  screen.pressSwitch();
  simulation.lose(2);
  screen.done();
  await pass(5000);
  expect([spots.map(name => [held(name)].flat(2)[1]), screen.copyOffer.isOpen]).toEqual([[390, 390], true]);

  screen.copyOffer.close();
  screen.switchOff();
  simulation.silence('Spot left');
  said();
  screen.done();
  await pass(10_000);
  expect([said(), screen.copyOffer.isOpen]).toEqual(['Spot left: Device is offline', true]);
  expect(spots.map(name => entryOf(name)?.isRhythmOpen)).toEqual([true, false]);
});

describe('of a group of two dozen lamps', () => {
  const spots = group(GROUPS.deskSpots);
  const lampsOf = () => constant.ALL_DEVICES_UNITS.filter(({ isCtl }) => isCtl);
  const unitOf = ({ controlId, index }: { controlId: string; index: number }) =>
    simulation.device(controlId).units[index];

  async function done() {
    for (const lamp of lampsOf()) unitOf(lamp).groups = [...unitOf(lamp).groups, spots.controlId];
    ZiRuzUdi.allDevicesGroup();
    const screen = await open(RhythmNew, spots);
    screen.pressSwitch();
    screen.done();
    return screen;
  }

  test('Done takes little longer than for one lamp', async () => {
    const { copyOffer } = await done();
    await pass(2000);
    expect([lampsOf().every(lamp => unitOf(lamp).settings.rhythm === 1), copyOffer.isOpen]).toEqual([true, true]);
  });

  test('a light that is set after leaving without a Save stays', async () => {
    await done();
    await pass(5000);
    const screen = await open(RhythmNew, spots);
    screen.select(1);
    screen.leave();
    screen.end();
    await pass(700);
    dimRow({ controlId: spots.controlId, index: 0, isGroup: true }, 33, true);
    await pass(5000);
    expect(new Set(lampsOf().map(lamp => unitOf(lamp).light.level))).toEqual(new Set([33 * 655]));
  });

  test('nobody hears in another home which of its lamps are silent', async () => {
    simulation.silence('Spot left');
    const { copyOffer } = await done();
    said();
    leaveNetwork();
    await pass(20_000);
    expect([said(), copyOffer.isOpen]).toEqual([undefined, false]);
  });
});

test('a lamp that has a few points only takes six', async () => {
  simulation.device(lamp('Sun lamp').controlId).units[0].settings.astroPoints = defaultPoints.slice(0, 2);
  const screen = await open(RhythmNew, lamp('Sun lamp'));
  screen.moveHandle(300, 0);
  screen.done();
  await pass(1000);
  expect(held('Sun lamp')).toEqual([1, [300, 720, 1080, 1320, 1322, 298]]);
});

test('what is left of a Done that failed goes with leaving, also without a position', async () => {
  const screen = await open(RhythmNew, lamp('Bedroom lamp'));
  screen.pressSwitch();
  screen.done();
  await pass(100);
  simulation.silence('Bedroom lamp');
  await pass(10_000);
  simulation.silence('Bedroom lamp', false);
  expect([said(), held('Bedroom lamp')[0]]).toEqual(['Operation failed', 1]);
  screen.leave();
  await pass(1000);
  expect(held('Bedroom lamp')[0]).toBe(0);
});

describe('the loop test', () => {
  test('of a group leaves it off, also when the home knows no points', async () => {
    const spots = currentNet()?.groups.find(({ groupId }) => groupId === GROUPS.deskSpots);
    Object.assign(spots ?? {}, { isRhythmOpen: undefined, rhythmData: [] });
    const screen = await open(RhythmNew, group(GROUPS.deskSpots));
    screen.test();
    await pass(4000);
    expect(held('Spot left')[0]).toBe(1);
    screen.leave();
    await pass(1000);
    expect(held('Spot left')[0]).toBe(0);
  });

  test('of a group gives back to its lamps what runs in them', async () => {
    const own = await open(RhythmNew, lamp('Spot left'));
    own.moveHandle(300, 0);
    own.done();
    await pass(1000);
    const screen = await open(RhythmNew, group(GROUPS.deskSpots));
    screen.test();
    await pass(4000);
    screen.leave();
    await pass(2000);
    expect(['Spot left', 'Spot right'].map(name => [held(name)].flat(2)[1])).toEqual([300, 390]);
    expect(['Spot left', 'Spot right'].map(name => held(name)[0])).toEqual([1, 0]);
    expect(entryOf('Spot left')?.isRhythmOpen).toBe(true);
  });

  test('says when the lamp doesn’t take it', async () => {
    const screen = await open(RhythmNew, lamp('Bedroom lamp'));
    simulation.silence('Bedroom lamp');
    screen.test();
    await pass(10_000);
    expect([said(), screen.state.progress]).toEqual(['Operation failed', undefined]);
  });

  test('runs although the switch is off, stores nothing, and can be started again when the ring is full', async () => {
    const screen = await open(RhythmNew, lamp('Bedroom lamp'));
    screen.test();
    await pass(2700);
    expect(held('Bedroom lamp')).toEqual([1, [390, 720, 1080, 1320, 1322, 388]]);
    await pass(60_600);
    expect([screen.state.progress, entryOf('Bedroom lamp')?.isRhythmOpen ?? false]).toEqual([1, false]);
    await pass(500);
    expect(screen.state.progress).toBeUndefined();
  });

  test('leaves the rhythm off, also when a late position has the lamp asked again', async () => {
    locate(nearEquator(), 3000);
    const screen = await open(RhythmNew, lamp('Bedroom lamp'));
    screen.test();
    await pass(4000);
    expect(screen.isOn).toBe(false);
    screen.leave();
    await pass(1000);
    expect([held('Bedroom lamp')[0], entryOf('Bedroom lamp')?.isRhythmOpen]).toEqual([0, false]);
  });

  test.each([
    [2000, [0]],
    [5000, [1, 0]],
  ])('ends with the screen, %i ms after its start', async (ms, sent) => {
    const screen = await open(RhythmNew, lamp('Bedroom lamp'));
    const fastRun = jest.spyOn(ZiRuzUdi, 'dynamicFastSet');
    screen.test();
    screen.test();
    await pass(ms);
    screen.end();
    await pass(5000);
    expect(fastRun.mock.calls.map(([, , start]) => start)).toEqual(sent);
  });
});
