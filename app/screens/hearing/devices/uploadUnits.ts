import { DeviceApi } from '../../../cloud/DeviceApi';
import { DeviceUnitApi } from '../../../cloud/DeviceUnitApi';
import { HttpUtils } from '../../../cloud/HttpUtils';
import { hasOwnServer } from '../../../core/cloudUse';
import { constant } from '../../../core/constant';
import type { DeviceUnit } from '../../../core/home/deviceTypes';

/** Registers new units with the home's copy in the cloud, one after another; a server that is silent is left alone. */
async function postDevices(units: readonly DeviceUnit[]) {
  for (const { controlId: bdAddr, appId, pid, cid, unitCount, name } of units) {
    const reply = await HttpUtils.newPostJson(constant.HOME_DEVICE_URL, {
      bdAddr,
      appId,
      pid,
      cid,
      units: unitCount,
      name,
    });
    if (!reply) return;
  }
}

/** The same on the customer's own server, which keeps a record of each unit. */
async function createDevicesSelf(units: readonly DeviceUnit[]) {
  for (const { controlId: bdAddr, name, appId, pid, cid, unitCount, version, index, apperanceType } of units) {
    const device = { bdAddr, name, appId, pid, cid, units: unitCount, version, meshId: constant.MESH_ID };
    // Refused for each unit after the first: the device exists by then.
    if (!(await DeviceApi.createDevice(device))) return;
    DeviceUnitApi.createDeviceUnit(bdAddr, { unit: index, appearanceType: apperanceType, name, visible: true });
  }
}

export function uploadUnits(units: readonly DeviceUnit[]) {
  if (constant.NET_AUTHORITY) postDevices(units);
  if (hasOwnServer()) createDevicesSelf(units);
}
