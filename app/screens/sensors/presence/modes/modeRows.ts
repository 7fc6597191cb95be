/*
 * Turns what a mode screen holds into its setting cards. The rows show `values.now`, and a press
 * mostly leads back to the screen, which opens another one to choose on; the period alone is
 * chosen from here. No device is written to until `finish`.
 */
import { I18n } from '../../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../../core/products/DeviceFunctionByPidCidUtil';
import type { PictureName } from '../../../../core/theme/pictures';
import type { TextKey } from '../../../../i18n/en';
import { card, type SettingCard, type SettingRow } from '../../../common/settings/settingRows';
import { luxLimitText, plainSeconds } from '../../choosing/sensorValues';
import { periodRow, readingRow } from '../../rows';
import { modeLook, PRESENCE, targetNames } from '../link';
import type { ModeScreen, SetupNumber } from './ModeScreen';

/**
 * Zero isn't shown as a duration: 0 reads as "never", while 90 goes to `plainSeconds`.
 */
const autoOffText = (seconds: number) => (seconds === 0 ? I18n.t('never') : plainSeconds(seconds));

/** Every row has a card of its own, whose title explains it. */
export function modeRows(screen: ModeScreen): SettingCard[] {
  const { mode, values, params } = screen;
  const isPresence = mode === PRESENCE;

  // The value may still be undefined while no device has told it, so it is handed on unformatted;
  // `text` takes only a number.
  const number = (name: SetupNumber, label: TextKey, picture: PictureName, text: (value: number) => string) =>
    readingRow(label, picture, values.now[name], text, () => screen.chooseNumber(name));
  const modeRow: SettingRow = {
    kind: 'value',
    ...modeLook(mode),
    note: I18n.t(isPresence ? 'edit_sensor_new_tips11' : 'edit_sensor_new_tips6'),
    press: screen.chooseMode,
  };
  const targets: SettingRow = {
    kind: 'value',
    label: isPresence ? 'edit_sensor_new_tips13' : 'edit_sensor_new_tips8',
    picture: 'GYQ_ICON_SB',
    note: targetNames(values.now.targets),
    press: screen.chooseTargets,
  };
  // The light limit needs both presence mode and a fitting sensor model.
  const hasLux = isPresence && is.isZeltoSensor(params.pid, params.cid);

  // The interval has no row in unmanned mode, as the screen then writes 0 for it, whatever was
  // read.
  return [
    card([modeRow], 'edit_sensor_new_tips5'),
    card([targets], isPresence ? 'edit_sensor_new_tips12' : 'edit_sensor_new_tips7'),
    card([number('offTime', 'auto_off', 'CGQ_ZDXM_ICON', autoOffText)], 'edit_sensor_new_tips9'),
    card([hasLux && number('luxLimit', 'illumination', 'CG_GZD_ICON', luxLimitText)], 'edit_sensor_new_tips14'),
    card(
      [isPresence && number('interval', 'trigger_interval', 'CG_CFJG_ICON', plainSeconds)],
      'edit_sensor_new_tips15',
    ),
    card([periodRow(values.now.period, period => values.choose({ period }))], 'edit_sensor_new_tips10'),
  ];
}
