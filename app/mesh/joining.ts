// Complete: a message that devices understand stays here also while nobody sends it.

import { RemoteUtil } from '../cloud/RemoteUtil';
import { constant } from '../core/constant';
import { networkFields } from '../core/constant/homeFields';
import { isDemo } from '../core/constant/modes';
import { appEvents } from '../core/events';
import { isJoined } from '../core/home/reach';
import { I18n } from '../core/I18n';
import { SyncStorage } from '../core/SyncStorage';
import { LoadingKind } from '../core/screen/loadingKinds';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText } from '../platform/mesh/contract';
import { toDevice, toNetwork } from './delivery';
import { getvAddr } from './units/lookups';
import { ProfileConstant } from './vendor/profileConstant';

const { ACK_TYPE_NONE, ACK_TYPE_ALL, BROADCAST_ADDR, UNIT_MASK_ALL } = constant;

/** Joins a network and forgets the devices of the one before. What comes of it tells the mesh event `onMeshStatus`. */
export function joinMesh(netId: string, password: string, name: string) {
  Object.assign(constant, networkFields({ netId, password, name }));
  ZiRuzUdi.switchNet(netId, password, name, true);
  ZiRuzUdi.storageEnable(netId, true);
  appEvents.emit('join_mesh', netId);
  RemoteUtil.setDataTransmitByBLE(true);
}

/** Lets every device know that the phone is there; to be repeated every 110 s. */
export const phoneInMesh = () => ZiRuzUdi.phoneInMesh(BROADCAST_ADDR, UNIT_MASK_ALL, 120);

/** In finger mode a room's devices are looked for when its tab is opened, once after each join. */
export function pingRoomData(roomId: number) {
  const { IS_FINGER_MODE, PINGED_ROOMS } = constant;
  if (!IS_FINGER_MODE || isDemo() || !isJoined() || PINGED_ROOMS.includes(roomId)) return;
  PINGED_ROOMS.push(roomId);
  ZiRuzUdi.pingGroup(roomId);
}

/** Reads one device of the report anew. */
export function pingSingleDevice(btAddr: AddressText) {
  const vAddr = getvAddr(btAddr);
  if (vAddr.length > 0) ZiRuzUdi.ping(vAddr);
}

/** What devices send on this channel arrives as the mesh event `onChannelDataReceived`. */
export const otaPing = () => ZiRuzUdi.API_register_mesh_data_channel(251);

/** Wakes the battery devices. */
export const wakePower = () => toNetwork(() => ZiRuzUdi.pingLowPowerAll());

export const setFingerEnable = (isOn: boolean) => ZiRuzUdi.setFingerEnable(isOn ? 1 : 0);

/** Takes a found device into the network; `level` is the one that it was found with. */
export function addSingleDevice(btAddr: AddressText, level: number) {
  if (!btAddr.includes(':')) return;
  constant.IS_SCAN_DEVICE = false;
  ZiRuzUdi.API_scan_nearby_dev(false, constant.SCAN_NEARBY_RSSI);
  ZiRuzUdi.API_scan_discoverable_dev(false);
  if (level === ProfileConstant.ZQ_ADD_DEVICE_LEVEL_2 || constant.USING_PWD.length > 4) {
    ZiRuzUdi.addSingleDeviceLevel(btAddr, level);
  } else ZiRuzUdi.addSingleDevice(btAddr);
}

/** Takes every new device around into the network. */
export function addAllDevices() {
  constant.ADD_ALL_DEVICE_NO_NUM = 0;
  ZiRuzUdi.addAllDevice();
}

export function addAllDeviceStop() {
  constant.ADD_ALL_DEVICE_NO_NUM = 0;
  ZiRuzUdi.addAllDeviceStop();
  appEvents.emit('loading', LoadingKind.GIVE_ROOMS);
}

/** Removes one of many devices; the more there are, the wider `spread` in time they have to answer. */
export const deleteAllDevice = (btAddr: AddressText, spread: number) =>
  toDevice(btAddr, address => {
    if (!constant.DELETE_ALL_BTADDR.includes(btAddr)) constant.DELETE_ALL_BTADDR.push(btAddr);
    ZiRuzUdi.deleteDevice(address, spread, ACK_TYPE_ALL);
  });

/** Every device leaves the network. */
export const deleteNet = () => toNetwork(() => ZiRuzUdi.deleteDevice(BROADCAST_ADDR, 0, ACK_TYPE_NONE));

/** What a network without a name of its own is called. */
export const isUsualName = (name: string) => name === I18n.t('net_work') + SyncStorage.getText('using');

/** Names the network in its devices, unless it has no name but the usual one. */
export function updateMeshName(name: string) {
  if (!name || isUsualName(name)) return;
  toNetwork(() => ZiRuzUdi.meshNameSetAll(name));
}
