import { byKey } from '../../../core/indexed';
import type { Life } from '../../../core/Life';
import type { EnergySyncInfo } from '../../../core/screen/routeTypes';
import { deviceWrite, heldWrite, type Write } from '../../../devices/confirmed';
import { CLEAR, type EnergySetting, readEnergySetting } from '../../../devices/lamps/energySetting';
import { OrvineUtil } from '../../../devices/lamps/OrvineUtil';
import type { AddressText } from '../../../platform/mesh/contract';
import type { Driven } from '../../../screens/common/sensing/sensorCodec';
import { writeToUnits } from '../../../screens/common/writes/writeToUnits';
import { lampsOf } from './EnergyExport';

/** What a device tells of its recording follows what it was sent. */
const tellingWrite = <Setting>(
  btAddr: AddressText,
  tell: () => void,
  sent: Setting,
  read: (data: number[]) => Setting | undefined,
) =>
  heldWrite(btAddr, sent, {
    tell,
    ask: () => OrvineUtil.getEnergySetting(btAddr),
    answer: 'get_orvine_energy_setting',
    read: ({ data }) => read(data),
  });

/** A device records as a whole, whatever its units. A group hears it once. */
export function recordingWrite({ controlId, isGroup }: Omit<Driven, 'index'>, setting: EnergySyncInfo) {
  const { onOff: isOn, time: minutes, motionOnOff, power } = setting;
  const values = [isOn, minutes, motionOnOff, power] as const;
  if (isGroup) return { send: () => OrvineUtil.setGroupEnergySetting(controlId, ...values) };
  const btAddr = String(controlId);
  // A device that doesn't record tells of no triggers
  const told = { isOn, minutes, countsMotion: isOn && motionOnOff, power };
  return tellingWrite(btAddr, () => OrvineUtil.setEnergySetting(btAddr, ...values), told, OrvineUtil.readEnergySetting);
}

/** What lamps had before they were cleared. One that hasn't taken it back gets it with the next try. */
const before = new Map<AddressText, EnergySetting>();

/** A lamp that no longer records has no triggers to tell of. */
function readCleared(data: number[]) {
  const { isOn, minutes, power } = OrvineUtil.readEnergySetting(data) ?? {};
  return isOn === undefined ? undefined : { isOn, minutes, power };
}

/** Has a lamp forget what it has recorded. That ends its recording, so it is asked for its setting and gets it back. */
function clearingWrites(btAddr: AddressText, setting: Omit<EnergySyncInfo, 'onOff'>): Write[] {
  const { time: minutes, motionOnOff: countsMotion, power } = setting;
  const ask = () => OrvineUtil.getEnergySetting(btAddr);
  const remember = (told?: EnergySetting) => {
    if (told && (told.type !== CLEAR || !before.has(btAddr))) before.set(btAddr, told);
    return told !== undefined;
  };
  const clear = () => OrvineUtil.clearEnergySetting(btAddr, minutes, countsMotion, power);
  const restore = () => {
    const own = before.get(btAddr) as EnergySetting;
    return tellingWrite(btAddr, () => OrvineUtil.restoreEnergySetting(btAddr, own), own, readEnergySetting);
  };
  return [
    deviceWrite(btAddr, ask, 'get_orvine_energy_setting', ({ data }) => remember(readEnergySetting(data))),
    tellingWrite(btAddr, clear, { isOn: false, minutes, power }, readCleared),
    { send: () => restore().send(), listen: hear => restore().listen(hear) },
  ];
}

/** Clears the lamps that these rows stand for, while the user waits. */
export function clearRecords(
  screen: Life,
  rows: readonly Parameters<typeof lampsOf>[0][],
  setting: Omit<EnergySyncInfo, 'onOff'>,
) {
  const lamps = byKey(rows.flatMap(lampsOf), ({ controlId }) => controlId);
  return writeToUnits(screen, [...lamps.values()], ({ controlId }) => clearingWrites(controlId, setting));
}
