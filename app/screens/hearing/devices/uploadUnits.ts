import { DeviceApi } from '../../../cloud/DeviceApi';
import { DeviceUnitApi } from '../../../cloud/DeviceUnitApi';
import { HttpUtils } from '../../../cloud/HttpUtils';
import { inTurn } from '../../../cloud/inTurn';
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

async function createUnit(unit: DeviceUnit) {
  const { controlId: bdAddr, name, appId, pid, cid, unitCount, version, index, apperanceType } = unit;
  const device = { bdAddr, name, appId, pid, cid, units: unitCount, version, meshId: constant.MESH_ID };
  // Refused for each unit after the first: the device exists by then.
  if (!(await DeviceApi.createDevice(device))) return false;
  await DeviceUnitApi.createDeviceUnit(bdAddr, { unit: index, appearanceType: apperanceType, name, visible: true });
  return true;
}

/**
 * The same on the customer's own server, which keeps a record of each unit. All take their turns at once, before
 * anything else is told about them.
 */
function createDevicesSelf(units: readonly DeviceUnit[]) {
  let creating = Promise.resolve(true);
  for (const unit of units) {
    const before = creating;
    creating = inTurn(unit.controlId, async () => (await before) && createUnit(unit));
  }
}

export function uploadUnits(units: readonly DeviceUnit[]) {
  if (constant.NET_AUTHORITY) postDevices(units);
  if (hasOwnServer()) createDevicesSelf(units);
}
