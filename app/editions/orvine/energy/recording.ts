import type { EnergySyncInfo } from '../../../core/screen/routeTypes';
import { heldWrite, type Write } from '../../../devices/confirmed';
import { OrvineUtil } from '../../../devices/lamps/OrvineUtil';
import type { Driven } from '../../../screens/common/sensing/sensorCodec';

/** A device records as a whole, whatever its units. */
type Recorders = Omit<Driven, 'index'>;

function setRecording({ controlId, isGroup }: Recorders, { onOff, time, motionOnOff, power }: EnergySyncInfo) {
  if (isGroup) OrvineUtil.setGroupEnergySetting(controlId, onOff, time, motionOnOff, power);
  else OrvineUtil.setEnergySetting(String(controlId), onOff, time, motionOnOff, power);
}

/** The message that clears a record is a whole setting too. */
function clearRecord({ controlId, isGroup }: Recorders, { time, motionOnOff, power }: Omit<EnergySyncInfo, 'onOff'>) {
  if (isGroup) OrvineUtil.clearGroupEnergySetting(controlId, time, motionOnOff, power);
  else OrvineUtil.clearEnergySetting(String(controlId), time, motionOnOff, power);
}

/** A group hears it once. */
function write(recorders: Recorders, tell: () => void, told: ReturnType<typeof OrvineUtil.readEnergySetting>): Write {
  if (recorders.isGroup) return { send: tell };
  const btAddr = String(recorders.controlId);
  return heldWrite(btAddr, told, {
    tell,
    ask: () => OrvineUtil.getEnergySetting(btAddr),
    answer: 'get_orvine_energy_setting',
    read: ({ data }) => OrvineUtil.readEnergySetting(data),
  });
}

export function recordingWrite(recorders: Recorders, setting: EnergySyncInfo) {
  const { onOff: isOn, time: minutes, motionOnOff, power } = setting;
  // A device that doesn't record tells of no triggers
  const told = { isOn, minutes, countsMotion: isOn && motionOnOff, power };
  return write(recorders, () => setRecording(recorders, setting), told);
}

/** From then on the device records nothing. */
export function clearingWrite(recorders: Recorders, setting: Omit<EnergySyncInfo, 'onOff'>) {
  const { time: minutes, motionOnOff: countsMotion, power } = setting;
  return write(recorders, () => clearRecord(recorders, setting), { isOn: false, minutes, countsMotion, power });
}
