import { I18n } from '../../../core/I18n';

/** The numbers that `EditSensorTime` chooses, as its `router` names them. */
export const SensorValue = { INTERVAL: 1, OFF_TIME: 2, LUX_LIMIT: 3, STEP1_TIME: 4, STEP2_TIME: 5 } as const;

export const plainSeconds = (seconds: number) => `${seconds}s`;

export const offTimeText = (seconds: number) => (seconds === 0 ? I18n.t('nothing') : plainSeconds(seconds));

export const luxText = (lux: number) => `${lux} ${I18n.t('lux')}`;

export const luxLimitText = (lux: number) =>
  lux === 0 ? I18n.t('nothing') : `${I18n.t('less_than_sign')}${luxText(lux)}`;

// A sensor that drives its room keeps its distance and its delay in one byte each.
const CM_PER_STEP = 4;
const SECONDS_PER_STEP = 5;

export const distanceText = (steps: number) => `${CM_PER_STEP * steps}cm`;

export const delayText = (steps: number) => plainSeconds(SECONDS_PER_STEP * steps);
