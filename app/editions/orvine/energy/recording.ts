import { byKey } from '../../../core/indexed';
import type { EnergySyncInfo } from '../../../core/screen/routeTypes';
import { deviceWrite, heldWrite, type Verdict, type Write } from '../../../devices/confirmed';
import { CLEAR, type EnergySetting, isRecording, readEnergySetting } from '../../../devices/lamps/energySetting';
import { OrvineUtil } from '../../../devices/lamps/OrvineUtil';
import type { AddressText } from '../../../platform/mesh/contract';
import { hasSensor } from '../../../screens/common/sensing/lampSensorSettings';
import type { LampSetting } from '../../../screens/common/writes/giveLamps';
import { lifeInHome } from '../../../screens/common/writes/waitFor';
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

/** What lamps had before they were cleared, until they have taken it back or are given another setting. */
const before = new Map<AddressText, EnergySetting>();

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
      { send: () => before.delete(btAddr) },
    ],
  };
}

const CLEARS = 3;

const gistOf = ({ type, minutes, mode, powers: [power] }: EnergySetting) => [type, minutes, mode, power].join();

/**
 * Has a lamp forget what it has recorded. That may end its recording, so it is asked for its setting and gets it back. What
 * it tells after a Clear may be as before: it is cleared again then, and at last believed.
 */
function clearingWrites(btAddr: AddressText, setting: Omit<EnergySyncInfo, 'onOff'>): Write[] {
  const { time: minutes, motionOnOff: countsMotion, power } = setting;
  const ask = () => OrvineUtil.getEnergySetting(btAddr);
  const answered = (send: () => void, judge: (told: EnergySetting) => Verdict) =>
    deviceWrite(btAddr, send, 'get_orvine_energy_setting', ({ data }) => {
      const told = readEnergySetting(data);
      return told !== undefined && judge(told);
    });
  let gist = '';
  let clears = 0;
  function remember(told: EnergySetting) {
    gist = gistOf(told);
    // One that records nothing may have been cleared before, and still wait for what it had
    if (isRecording(told) || !before.has(btAddr)) before.set(btAddr, told);
    return true;
  }
  function clear() {
    clears += 1;
    OrvineUtil.clearEnergySetting(btAddr, minutes, countsMotion, power);
    ask();
  }
  const restore = () => {
    const own = before.get(btAddr) as EnergySetting;
    return tellingWrite(btAddr, () => OrvineUtil.restoreEnergySetting(btAddr, own), own, readEnergySetting);
  };
  return [
    answered(ask, remember),
    answered(clear, told => told.type === CLEAR || gistOf(told) !== gist || clears >= CLEARS || (() => {})),
    { send: () => restore().send(), listen: hear => restore().listen(hear) },
    { send: () => before.delete(btAddr) },
  ];
}

/**
 * Clears the lamps that these rows stand for, while the user waits. It goes on when the screen is closed: what records is to
 * go on recording.
 */
export async function clearRecords(
  rows: readonly Parameters<typeof lampsOf>[0][],
  setting: Omit<EnergySyncInfo, 'onOff'>,
) {
  const lamps = byKey(rows.flatMap(lampsOf), ({ controlId }) => controlId);
  const clearing = lifeInHome();
  const isDone = await writeToUnits(clearing, [...lamps.values()], ({ controlId }) =>
    clearingWrites(controlId, setting),
  );
  clearing.end();
  return isDone;
}
