import { constant } from '../core/constant';
import { isDemo } from '../core/constant/modes';
import { appEvents } from '../core/events';
import { currentNet, editNet } from '../core/home/homes';
import type { DeviceEntry, NetEntry } from '../core/home/homeTypes';
import { isRoom, roomIds } from '../core/home/rooms';
import { SyncStorage } from '../core/SyncStorage';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText } from '../platform/mesh/contract';
import { copyToServer } from './copyToServer';
import { toDevice, toGroup } from './delivery';
import * as storage from './deviceStorage';
import { int, toGroupId } from './sending';
import { type ControlId, findDevice } from './units/lookups';

/** The motors of a motorised light head are a second unit that goes wherever the lamp goes. */
const withMotors = (unit: number) => (constant.THEME_UID === constant.ROBOT_THEME_UID ? [int(unit), 1] : [int(unit)]);

/** Puts a unit into these groups and rooms, and takes it out of all others. */
export const addDeviceGroups = (btAddr: AddressText, unit: number, groups: readonly ControlId[]) =>
  toDevice(btAddr, address => {
    const ids = groups.map(toGroupId).filter(id => !Number.isNaN(id));
    for (const each of withMotors(unit)) ZiRuzUdi.setGroups(address, each, ids);
    copyToServer({ change: 'unitGroups', btAddr, unit, groups: ids });
  });

export const addDeviceGroup = (group: ControlId, btAddr: AddressText, unit: number) =>
  toGroup(group, groupId =>
    toDevice(btAddr, address => {
      for (const each of withMotors(unit)) ZiRuzUdi.addGroups(address, each, groupId);
      copyToServer({ change: 'unitJoins', btAddr, unit, groupId });
    }),
  );

export const deleteDeviceGroup = (group: ControlId, btAddr: AddressText, unit: number) =>
  toGroup(group, groupId =>
    toDevice(btAddr, address => {
      ZiRuzUdi.delGroups(address, int(unit), groupId);
      copyToServer({ change: 'unitLeaves', btAddr, unit, groupId });
    }),
  );

/** The id under which the devices' storage and the server keep a group: a room has one name for its lamps, curtains and sensors. */
export const storedNameId = (groupId: number) =>
  isRoom(groupId) && !constant.IS_THEME_COMMERCE ? roomIds(groupId)[0] : groupId;

/** The network has a table of names, with an entry for each of the three ids. */
const hasNameTable = () =>
  constant.THEME_UID_SET_NAME_BY_OLD.includes(constant.THEME_UID) || constant.IS_PING_TYPE_NORMAL;

/** All ids under which the network may keep a name of this group or room. */
export function namedIds(groupId: number): number[] {
  if (!isRoom(groupId)) return [groupId];
  const ids = [...new Set(roomIds(groupId))];
  return constant.IS_THEME_COMMERCE || hasNameTable() ? ids : ids.slice(0, 1);
}

/** Names a group or room in the devices; `isRenamed` false only repeats the name that it has. */
export const updateGroupName = (group: ControlId, name: string, isRenamed: boolean) =>
  toGroup(group, groupId => {
    if (!name) return;
    if (hasNameTable()) {
      const version = isRenamed
        ? ZiRuzUdi.getNextGroupNameVersion(groupId)
        : ZiRuzUdi.getCurrentGroupNameVersion(groupId);
      ZiRuzUdi.groupNameSetAll(groupId, version, name);
    }
    const id = storedNameId(groupId);
    if (storage.isExitSupportStorageDevice()) storage.updateGroupName(id, name);
    copyToServer({ change: 'groupName', groupId: id, name });
  });

/** Forgets a group, or all three entries of a room, and tells its last name. */
function forget(net: NetEntry, ids: readonly number[], held = ids) {
  const isGone = (id: ControlId) => ids.includes(Number(id));
  const gone = [...net.rooms.filter(room => isGone(room.roomId)), ...net.groups.filter(group => isGone(group.groupId))];
  net.rooms = net.rooms.filter(room => !isGone(room.roomId));
  net.groups = net.groups.filter(group => !isGone(group.groupId));
  net.quick = net.quick.filter(quick => !isGone(quick.controlId));
  for (const device of net.devices) device.group = device.group.filter(id => !held.includes(id));
  for (const scene of net.scene) scene.item = scene.item?.filter(item => !isGone(item.controlId));
  return gone.at(-1)?.name;
}

/** `held` are those of the ids that the devices are told to leave. A name that stays would bring the room back. */
function remove(groupId: number, ids: readonly number[], held = ids) {
  const left = hasNameTable() ? ids : held;
  for (const id of left) ZiRuzUdi.delGroupsAll(SyncStorage.getText('using'), constant.UNIT_MASK_ALL, id);
  appEvents.emit('delete_group', 1);
  const name = editNet(net => forget(net, ids, left)) ?? '';
  for (const id of namedIds(groupId)) storage.deleteGroupName(id, name);
  appEvents.emit('delete_group', 1);
  ZiRuzUdi.allDevicesGroup();
  copyToServer({ change: 'groupGone', groupId: storedNameId(groupId) });
}

/** A panel that has become another model may have fewer relays than the home remembers. */
const isGone = ({ btAddr, index, apperanceType }: DeviceEntry) =>
  apperanceType !== constant.SWITCH_TYPE &&
  index >= (findDevice(btAddr)?.unitInfoList.length ?? Number.POSITIVE_INFINITY);

/** Remotes, the panels beside their loads and what has no power are in a room only by the home's own word. */
const isHeld = (id: number) =>
  constant.ALL_DEVICES.some(device => device.unitInfoList.some(unit => unit.groupList.includes(id))) ||
  currentNet()?.devices.some(entry => entry.group.includes(id) && !isGone(entry));

/**
 * Deletes a group, or a room that no unit belongs to any more. The app event `delete_group` tells the outcome: once the
 * devices have been told, and again when the home has forgotten it too.
 */
export const deleteGroup = (group: ControlId) =>
  toGroup(group, groupId => {
    const ids = isRoom(groupId) ? roomIds(groupId) : [groupId];
    if (isRoom(groupId) && ids.some(isHeld)) appEvents.emit('delete_group', 0);
    else remove(groupId, ids, [groupId]);
  });

/** Deletes a room whatever is in it: its units stay in the home, without a room. */
export const dissolveRoom = (room: ControlId) => toGroup(room, roomId => remove(roomId, [...new Set(roomIds(roomId))]));

/** The same for a user group of any home: in the demo home it is only forgotten. */
export function dissolveGroup(groupId: number) {
  if (isDemo()) editNet(net => forget(net, [groupId]));
  else deleteGroup(groupId);
}

/** Otherwise the name is set in the old way, which has another answer. */
export const isNameInStorage = (btAddr: AddressText) =>
  !constant.THEME_UID_SET_NAME_BY_OLD.includes(constant.THEME_UID) && storage.isSupportStorageName(btAddr);

export const updateDeviceName = (btAddr: AddressText, name: string) =>
  toDevice(btAddr, address => {
    if (!name) return;
    if (isNameInStorage(btAddr)) storage.updateDeviceName(btAddr, name);
    else ZiRuzUdi.deviceNameSet(address, name);
  });

/** Asks a device to leave the network. All that is known of it stays until it has agreed. */
export const deleteDevice = (btAddr: AddressText) =>
  toDevice(btAddr, address => {
    constant.DELETE_BTADDR = btAddr;
    ZiRuzUdi.deleteDevice(address, 0, constant.ACK_TYPE_ALL);
  });
