import type { DeviceBean } from '../../platform/mesh/contract';
import type { DeviceUnit } from '../home/deviceTypes';
import type { UnitKind } from '../home/homeTypes';
import { SyncStorage } from '../SyncStorage';
import { settings } from '../settings';

/** A home of the account, as the cloud lists it. */
type CloudHome = { uuid: string };

export type FirmwareVersion = { appId: number; versionMajor: number; versionMinor: number };

/** The current network and how the phone stands to it. */
const network = {
  UUID: '',
  /** Uid of the current network in the cloud; empty for a private one. */
  MESH_UID: '',
  MESH_ID: '',
  USING_NET: '',
  USING_PWD: '',
  USING_NAME: '',
  /** `accessMode` of the current home. */
  NET_AUTHORITY: '',
  /** The phone's role in the current home. */
  AUTHORITY: '',
  /** As stored in the devices; -1 unknown. */
  MESH_TYPE: -1,
  MESH_THEME_UID: '2',
  /** The cloud user id, enciphered. */
  TORNAVI_ID: SyncStorage.getText('token'),
  PHONE_IMEI: '',
  HOME_LIST: [] as CloudHome[],
  IS_CONNECTED_NETWORK: true,

  /** 0 out, 1 joined, 2 no device around, 3 joining, 4 failed, 9 wrong password. */
  JOIN_MESH: 0,
  /** 1 once the first ping after joining has ended. */
  JOIN_MESH_PING_FINISH: 0,
  /** 1 while the demo home is active: commands then only change the home document. */
  MESH_DEMO: 0,
  /** A device of the network keeps the time: timers can be offered. */
  IS_SET_TIME_SWITCH: false,
  PINGED_ROOMS: [] as number[],
  /** The last value of the mesh event `load`; `PING_FINISH` once the network's devices are known. */
  PING_STATUS: 0,
  PING_FINISH: 1,
  /** The next ping is the first after joining. */
  IS_FIRST_JOIN_MESH: false,
  /** The device whose product id has just been changed. */
  CHANGE_PID_MAC: '',
  /** It is known whether the devices keep names, groups and scenes in their own storage. */
  IS_CHECK_SUPPORT_STORAGE: false,
  /** Some device lacks storage: names go into the network's name table, and pings take the long form. */
  IS_PING_TYPE_NORMAL: false,
  /** The devices' storage has just been read: time to look for scenes that other phones changed. */
  IS_PING_CHECK: false,
  /** Devices were added, and have to be told the names of the rooms; all of them if the network is a new one. */
  IS_SYNC_GROUP_NAME: false,
  IS_SYNC_ALL_GROUP_NAME: false,
  IS_FINGER_MODE: false,
};

const devices = {
  /** The last device report. A change replaces the list, so that look-ups notice it. */
  ALL_DEVICES: [] as readonly DeviceBean[],
  /**
   * One record a unit, built from the report. A change replaces the list and the records that it is about: who draws a
   * unit sees from its record whether anything is new.
   */
  ALL_DEVICES_UNITS: [] as readonly DeviceUnit[],
  ALL_DEVICES_NUM: 0,
  /** The phone has left its network to update a battery device. */
  IS_UPDATE: false,
  OTA_DATA: [] as FirmwareVersion[],
};

/** What the screens are busy with. */
const work = {
  IS_SCAN_DEVICE: false,
  /** Weakest average signal of a device that was held to the phone, in dBm. */
  SCAN_NEARBY_RSSI_AVERAGE: -40,
  IS_ADD_SINGLE_DEVICE: false,
  ADD_SINGLE_BTADDR: '',
  /** Room that adding all devices fills; -1 none. */
  ADD_ALL_ROOM_ID: -1,
  ADD_ALL_ROOM_NAME: '',
  ADD_ALL_DEVICE_NO_NUM: 0,
  IS_START_REMOTE_BEACON: false,
  DELETE_BTADDR: '',
  DELETE_ALL_BTADDR: [] as string[],
  SELECT_TYPE: 'light' as UnitKind,

  LOADING_TYPE: 0,
  LOADING_TIME: 5000,

  SLIDER_IS_MOVE: false,

  /** Most entries of a list of nearby devices, in the themes that limit it. */
  SCAN_DEVICE_NUM: Number.parseInt(SyncStorage.getText('scanNum'), 10) || 10,
  LOG_TOPIC: 'app2manager/debugLog/',
  IS_THEME_COMMERCE: settings.EDITION === 'commerce',
};

export const runtime = { ...network, ...devices, ...work };
