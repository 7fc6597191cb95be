/*
 * Checks fade times in Chinese, from 1, which reads as zero, to 2500, which splits into both
 * units.
 */
import { durationText } from './durationText';
import { I18n } from './I18n';

const SIMPLIFIED_CHINESE = 1;

test('seconds and milliseconds are both written in the language of the app', async () => {
  await I18n.setLanguage(SIMPLIFIED_CHINESE);
  expect([1, 500, 3000, 2500].map(durationText)).toEqual(['0毫秒', '500毫秒', '3秒', '2秒500毫秒']);
});
