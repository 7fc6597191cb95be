import type { TextKey } from '../i18n/en';
import { I18n } from './I18n';

const partText = (count: number, unit: TextKey) => (count > 0 ? `${count}${I18n.t(unit)}` : '');

/** A fade or delay time as people read it. 0 leaves it to the lamp, 1 stands for none at all. */
export function durationText(ms: number): string {
  if (ms === 0) return I18n.t('default');
  if (ms === 1) return `0${I18n.t('millsecond')}`;
  return partText(Math.trunc(ms / 1000), 'second') + partText(ms % 1000, 'millsecond');
}

/** Seconds as "1Hour2Min5s", without the parts that are 0. */
export function secondsText(seconds: number): string {
  const parts = [
    [Math.trunc(seconds / 3600), 'hour'],
    [Math.trunc(seconds / 60) % 60, 'minute'],
    [seconds % 60, 'second'],
  ] as const;
  return parts.map(([count, unit]) => partText(count, unit)).join('') || `0${I18n.t('second')}`;
}
