import { ZiRuzUdi } from '../../platform/mesh';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { GROUPS } from '../../platform/mesh/simulated/starting/home';
import { recordCalls } from '../../platform/mesh/testing';
import { said } from '../testing';
import { nightHours } from './points';
import { Rhythm } from './Rhythm';
import { RhythmNew } from './RhythmNew';
import { entryOf, group, held, inFurnishedHome, lamp, locate, navigation, nearEquator, open, pass } from './testing';

inFurnishedHome();

const bedside = () => ({ ...lamp('Bedside lamp'), pid: 81, cid: 32771 });

function clockOf(btAddr: string) {
  const time = new Date(Date.now() + simulation.device(btAddr).clockOffset);
  return 60 * time.getHours() + time.getMinutes();
}

test("a preview sets the lamp's clock to its side of the day, bedtime goes out as the night light, and closing sets the clock back", async () => {
  jest.setSystemTime(new Date(2030, 2, 3, 14, 0));
  locate(nearEquator());
  const screen = await open(Rhythm, bedside());
  const clock = () => clockOf(bedside().controlId);
  expect(clock()).toBe(419);
  screen.select(2);
  expect(clock()).toBe(1139);

  screen.pressSwitch();
  screen.setBedtime(23 * 60 + 30);
  screen.done();
  await pass(100);
  expect(held('Bedside lamp')).toEqual([1, [0, 0, 0, 0, 1412, 0]]);
  expect(entryOf('Bedside lamp')?.rhythmData?.map(({ time, flag }) => time || flag)).toEqual([
    false,
    false,
    true,
    '23:30',
    false,
    false,
  ]);
  screen.end();
  expect(clock()).toBe(14 * 60);

  const again = await open(Rhythm, bedside());
  expect([again.isOn, again.points[3].time]).toEqual([true, '23:30']);
});

test('a group is loaded from the home, and of the times of a dial only bedtime stays', async () => {
  locate(nearEquator());
  const dial = await open(RhythmNew, group(GROUPS.deskSpots));
  dial.pressSwitch();
  dial.moveHandle(1380, 3);
  dial.done();
  await pass(2000);
  const screen = await open(Rhythm, { ...group(GROUPS.deskSpots), pid: 0, cid: 0 });
  screen.done();
  expect(held('Spot left')).toEqual([1, [0, 0, 0, 0, 1382, 0]]);
});

test('without a position nothing is read, written or tested', async () => {
  const calls = recordCalls();
  const screen = await open(Rhythm, bedside());
  screen.test();
  screen.done();
  screen.leave();
  expect(calls.filter(([call]) => /^(dynamic|astro)/.test(call))).toEqual([]);
  expect([said(), screen.copyOffer.isOpen]).toEqual(['Please turn on targeting', false]);
  expect(navigation.goBack).toHaveBeenCalled();
});

test('the loop test follows its write, and ends with the screen', async () => {
  locate(nearEquator());
  const screen = await open(Rhythm, { ...bedside(), pid: 63 });
  const fastRun = jest.spyOn(ZiRuzUdi, 'dynamicFastSet');
  screen.test();
  expect(fastRun).not.toHaveBeenCalled();
  await pass(100);
  expect(held('Bedside lamp')[0]).toBe(1);
  screen.end();
  expect(fastRun.mock.calls.map(([, , start]) => start)).toEqual([1, 0]);
});

test.each([
  [{ sunRiseTime: 190, sunSetTime: 1270 }, 22, [0, 1, 2, 22, 23]],
  [{ sunRiseTime: 70, sunSetTime: 1390 }, 22, [0, 22]],
])('the wheel has the dark hours, and the one that is set', (sun, hour, hours) => {
  expect(nightHours(sun, hour)).toEqual(hours);
});
