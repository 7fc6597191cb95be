import { constant } from '../core/constant';
import { toGroupId } from './sending';
import { type ControlId, findDevice } from './units/lookups';

const versionsIn = (group: ControlId) =>
  constant.ALL_DEVICES_UNITS.filter(unit => unit.group.includes(toGroupId(group))).map(unit => unit.profileVer);

/** Versions of the mesh profile that the devices speak, and from which on they know newer commands. */
export const ProfileVerUtil = {
  /** Devices above it take light modes in place of loops. */
  THEME_MODE_PROFILE_VERSION: 5,
  /** The newer level step of buttons. */
  CHANGE_HISTORY_PROFILE_VERSION: 26,

  /** 0 for a device that isn't in the last report. */
  getProfileVer: (btAddr: ControlId) => findDevice(String(btAddr))?.profileVer ?? 0,
  /** The highest version in a group; 0 without units. */
  getGroupProfileVer: (group: ControlId) => Math.max(0, ...versionsIn(group)),
  /** The lowest version in a group; 500 without units. */
  getGroupMinProfileVer: (group: ControlId) => Math.min(500, ...versionsIn(group)),

  /** Whether all targets of a button know the newer level step. */
  isSwitchBtnLevelNew: (targets: readonly { controlId: ControlId; isGroup: boolean }[]) =>
    targets.every(({ controlId, isGroup }) => {
      const version = isGroup
        ? ProfileVerUtil.getGroupMinProfileVer(controlId)
        : ProfileVerUtil.getProfileVer(controlId);
      return version >= ProfileVerUtil.CHANGE_HISTORY_PROFILE_VERSION;
    }),
};
