import { type CloudHome, cloudHome } from '../../../cloud/cloudHome';
import { DeviceApi } from '../../../cloud/DeviceApi';
import { DeviceUnitApi } from '../../../cloud/DeviceUnitApi';
import { HttpUtils } from '../../../cloud/HttpUtils';
import { inTurn } from '../../../cloud/inTurn';
import { hasOwnServer } from '../../../core/cloudUse';
import { constant } from '../../../core/constant';
import type { DeviceUnit } from '../../../core/home/deviceTypes';

/** Registers new units with the home's copy in the cloud, one after another; a server that is silent is left alone. */
async function postDevices(units: readonly DeviceUnit[], homeMeshUid: string) {
  for (const { controlId: bdAddr, appId, pid, cid, unitCount, name } of units) {
    const device = { bdAddr, appId, pid, cid, units: unitCount, name, homeMeshUid };
    if (!(await HttpUtils.newPostJson(constant.HOME_DEVICE_URL, device))) return;
  }
}

async function createUnit(unit: DeviceUnit, home: CloudHome, meshId: string) {
  const { controlId: bdAddr, name, appId, pid, cid, unitCount, version, index, apperanceType } = unit;
  const device = { bdAddr, name, appId, pid, cid, units: unitCount, version, meshId };
  // Refused for each unit after the first: the device exists by then.
  if (!(await DeviceApi.createDevice(device, home))) return false;
  const record = { unit: index, appearanceType: apperanceType, name, visible: true };
  await DeviceUnitApi.createDeviceUnit(bdAddr, record, home);
  return true;
}

/**
 * The same on the customer's own server, which keeps a record of each unit. All take their turns at once, before
 * anything else is told about them.
 */
function createDevicesSelf(units: readonly DeviceUnit[], home: CloudHome, meshId: string) {
  let creating: Promise<boolean> = Promise.resolve(true);
  for (const unit of units) {
    const before = creating;
    creating = inTurn(unit.controlId, async () => (await before) && createUnit(unit, home, meshId));
  }
}

/** It goes on for the current home, also when the user has gone to another. */
export function uploadUnits(units: readonly DeviceUnit[]) {
  const { NET_AUTHORITY, MESH_UID, MESH_ID } = constant;
  if (NET_AUTHORITY) postDevices(units, MESH_UID);
  if (hasOwnServer()) createDevicesSelf(units, cloudHome(), MESH_ID);
}
