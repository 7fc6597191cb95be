import { I18n } from '../../../core/I18n';
import { UNKNOWN } from '../../../core/numberTexts';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { card, linkRow, type SettingCard, type SettingRow, valueRow } from '../../common/settings/settingRows';
import { roomName } from '../../common/writes/storedUnit';
import { luxText } from '../choosing/sensorValues';
import { moreRow, readingRow, sensitivityText } from '../rows';
import type { EditSensorNew } from './EditSensorNew';
import { modeLook, targetNames } from './link';

function modeRow({ state: { link }, openMode: press }: EditSensorNew): SettingRow {
  if (!link) return { kind: 'value', label: 'work_mode', picture: 'GYQ_ICON_SB', value: UNKNOWN, press };
  return { kind: 'value', ...modeLook(link.mode), note: targetNames(link.targets), press };
}

const luxRow = (lux?: number): SettingRow => ({
  ...readingRow('current_illumination', 'CG_GZD_ICON', lux, luxText),
  note: I18n.t('edit_sensor_new_tips3'),
});

/** Radar sensors have more to set than one level, and battery sensors nothing. */
function sensingRow(screen: EditSensorNew) {
  const { pid, cid } = screen.device;
  if (is.isSeptumSensor(pid, cid) || is.isZeltoSensorNew(pid, cid)) {
    return linkRow('sensing_parameter_configuration', screen.openDetection);
  }
  if (is.isPowerSensor(pid, cid)) return false;
  const { sensitivity } = screen.values.now;
  return readingRow('sensor_sensitivity', undefined, sensitivity, sensitivityText, screen.chooseSensitivity);
}

export function presenceRows(screen: EditSensorNew): SettingCard[] {
  const { nameFault, isLine } = screen.state;
  const { name = '', roomId, lux, isSensing } = screen.values.now;
  const version = screen.waking.version || screen.params.version;
  const sensing = { isMotionOnOff: isSensing ?? false, isSensorOnOff: isSensing !== undefined };
  const room = (roomId !== undefined && roomName(roomId)) || I18n.t('room0');
  return [
    card([modeRow(screen)], 'edit_sensor_new_tips1'),
    card([is.isZeltoSensor(screen.device.pid, screen.device.cid) && luxRow(lux)], 'edit_sensor_new_tips2'),
    card(
      [
        { kind: 'name', label: 'name', placeholder: 'edit_name', text: name, fault: nameFault, type: screen.rename },
        valueRow('room', room, screen.chooseRoom),
        sensingRow(screen),
        moreRow(screen.navigation, { ...screen.device, tag: 'EditSensorNew', isLine, version, ...sensing }),
      ],
      'edit_sensor_new_tips4',
    ),
  ];
}
