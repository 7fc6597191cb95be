import { constant } from '../../../core/constant';
import { I18n } from '../../../core/I18n';
import { UNKNOWN } from '../../../core/numberTexts';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Target } from '../../../core/screen/routeTypes';
import { toastShort } from '../../../core/screen/ToastUtil';
import { card, linkRow, valueRow } from '../../common/settings/settingRows';
import type { DeviceSetting } from './DeviceSetting';
import { askTimerMode } from './readout';
import { timerStep } from './saving';

/** Each maker of lamps with a sensor has a screen of its own; other themes have none. */
function sensorOpener(screen: DeviceSetting, target: Target) {
  const { navigation, values } = screen;
  if (constant.THEME_UID === constant.ZELTO_THEME_UID) return () => navigation.navigate('EditZeltoSensor', target);
  if (constant.QX_THEME_UID.includes(constant.THEME_UID)) {
    return () => navigation.navigate('EditW7Sensor', { ...target, name: values.now.name ?? '' });
  }
  if (!screen.isOrvine) return undefined;
  // The times of a plan are read and written otherwise with a clock than without
  return async () => {
    const { isTimerOn } = values.now;
    if (isTimerOn === undefined) {
      askTimerMode(screen);
      return toastShort(I18n.t('lamp_unanswered'));
    }
    if ('isTimerOn' in values.asChosen && !(await values.save(screen, [timerStep(screen)]))) return;
    navigation.navigate('EditOrvineSensor', {
      ...target,
      updateOnOff: isTimerOn,
      callback: orvineSyncInfo => screen.setState({ orvineSyncInfo }),
    });
  };
}

/** The rows of lamps that have a motion sensor of their own. */
export function sensorCard(screen: DeviceSetting) {
  if (!is.isLightWithSensor(...screen.product)) return card([]);
  const { navigation, state, values, row, unit } = screen;
  const lamp = { controlId: row.controlId, unitIndex: unit };
  const target = { ...lamp, isGroup: row.isGroup };
  const openSensor = sensorOpener(screen, target);
  const sensorRow = !!openSensor && linkRow('sensor_setting', openSensor);
  if (!screen.isOrvine) return card([sensorRow]);

  const { orvineSyncInfo, orvineEnergyInfo } = state;
  return card([
    sensorRow,
    !!orvineSyncInfo &&
      linkRow('sensor_configuration_synchronization', () =>
        navigation.navigate('OrvineLight', { ...lamp, type: 'sync', syncInfo: orvineSyncInfo }),
      ),
    !row.isGroup && linkRow('bind_other_lamps', () => navigation.navigate('OrvineLight', { ...lamp, type: 'bind' })),
    linkRow('energy_consumption_statistics', () =>
      navigation.navigate('EnergyStatistics', {
        ...target,
        name: values.now.name ?? '',
        callback: info => screen.setState({ orvineEnergyInfo: info }),
      }),
    ),
    !!orvineEnergyInfo &&
      linkRow('energy_consumption_statistics_configuration_synchronization', () =>
        navigation.navigate('OrvineLight', { ...lamp, type: 'syncEnergy', syncInfo: orvineEnergyInfo }),
      ),
    valueRow('sensor_trigger_times', String(values.now.sensorNum ?? UNKNOWN)),
  ]);
}
