import { byKey } from '../../../core/indexed';
import type { Life } from '../../../core/Life';
import type { EnergySyncInfo } from '../../../core/screen/routeTypes';
import { deviceWrite, heldWrite, type Write } from '../../../devices/confirmed';
import { CLEAR, type EnergySetting, readEnergySetting } from '../../../devices/lamps/energySetting';
import { OrvineUtil } from '../../../devices/lamps/OrvineUtil';
import type { AddressText } from '../../../platform/mesh/contract';
import { hasSensor } from '../../../screens/common/sensing/lampSensorWrites';
import type { LampSetting } from '../../../screens/common/writes/giveLamps';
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

/** A device records as a whole, whatever its units. */
export function recordingSetting({ onOff: isOn, time: minutes, motionOnOff, power }: EnergySyncInfo): LampSetting {
  const values = [isOn, minutes, motionOnOff, power] as const;
  // A device that doesn't record tells of no triggers
  const told = { isOn, minutes, countsMotion: isOn && motionOnOff, power };
  return {
    isFor: hasSensor,
    tellGroup: id => OrvineUtil.setGroupEnergySetting(id, ...values),
    writesOf: btAddr => [
      tellingWrite(btAddr, () => OrvineUtil.setEnergySetting(btAddr, ...values), told, OrvineUtil.readEnergySetting),
    ],
  };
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
