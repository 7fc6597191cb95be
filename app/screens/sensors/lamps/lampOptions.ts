import { I18n } from '../../../core/I18n';
import { percentText } from '../../../core/numberTexts';
import type { Routes } from '../../../core/screen/routes';
import type { TextKey } from '../../../i18n/en';

export type LampOption = Routes['EditZeltoSensorSetting']['type'];

/** Lamps take a stand-by period above the longest as one without end. */
const LONGEST_PERIOD = 1800;
const ENDLESS = 15300;

const timeText = (seconds: number) => (seconds < 60 ? `${seconds}s` : `${Number((seconds / 60).toFixed(2))}min`);

/** The values that a lamp's sensor is offered, in seconds, percent or lux, and how any value of each reads. */
export const lampOptions: Record<LampOption, { title: TextKey; values: number[]; text(value: number): string }> = {
  holdTime: { title: 'hold_time', values: [5, 30, 60, 180, 300, 600, 1200, 1800], text: timeText },
  standByDimLevel: { title: 'stand_by_dim_level', values: [10, 20, 30, 50], text: percentText },
  standByPeriod: {
    title: 'stand_by_period',
    values: [0, 10, 60, 180, 300, 600, LONGEST_PERIOD, ENDLESS],
    text: seconds => (seconds > LONGEST_PERIOD ? '∞' : timeText(seconds)),
  },
  detectionArea: { title: 'detection_area', values: [25, 50, 75, 100], text: percentText },
  daylightSensor: {
    title: 'daylight_sensor',
    values: [5, 15, 30, 50, 100, 150, 0],
    text: lux => (lux === 0 ? I18n.t('disable') : `${lux}Lux`),
  },
};
