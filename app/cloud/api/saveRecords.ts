import type { CloudHome } from '../cloudHome';
import { type CloudDevice, DeviceApi } from '../DeviceApi';
import { type CloudUnit, DeviceUnitApi } from '../DeviceUnitApi';
import { type CloudGroup, type CloudRoom, GroupApi } from '../GroupApi';
import type { Reply } from '../request';

/**
 * Brings records to the customer's own server, whether it has them or not: each is created, and updated when that is
 * refused. The last reply comes back, or nothing when the server is silent. Without a home it is the current one.
 */

type Asking = Promise<Reply | undefined>;

async function createOrUpdate(creating: Asking, update: () => Asking) {
  const reply = await creating;
  return reply?.error ? update() : reply;
}

const rename = ({ groupId, name }: CloudRoom | CloudGroup, home?: CloudHome) =>
  GroupApi.updateGroup(groupId, { name }, home);

export const saveRoom = (room: CloudRoom, home?: CloudHome) =>
  createOrUpdate(GroupApi.createGroup(room, home), () => rename(room, home));

export const saveGroup = (group: CloudGroup, home?: CloudHome) =>
  createOrUpdate(GroupApi.createParentGroup(group, home), () => rename(group, home));

export function saveDevice(device: CloudDevice, home?: CloudHome) {
  const { bdAddr, version, pid, cid, appId, name } = device;
  return createOrUpdate(DeviceApi.createDevice(device, home), () =>
    DeviceApi.updateDevice(bdAddr, { version, pid, cid, appId, name }, home),
  );
}

export const saveUnit = (bdAddr: string, unit: CloudUnit, home?: CloudHome) =>
  createOrUpdate(DeviceUnitApi.createDeviceUnit(bdAddr, unit, home), () =>
    DeviceUnitApi.updateDeviceUnit(bdAddr, unit.unit, { name: unit.name }, home),
  );
