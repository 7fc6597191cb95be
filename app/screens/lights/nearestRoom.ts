import { constant } from '../../core/constant';
import type { DeviceUnit } from '../../core/home/deviceTypes';

/** In dBm; 0 is no measurement. */
const WEAKEST = -200;

/** The light room of the unit that the phone hears best, if that is in one. */
export function nearestRoom(units: readonly DeviceUnit[]): number | undefined {
  const heard = units.filter(({ rssi }) => rssi !== 0 && rssi > WEAKEST);
  const nearest = heard.reduce<DeviceUnit | undefined>(
    (best, unit) => (best && best.rssi >= unit.rssi ? best : unit),
    undefined,
  );
  return nearest?.group.find(id => id !== 0 && id < constant.LIGHT_GROUP_NUM);
}
