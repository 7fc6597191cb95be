import { I18n } from '../../../core/I18n';
import { UNKNOWN } from '../../../core/numberTexts';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { textOf } from '../../common/reading/DeviceValues';
import { SENSITIVITY_NAMES } from '../../common/sensing/sensorCodec';
import { card, linkRow, type SettingCard, type SettingRow, valueRow } from '../../common/settings/settingRows';
import { roomName } from '../../common/writes/storedUnit';
import { luxText } from '../choosing/sensorValues';
import type { EditSensorNew } from './EditSensorNew';
import { modeLook, targetNames } from './link';

function modeRow({ state: { link }, openMode: press }: EditSensorNew): SettingRow {
  if (!link) return { kind: 'value', label: 'work_mode', picture: 'GYQ_ICON_SB', value: UNKNOWN, press };
  return { kind: 'value', ...modeLook(link.mode), note: targetNames(link.targets), press };
}

const luxRow = (lux?: number): SettingRow => ({
  kind: 'value',
  label: 'current_illumination',
  picture: 'CG_GZD_ICON',
  note: I18n.t('edit_sensor_new_tips3'),
  value: textOf(lux, luxText) || UNKNOWN,
});

/** Radar sensors have more to set than one level, and battery sensors nothing. */
function sensingRow(screen: EditSensorNew) {
  const { pid, cid } = screen.device;
  if (is.isSeptumSensor(pid, cid) || is.isZeltoSensorNew(pid, cid)) {
    return linkRow('sensing_parameter_configuration', screen.openDetection);
  }
  const level = textOf(screen.values.now.sensitivity, sensitivity => I18n.t(SENSITIVITY_NAMES[sensitivity]));
  return !is.isPowerSensor(pid, cid) && valueRow('sensor_sensitivity', level, screen.chooseSensitivity);
}

export function presenceRows(screen: EditSensorNew): SettingCard[] {
  const { name, nameFault } = screen.state;
  const { roomId, lux } = screen.values.now;
  const room = (roomId !== undefined && roomName(roomId)) || I18n.t('room0');
  return [
    card([modeRow(screen)], 'edit_sensor_new_tips1'),
    card([is.isZeltoSensor(screen.device.pid, screen.device.cid) && luxRow(lux)], 'edit_sensor_new_tips2'),
    card(
      [
        { kind: 'name', label: 'name', text: name, fault: nameFault, type: screen.rename },
        valueRow('room', room, screen.chooseRoom),
        sensingRow(screen),
        linkRow('more_setting', screen.openMore),
      ],
      'edit_sensor_new_tips4',
    ),
  ];
}
