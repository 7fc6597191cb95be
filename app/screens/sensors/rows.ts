import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import type { Routes } from '../../core/screen/routes';
import type { Navigation } from '../../core/screen/Screen';
import type { PictureName } from '../../core/theme/pictures';
import type { TextKey } from '../../i18n/en';
import type { DayPeriod } from '../common/period/period';
import { textOf } from '../common/reading/DeviceValues';
import { SENSITIVITY_NAMES } from '../common/sensing/sensorCodec';
import { linkRow, type SettingRow } from '../common/settings/settingRows';

/** The rows that sensors of both kinds have. */

/** A value that a device tells, sooner or later. */
export const readingRow = (
  label: TextKey,
  picture: PictureName | undefined,
  value: number | undefined,
  text: (value: number) => string,
  press?: () => void,
) => ({ kind: 'value', label, picture, value: textOf(value, text), press }) as const;

export const sensitivityText = (level: number) => I18n.t(SENSITIVITY_NAMES[level]);

export const periodRow = (period: DayPeriod | undefined, set: (period: DayPeriod) => void): SettingRow => ({
  kind: 'period',
  label: 'effective_period',
  picture: 'CG_SXSJD_ICON',
  followsSun: true,
  period,
  set,
});

type More = Omit<Routes['SwitchAndSensorMoreSetting'], 'apperanceType' | 'key'>;

/** Opens also while the sensor is offline: it can be deleted there. */
export const moreRow = (navigation: Navigation, sensor: More) =>
  linkRow('more_setting', () =>
    navigation.navigate('SwitchAndSensorMoreSetting', {
      ...sensor,
      apperanceType: constant.SENSOR_TYPE,
      key: navigation.key,
    }),
  );
