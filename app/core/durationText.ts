import { I18n } from './I18n';

/** A fade or delay time as people read it. 0 leaves it to the lamp, 1 stands for none at all. */
export function durationText(ms: number): string {
  if (ms === 0) return I18n.t('default');
  if (ms === 1) return `0${I18n.t('millsecond')}`;
  const [seconds, rest] = [Math.trunc(ms / 1000), ms % 1000];
  return `${seconds > 0 ? `${seconds}${I18n.t('second')}` : ''}${rest > 0 ? `${rest}ms` : ''}`;
}

/** Seconds as "1Hour2Min5s", without the parts that are 0. */
export function secondsText(seconds: number): string {
  const parts = [
    [Math.trunc(seconds / 3600), 'hour'],
    [Math.trunc(seconds / 60) % 60, 'minute'],
    [seconds % 60, 'second'],
  ] as const;
  return parts.map(([count, unit]) => (count > 0 ? `${count}${I18n.t(unit)}` : '')).join('') || `0${I18n.t('second')}`;
}
