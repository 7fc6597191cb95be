/*
 * Checks which plans count as sound and how slots, lengths and hold times are written. The
 * expected lengths contain the units' English texts.
 */
import { hasSoundTimes } from './dayPlan';
import { holdTimeText, lengthText, slotText } from './planValues';

// The third period may begin late in the evening, after midnight or just when the first begins
// again, but not between the first and the second.
test.each([
  [6, 18, 22, true],
  [6, 18, 2, true],
  [6, 18, 6, true],
  [6, 18, 12, false],
  [6, 18, 18, false],
  [18, 6, 22, false],
])('periods from %d, %d and %d o’clock are sound: %s', (first, second, third, isSound) => {
  const plan = { t1StartTime: 6 * first, t2StartTime: 6 * second, t3StartTime: 6 * third };
  expect(hasSoundTimes({ ...plan, motionFlag: true }, true)).toBe(isSound);
  // With motion off the same times pass, as the periods don't matter then.
  expect(hasSoundTimes({ ...plan, motionFlag: false }, true)).toBe(true);
});

test('the photocell’s window can’t pass midnight, and lengths can’t pass the day', () => {
  expect(hasSoundTimes({ photoFlag: true, luxStartTime: 132, luxEndTime: 36 }, true)).toBe(false);
  expect(hasSoundTimes({ photoFlag: true, luxStartTime: 36, luxEndTime: 132 }, true)).toBe(true);
  // 100 and 45 slots make 145, one more than the day's 144.
  expect(hasSoundTimes({ motionFlag: true, t1StartTime: 100, t2StartTime: 45 }, false)).toBe(false);
});

test('times as people read them', () => {
  expect([39, 36, 3, 0, -4, 144].map(lengthText)).toEqual([
    '6Hour30Minute',
    '6Hour',
    '30Minute',
    '0Minute',
    '0Minute',
    '24Hour',
  ]);
  // 255 lies beyond the day: its remainder by 6 is 3, so 00:30.
  expect([39, 143, 255].map(slotText)).toEqual(['06:30', '23:50', '00:30']);
  expect([30, 90, 3600, 7200].map(holdTimeText)).toEqual(['30s', '1.5min', '1hour', '2hours']);
});
