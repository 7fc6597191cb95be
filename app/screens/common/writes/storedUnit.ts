import { constant } from '../../../core/constant';
import { currentNet, editNet } from '../../../core/home/homes';
import type { DeviceEntry, NetEntry } from '../../../core/home/homeTypes';
import { isRoom, isWholeHome, roomIds } from '../../../core/home/rooms';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Write } from '../../../devices/confirmed';
import { registrationWrite } from '../../../devices/sync/networkNames';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { hasStoredGroups } from '../../../mesh/units/unitRecords';

/** Names a unit, as any row does. The kind tells apart the lamp and the sensor that share an index in some panels. */
export type UnitId = { controlId: string | number; index: number; apperanceType?: string };

export const entryIn = (net: NetEntry | undefined, { controlId, index, apperanceType }: UnitId) =>
  net?.devices.find(
    entry =>
      entry.btAddr === controlId &&
      entry.index === Number(index) &&
      (!apperanceType || entry.apperanceType === apperanceType),
  );

export const editEntry = (unit: UnitId, change: Partial<DeviceEntry>) =>
  editNet(net => void Object.assign(entryIn(net, unit) ?? {}, change));

/** Battery devices are asleep most of the time: the others remember them, and the sensors of convertible panels. */
export const isRegistered = (entry: Pick<DeviceEntry, 'apperanceType' | 'pid' | 'cid'>) =>
  DeviceFunctionByPidCidUtil.isPower(entry.pid, entry.cid) ||
  (entry.apperanceType === constant.SENSOR_TYPE && hasStoredGroups(entry));

export const roomAmong = (groups: readonly number[]) => groups.find(id => isRoom(id) && !isWholeHome(id));

export const roomName = (roomId: number) => currentNet()?.rooms.find(room => Number(room.roomId) === roomId)?.name;

/** Other phones learn of a room from the devices. One that this home doesn't know has no name to tell. */
export function tellRoomName(roomId: number) {
  const name = roomName(roomId);
  if (name && !isWholeHome(roomId)) MeshUtil.updateGroupName(roomId, name, false);
}

export type Firmware = { appId: number; versionMajor: number; versionMinor: number };

const UNKNOWN_FIRMWARE: Firmware = { appId: 0, versionMajor: 0, versionMinor: 0 };

/** Has the devices with storage remember the name and room of such a unit. */
export function registration(
  { btAddr, pid, cid, name, group }: Pick<DeviceEntry, 'btAddr' | 'pid' | 'cid' | 'name' | 'group'>,
  { appId, versionMajor, versionMinor } = UNKNOWN_FIRMWARE,
): Write {
  const roomId = roomAmong(group) ?? group[0] ?? 0;
  const [lightRoom] = roomIds(roomId);
  const knownAs = roomName(lightRoom);
  return registrationWrite(btAddr, { name, group: roomId, pid, cid }, () => {
    StorageUtil.updateLowGroupName(btAddr, appId, versionMajor, versionMinor, cid, pid, roomId, name);
    if (knownAs && !isWholeHome(roomId)) StorageUtil.updateGroupName(lightRoom, knownAs);
  });
}
