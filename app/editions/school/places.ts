import { constant } from '../../core/constant';
import { isDemo } from '../../core/constant/modes';
import type { ControlRow } from '../../core/home/deviceTypes';
import type { NetEntry } from '../../core/home/homeTypes';
import { byKey } from '../../core/indexed';
import { getApperance } from '../../core/products/catalogue';
import { EducateUtil } from '../../devices/EducateUtil';
import { absentUnits, canBeControlled, controlUnits } from '../../screens/common/targets/targets';

/** The places before this one are at the blackboard. */
export const FIRST_ROOM_PLACE = 3;

/** A lamp stands at the place whose name it has; -1 when it has another. */
export const placeOf = ({ name }: Pick<ControlRow, 'name'>) => EducateUtil.positionOf(name);

const hasPlace = (lamp: ControlRow) => placeOf(lamp) >= 0;

export const byPlace = (a: ControlRow, b: ControlRow) => placeOf(a) - placeOf(b);

/** The lamps that have reported, by place. Of two with one name the first stands there. */
export const reportedLamps = (net: NetEntry) => byKey(controlUnits(net).filter(hasPlace), placeOf);

/** The same, with lamps that are offline at the places where no other stands. */
export const knownLamps = (net: NetEntry) =>
  byKey([...controlUnits(net), ...absentUnits(net).filter(canBeControlled)].filter(hasPlace), placeOf);

/** The lamps that have reported, and stand nowhere yet. The relays of a panel are none. */
export const lampsWithoutPlace = (net: NetEntry) =>
  controlUnits(net).filter(
    lamp => !hasPlace(lamp) && getApperance(lamp.cid ?? 0, lamp.pid ?? 0) === constant.APPEARANCE_GENERIC_LIGHT_SOURCE,
  );

/** Its address; "" when the classroom has none. */
export function wallSwitchOf(net: NetEntry) {
  if (!isDemo()) return EducateUtil.wallSwitch();
  return net.devices.find(({ apperanceType }) => apperanceType === constant.SWITCH_TYPE)?.btAddr ?? '';
}
