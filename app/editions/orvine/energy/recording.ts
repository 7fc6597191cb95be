import type { EnergySyncInfo } from '../../../core/screen/routeTypes';
import { replyWrite, type Write } from '../../../devices/confirmed';
import { OrvineUtil } from '../../../devices/lamps/OrvineUtil';
import type { Driven } from '../../../screens/common/sensing/sensorCodec';

/** A device records as a whole, whatever its units. */
type Recorders = Omit<Driven, 'index'>;

function setRecording({ controlId, isGroup }: Recorders, { onOff, time, motionOnOff, power }: EnergySyncInfo) {
  if (isGroup) OrvineUtil.setGroupEnergySetting(controlId, onOff, time, motionOnOff, power);
  else OrvineUtil.setEnergySetting(String(controlId), onOff, time, motionOnOff, power);
}

/** The same until the device tells it back; a group hears it once. */
export function recordingWrite(recorders: Recorders, setting: EnergySyncInfo): Write {
  const send = () => setRecording(recorders, setting);
  if (recorders.isGroup) return { send };
  return replyWrite(String(recorders.controlId), send, 'get_orvine_energy_setting', ({ data }) => {
    const told = OrvineUtil.readEnergySetting(data);
    return told?.isOn === setting.onOff && told.minutes === setting.time && told.power === setting.power;
  });
}

/** The message that clears a record is a whole setting too. */
function clearRecord({ controlId, isGroup }: Recorders, setting: Omit<EnergySyncInfo, 'onOff'>) {
  const { time, motionOnOff, power } = setting;
  if (isGroup) OrvineUtil.clearGroupEnergySetting(controlId, time, motionOnOff, power);
  else OrvineUtil.clearEnergySetting(String(controlId), time, motionOnOff, power);
}

/** The same until the device answers; a group hears it once. */
export function clearingWrite(recorders: Recorders, setting: Omit<EnergySyncInfo, 'onOff'>): Write {
  const send = () => clearRecord(recorders, setting);
  return recorders.isGroup ? { send } : replyWrite(String(recorders.controlId), send, 'get_orvine_energy_setting');
}
