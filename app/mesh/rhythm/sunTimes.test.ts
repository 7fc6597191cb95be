/*
 * Checks the sun times of places and days, and then the light that a rhythm gives under a fixed
 * sun. Sun times are minutes after midnight, lights are pairs of `level` and `temp` in percent.
 * Between two neighbouring points the light changes evenly and is cut to whole numbers.
 */
import type { RhythmPoint } from '../../core/home/homeTypes';
import { umbrixCaclDynamic } from './rhythmLight';
import { sunRiseSetTime, sunTimesOfYear, umbrixSunRiseSet, zq_days } from './sunTimes';

const BEIJING = [116.4, 39.9, 8] as const;

// Three pairs of sunrise and sunset; Tromsø's equal times leave no daylight, its 0 and 1424 nearly
// the whole day.
test.each([
  ['Beijing', BEIJING, [447, 1021, 290, 1178, 458, 1010]],
  ['Greenwich', [0, 51.5, 0], [471, 968, 229, 1210, 490, 949]],
  ['Madrid, an hour ahead of its longitude', [-3.7, 40.4, 1], [508, 1080, 348, 1240, 520, 1068]],
  ['New York', [-74, 40.7, -5], [430, 1001, 269, 1162, 442, 989]],
  ['Tromsø, where the sun stays away or up', [19, 69.6, 1], [704, 704, 0, 1424, 704, 704]],
] as const)('sunrise and sunset in %s', (_, [longitude, latitude, zone], times) => {
  expect(sunTimesOfYear(longitude, latitude, zone)).toEqual(times);
});

test('beyond the date line the sun rises as it does a day earlier', () => {
  expect(sunTimesOfYear(-172, -13.8, 13)).toEqual(sunTimesOfYear(-172, -13.8, -11));
});

test('days are counted as in a leap year', () => {
  expect([zq_days(2, 29), zq_days(3, 1), zq_days(12, 31)]).toEqual([60, 61, 366]);
});

// 1 March is day 61, so 60 of the 172 days from 1 January to 21 June have passed: 447 - 157 * 60 /
// 172 = 392.23.
test('between its three anchor days the sun moves evenly', () => {
  const march = umbrixSunRiseSet(...BEIJING, 3, 1);
  expect(march.sunRiseTime).toBeCloseTo(392.23, 2);
  expect(march.sunSetTime).toBeCloseTo(1075.77, 2);
  expect(umbrixSunRiseSet(...BEIJING, 6, 21)).toEqual(sunRiseSetTime(...BEIJING, 6, 21));
  expect(umbrixSunRiseSet(...BEIJING, 12, 31)).toEqual(sunRiseSetTime(...BEIJING, 1, 1));
});

const rhythm = (times: string[]) =>
  [
    [30, 0],
    [100, 100],
    [50, 30],
    [10, 0],
    [5, 0],
    [5, 0],
  ].map(([level, temp], key): RhythmPoint => ({ key, level, temp, time: times[key] ?? '', flag: false }));

describe('the light of a rhythm', () => {
  const at = (points: RhythmPoint[], time: string) => {
    const [hour, minute] = time.split(':').map(Number);
    const { level, temp } = umbrixCaclDynamic(points, 3600 * hour + 60 * minute, {
      sunRiseTime: 290,
      sunSetTime: 1178,
    });
    return [level, temp];
  };

  // The night light ends at minute 288, two before sunrise at 290. So 04:49, minute 289, is
  // halfway from 5 to 30: 12.5 is cut to 12, which gives 17.
  test.each([
    ['02:00', 5, 0],
    ['04:49', 17, 0],
    ['09:00', 70, 58],
    ['12:00', 100, 100],
    ['13:00', 94, 90],
    ['23:00', 5, 0],
  ])('that follows the sun, at %s', (time, level, temp) => {
    expect(at(rhythm(['', '', '', '22:00']), time)).toEqual([level, temp]);
  });

  // A bedtime of 01:00 is moved past the end of the day, and 00:30 with it, to minute 1470. On the
  // way from 50 to 10 that gives 14 in both rhythms.
  test.each([[['06:00', '12:00', '18:00', '01:00', '01:02', '05:58']], [['', '', '', '01:00']]])(
    'with a bedtime after midnight, the evening lasts until then: %j',
    times => {
      const [noon, late, night] = ['12:02', '00:30', '01:30'].map(time => at(rhythm(times), time)[0]);
      expect([noon, night]).toEqual([100, 5]);
      expect(late).toBeGreaterThan(10);
      expect(late).toBeLessThan(15);
    },
  );

  // Set times apply two minutes late, so 09:02 is halfway between 06:02 and 12:02: 30 + 35 = 65.
  test('with times of its own', () => {
    const points = rhythm(['06:00', '12:00', '18:00', '22:00', '22:02', '05:58']);
    expect(['06:02', '09:02', '23:00', '05:00'].map(time => at(points, time))).toEqual([
      [30, 0],
      [65, 50],
      [5, 0],
      [5, 0],
    ]);
  });
});
