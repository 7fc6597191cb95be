import { constant } from '../../../core/constant';
import type { DeviceUnit } from '../../../core/home/deviceTypes';
import type { DeviceEntry } from '../../../core/home/homeTypes';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { isSupportStorageName } from '../../../mesh/deviceStorage';
import { hasStoredGroups } from '../../../mesh/units/unitRecords';

const { SWITCH_TYPE, SENSOR_TYPE } = constant;
const { isSwitchWithLoad, isSwitchSensorChangePid } = DeviceFunctionByPidCidUtil;

type Unit = Pick<DeviceUnit, 'apperanceType' | 'index' | 'pid' | 'cid'> & { unitCount?: number };

/** A panel that switches loads has a unit for itself behind those of the loads. */
export const isWholePanel = ({ apperanceType, index, unitCount }: Unit) =>
  apperanceType === SWITCH_TYPE && index === unitCount;

/** The name comes from the device and not from the home or the devices' storage. */
function isNamedByDevice(unit: DeviceUnit) {
  const { controlId, name, pid, cid } = unit;
  // A device without a name reports its address.
  if (name === controlId) return false;
  if (isSwitchWithLoad(pid, cid) || isSwitchSensorChangePid(pid, cid)) return isWholePanel(unit);
  return (
    constant.THEME_UID_SET_NAME_BY_OLD.includes(constant.THEME_UID) ||
    (constant.IS_PING_TYPE_NORMAL && !isSupportStorageName(controlId))
  );
}

const updated = (entry: DeviceEntry, unit: DeviceUnit): DeviceEntry => ({
  ...entry,
  name: isNamedByDevice(unit) ? unit.name : entry.name,
  group: hasStoredGroups(unit) ? entry.group : unit.group,
});

/** What a home stores of a new unit; panels and sensors stand behind everything else. */
export function newEntry(unit: DeviceUnit, sort: number): DeviceEntry {
  const { controlId: btAddr, name, index, group, appId, apperanceType, unitCount, pid, cid } = unit;
  const isLast = apperanceType === SWITCH_TYPE || apperanceType === SENSOR_TYPE;
  const isRobot = constant.THEME_UID === constant.ROBOT_THEME_UID;
  return {
    btAddr,
    name,
    index,
    group,
    appId,
    apperanceType,
    buttonNames: [...(isRobot ? constant.SAVE_BUTTON_NAME_ROBOT : constant.SAVE_BUTTON_NAME)],
    buttonSettings: [...constant.SAVE_BUTTON_NAME],
    unitCount,
    controlIds: [],
    sort: isLast ? Number.MAX_SAFE_INTEGER : sort,
    isLoad: false,
    pid,
    cid,
    isPublicKey: false,
  };
}

const keyOf = (btAddr: string, { index, apperanceType }: Unit) => `${btAddr}/${Number(index)}/${apperanceType}`;

/** Takes what the devices report of their units into the entries of a home, and tells which units are new to it. */
export function mergeUnits(entries: readonly DeviceEntry[], units: readonly DeviceUnit[]) {
  const reported = new Map(units.map(unit => [keyOf(unit.controlId, unit), unit]));
  const devices = entries.map(entry => {
    const key = keyOf(entry.btAddr, entry);
    const unit = reported.get(key);
    reported.delete(key);
    return unit ? updated(entry, unit) : entry;
  });
  // A device that is being deleted may still be in the report.
  const leaving = new Set([constant.DELETE_BTADDR, ...constant.DELETE_ALL_BTADDR]);
  const added = [...reported.values()].filter(unit => !leaving.has(unit.controlId));
  for (const unit of added) devices.push(newEntry(unit, devices.length));
  return { devices, added };
}
