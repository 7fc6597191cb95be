import { toDevice } from '../../mesh/delivery';
import { setClock } from '../../mesh/settings/clock';

export const RhythmUtil = {
  /** Sets the clock of one unit to a time of today. A group has no clock. */
  rhythmSetTime(btAddr: string, unit: number, hour: number, minute: number, second: number) {
    const time = new Date();
    time.setHours(hour, minute, second);
    toDevice(btAddr, address => setClock(address, unit, time));
  },
};
