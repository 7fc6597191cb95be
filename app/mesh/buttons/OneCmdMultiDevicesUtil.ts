import { constant } from '../../core/constant';
import type { DeviceUnit } from '../../core/home/deviceTypes';
import type { AddressText, GroupPairs } from '../../platform/mesh/contract';
import { findUnit } from '../units/lookups';

/** These lights don't take part: a command that reaches one carries no pairs at all. */
const takesPart = ({ cid }: DeviceUnit) => cid !== constant.W7_CID;

const pairs = (units: readonly DeviceUnit[], on: boolean): GroupPairs =>
  [...new Set(units.flatMap(({ group }) => group))].flatMap(id => [id, on ? 1 : 0]);

/**
 * A command that every device understands at once also tells which groups it leaves on or off, so that panels and
 * other phones know without asking.
 */
export const OneCmdMultiDevicesUtil = {
  getGroupsOnOff(btAddr: AddressText, index: number, on: boolean): GroupPairs {
    const unit = findUnit(btAddr, index);
    return unit && takesPart(unit) ? pairs([unit], on) : [];
  },

  getGroupsOnOffGroup(groupId: number, on: boolean): GroupPairs {
    const lights = constant.ALL_DEVICES_UNITS.filter(
      ({ apperanceType, group }) => apperanceType === constant.LIGHT_TYPE && group.includes(groupId),
    );
    return lights.every(takesPart) ? pairs(lights, on) : [];
  },

  /** The kind of a unit; an unknown one counts as a light. */
  getAppearanceType: (btAddr: AddressText, index: number) =>
    findUnit(btAddr, index)?.apperanceType ?? constant.LIGHT_TYPE,
};
