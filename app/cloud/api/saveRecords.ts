import { type CloudDevice, DeviceApi } from '../DeviceApi';
import { type CloudUnit, DeviceUnitApi } from '../DeviceUnitApi';
import { type CloudGroup, type CloudRoom, GroupApi } from '../GroupApi';
import type { Reply } from '../request';

/**
 * Brings records to the customer's own server, whether it has them or not: each is created, and updated when that is
 * refused. The last reply comes back, or nothing when the server is silent. Without a uid the home is the current one.
 */

type Asking = Promise<Reply | undefined>;

async function createOrUpdate(creating: Asking, update: () => Asking) {
  const reply = await creating;
  return reply?.error ? update() : reply;
}

const rename = ({ groupId, name }: CloudRoom | CloudGroup, homeUid?: string) =>
  GroupApi.updateGroup(groupId, { name }, homeUid);

export const saveRoom = (room: CloudRoom, homeUid?: string) =>
  createOrUpdate(GroupApi.createGroup(room, homeUid), () => rename(room, homeUid));

export const saveGroup = (group: CloudGroup, homeUid?: string) =>
  createOrUpdate(GroupApi.createParentGroup(group, homeUid), () => rename(group, homeUid));

export function saveDevice(device: CloudDevice, homeUid?: string) {
  const { bdAddr, version, pid, cid, appId, name } = device;
  return createOrUpdate(DeviceApi.createDevice(device, homeUid), () =>
    DeviceApi.updateDevice(bdAddr, { version, pid, cid, appId, name }, homeUid),
  );
}

export const saveUnit = (bdAddr: string, unit: CloudUnit, homeUid?: string) =>
  createOrUpdate(DeviceUnitApi.createDeviceUnit(bdAddr, unit, homeUid), () =>
    DeviceUnitApi.updateDeviceUnit(bdAddr, unit.unit, { name: unit.name }, homeUid),
  );
