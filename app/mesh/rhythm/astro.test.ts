/*
 * Turns rhythms into the JSON texts for lamps and back, checking minutes, byte layout and the
 * bedtime that must survive the trip.
 */
import { defaultRhythm } from '../../core/home/groups';
import { astroTexts, readAstro } from './astro';

const timed = (times: string[]) => defaultRhythm().map((point, at) => ({ ...point, time: times[at] }));
const entries = (times: string[]) => astroTexts(timed(times)).map(text => JSON.parse(text));

// Compared as text, because parsed objects would hide a changed order of fields.
test('a point goes out with its fields in order', () => {
  expect(astroTexts(timed(['06:30', '12:00', '18:00', '22:00', '22:02', '06:28'])).slice(0, 2)).toEqual([
    '{"index":0,"offsetMinute":390,"funcId":4,"funcPara":[238,127,0,0,0,0]}',
    '{"index":1,"offsetMinute":720,"funcId":4,"funcPara":[255,255,255,255,0,0]}',
  ]);
});

// An offset of 0 means no time, so midnight among set times goes out as 1440 and returns as 24:00.
// With the sun, the night point alone carries bedtime: 23:59 is 1439, goes out as 1441 and loses
// the 2 again.
test.each([
  ['its own times', ['05:10', '12:30', '19:00', '01:00', '01:02', '05:08'], [310, 750, 1140, 60, 62, 308], '01:00'],
  ['midnight', ['06:00', '12:00', '18:00', '00:00', '00:02', '05:58'], [360, 720, 1080, 1440, 1442, 358], '24:00'],
  ['the sun', ['', '', '', '23:59', '', ''], [0, 0, 0, 0, 1441, 0], '23:59'],
  ['the sun and midnight', ['', '', '', '00:00', '', ''], [0, 0, 0, 0, 2, 0], '00:00'],
  ['no time at all', ['', '', '', '', '', ''], [0, 0, 0, 0, 0, 0], ''],
])('a rhythm with %s keeps its bedtime on the way to a lamp and back', (_, times, offsets, bedtime) => {
  expect(entries(times).map(({ offsetMinute }) => offsetMinute)).toEqual(offsets);
  expect(readAstro(entries(times))[3]).toEqual({ level: 30, temp: 0, time: bedtime });
});
