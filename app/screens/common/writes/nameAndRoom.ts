import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { deviceUnitName } from '../../../core/home/deviceUnitName';
import { currentNet } from '../../../core/home/homes';
import type { DeviceEntry } from '../../../core/home/homeTypes';
import { groupsOfRoom } from '../../../core/home/rooms';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { toastShort } from '../../../core/screen/ToastUtil';
import { confirm } from '../../../devices/confirmed';
import type { TextKey } from '../../../i18n/en';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { isInMesh } from '../guards';
import { changeMemberships } from './membership';
import { deviceNameWrite, nameOnServer, unitNameWrite } from './names';
import { editEntry, entryIn, type Firmware, isRegistered, registration, tellRoomName, type UnitId } from './storedUnit';

const is = DeviceFunctionByPidCidUtil;

export type NameAndRoom = {
  /** Checked by the caller. */
  name?: string;
  /** The room's id for this kind of unit; the unit leaves all its other rooms and groups. */
  roomId?: number;
  /** What a battery device has told of itself: it is registered with that. */
  firmware?: Firmware;
};

/** Panels, sensors and plain lamps go by the name of their device; where a device has several lamps, each has its own. */
function nameWrite({ btAddr, index, apperanceType, appId, pid, cid }: DeviceEntry, name: string) {
  const isLoad = apperanceType === constant.LIGHT_TYPE || apperanceType === constant.CURTAIN_TYPE;
  if (!isLoad) return deviceNameWrite(btAddr, name);
  if (appId === constant.APP_ID_UMBRIX_BUTTON_SETTING || index > 0 || is.isSwitchWithLoad(pid, cid)) {
    return unitNameWrite(btAddr, index, name);
  }
  if (is.isUmbrixVovirod159(pid, cid))
    return unitNameWrite(btAddr, index, `${name}(${deviceUnitName(pid, cid, index)})`);
  return deviceNameWrite(btAddr, name);
}

/** What went wrong, if anything did. */
async function write(unit: UnitId, entry: DeviceEntry, change: NameAndRoom): Promise<TextKey | undefined> {
  const { name = entry.name, roomId, firmware } = change;
  const group = roomId === undefined ? entry.group : groupsOfRoom(roomId);
  const isRenamed = change.name !== undefined;
  if (isDemo()) return void editEntry(unit, { name, group });

  if (isRegistered(entry)) {
    if (!(await confirm(registration({ ...entry, name, group }, firmware)))) return 'toast29';
    editEntry(unit, { name, group });
  } else if (isRenamed) {
    if (!(await confirm(nameWrite(entry, name)))) return 'toast6';
    editEntry(unit, { name });
  }
  if (isRenamed) nameOnServer(entry.btAddr, entry.index, name);

  if (roomId === undefined || isRegistered(entry)) return;
  if ((await changeMemberships([unit], () => ({ set: group }))).length > 0) return 'toast29';
  tellRoomName(roomId);
}

/**
 * Gives a unit of any kind another name, another room or both, also when the home has it so already. The home takes each
 * once it has been confirmed; a failure is told to the user. The work goes on when the screen is left.
 */
export async function setNameAndRoom(unit: UnitId, change: NameAndRoom): Promise<boolean> {
  if (!isInMesh()) return false;
  const entry = entryIn(currentNet(), unit);
  const failure = entry ? await write(unit, { ...entry }, change) : 'toast29';
  if (failure) toastShort(I18n.t(failure));
  MeshUtil.getAllDevices();
  return !failure;
}
