import { appEvents } from '../../core/events';
import { defaultRhythm } from '../../core/home/groups';
import { currentNet } from '../../core/home/homes';
import { Loading } from '../../core/screen/Loading';
import { astroTexts } from '../../mesh/rhythm/astro';
import { meshEvents } from '../../platform/mesh';
import { sourceOf } from '../../platform/mesh/simulated/radio';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { mesh } from '../../platform/mesh/simulated/testing';
import { recordCalls } from '../../platform/mesh/testing';
import { sunTimesAt } from '../common/homePosition';
import { choosing, namesOf } from '../common/targets/testing';
import { said } from '../testing';
import { RhythmSyncDevices } from './RhythmSyncDevices';
import { entryOf, held, inFurnishedHome, navigation, open, pass } from './testing';

inFurnishedHome();

const COPIED = [1, [0, 0, 0, 0, 1322, 0]];

async function choose(names: string[], isCircle = true) {
  const data = defaultRhythm();
  const rhythm = { isCircle, data, astroList: astroTexts(data), sunTimes: sunTimesAt() };
  const screen = await open(RhythmSyncDevices, { ...rhythm, longitude: 11.6, latitude: 48.1, key: 'editor' });
  choosing(screen.chooser).press(...names);
  return screen;
}

const answer = (name: string, event: 'onDynamicStatus' | 'onAstroRegStatus') =>
  meshEvents.emit(event, { ...sourceOf(simulation.device(mesh.addressOf(name))), status: 0, enable: 1, astroList: [] });

test('a room and a group get it at once; a silent lamp is named after three tries', async () => {
  simulation.silence(mesh.addressOf('Spotlights'));
  const screen = await choose(['Kitchen', 'Sofa lights', 'Spotlights', 'Bedroom lamp']);
  screen.confirm();
  await pass(8900);
  expect([Loading.tip.value, screen.state.failed]).toEqual(['loading_tip2', []]);
  await pass(200);
  expect([Loading.tip.value, namesOf(screen.state.failed)]).toEqual([undefined, ['Spotlights']]);
  expect(['Dining lamp', 'Sofa left', 'Bedroom lamp'].map(name => held(name))).toEqual([COPIED, COPIED, COPIED]);
  const stored = ['Dining lamp', 'Sofa left', 'Spotlights', 'Floor lamp'].map(name => !!entryOf(name)?.isRhythmOpen);
  expect(stored).toEqual([true, true, false, false]);

  expect(navigation.goBackFrom).not.toHaveBeenCalled();
  screen.finish();
  expect(navigation.goBackFrom.mock.calls).toEqual([['editor']]);
});

test('"All devices" stands for lamps with white light and their groups, also when its messages get lost', async () => {
  const screen = await choose(['All devices']);
  simulation.lose(2);
  screen.confirm();
  await pass(5000);
  expect(['Bedroom lamp', 'Spot left'].map(name => held(name))).toEqual([COPIED, COPIED]);
  const names = ['Bedroom lamp', 'Spot left', 'Wardrobe lamp', 'Curtain', 'Motion sensor', 'Living room panel'];
  expect(names.filter(name => entryOf(name)?.isRhythmOpen)).toEqual(['Bedroom lamp', 'Spot left']);
  expect(currentNet()?.groups.find(({ name }) => name === 'Desk spots')?.isRhythmOpen).toBe(true);
  expect(navigation.goBackFrom).toHaveBeenCalledTimes(1);
});

test('a lamp that is unticked after "All devices" keeps its own', async () => {
  const screen = await choose(['All devices', 'Bedroom lamp']);
  screen.confirm();
  await pass(1000);
  expect([held('Bedroom lamp'), held('Bedside lamp')]).toEqual([[0, undefined], COPIED]);
});

test.each([
  [true, 0],
  [false, 1],
])('with the rhythm on: %s, the answer to the setting alone ends the copy %i times', async (isOn, ends) => {
  const screen = await choose(['Bedroom lamp'], isOn);
  answer('Bedroom lamp', 'onAstroRegStatus');
  recordCalls();
  screen.confirm();
  answer('Bedroom lamp', 'onDynamicStatus');
  answer('Bedroom lamp', 'onDynamicStatus');
  await pass(10);
  expect(navigation.goBackFrom).toHaveBeenCalledTimes(ends);
  answer('Bedroom lamp', 'onAstroRegStatus');
  await pass(10);
  expect(navigation.goBackFrom).toHaveBeenCalledTimes(1);
});

test('the units of one device go one after the other', async () => {
  const screen = await choose(['Reading lamp(Up light)', 'Reading lamp(Down light)']);
  const calls = recordCalls();
  const units = () => calls.flatMap(call => (call[0] === 'dynamicSet' ? [call[2]] : []));
  screen.confirm();
  expect(units()).toEqual([0]);
  answer('Reading lamp', 'onDynamicStatus');
  answer('Reading lamp', 'onAstroRegStatus');
  await pass(10);
  expect(units()).toEqual([0, 1]);
  await pass(10_000);
  expect(namesOf(screen.state.failed)).toEqual(['Reading lamp(Down light)']);
});

test('a copy goes on behind its overlay when the screen is closed, and closes no other', async () => {
  const screen = await choose(['Bedroom lamp']);
  said();
  simulation.lose(2);
  screen.confirm();
  screen.end();
  await pass(2000);
  expect(Loading.tip.value).toBe('loading_tip2');
  await pass(10_000);
  expect([held('Bedroom lamp'), said(), Loading.tip.value]).toEqual([COPIED, undefined, undefined]);
  expect(navigation.goBackFrom).not.toHaveBeenCalled();
});

test('it ends in another network', async () => {
  const screen = await choose(['Reading lamp(Up light)', 'Reading lamp(Down light)']);
  const calls = recordCalls();
  screen.confirm();
  appEvents.emit('join_mesh', '21222324');
  await pass(20_000);
  expect(calls.filter(([call]) => call === 'dynamicSet')).toHaveLength(1);
});
