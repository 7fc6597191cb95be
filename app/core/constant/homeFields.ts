import type { DeviceBean } from '../../platform/mesh/contract';
import type { DeviceUnit } from '../home/deviceTypes';
import { lightRoomsIn, themeOf } from '../home/homeTheme';
import type { HomeEntry, NetEntry } from '../home/homeTypes';
import { isDemoNet } from '../home/ids';
import { MeshStatus } from '../meshStatus';
import { theme } from './theme';

export type FirmwareVersion = { appId: number; versionMajor: number; versionMinor: number };

/** What begins anew with every join, also of the network that the phone was in. */
export const networkFields = ({ netId, password, name }: Pick<NetEntry, 'netId' | 'password' | 'name'>) => ({
  USING_NET: netId,
  MESH_ID: netId,
  USING_PWD: password,
  USING_NAME: name,
  /** As stored in the devices; -1 unknown. */
  MESH_TYPE: -1,
  /** The next ping is the first after joining. */
  IS_FIRST_JOIN_MESH: true,
  /** The last value of the mesh event `load`; `PING_FINISH` once the network's devices are known. */
  PING_STATUS: 0,
  /** 1 once the first ping after joining has ended. */
  JOIN_MESH_PING_FINISH: 0,
  /** It is known whether the devices keep names, groups and scenes in their own storage. */
  IS_CHECK_SUPPORT_STORAGE: false,
  /** Some device lacks storage: names go into the network's name table, and pings take the long form. */
  IS_PING_TYPE_NORMAL: false,

  /** The last device report, without devices that have left. A change replaces the list, so that look-ups notice it. */
  ALL_DEVICES: [] as readonly DeviceBean[],
  /**
   * One record a unit, built from the report. A change replaces the list and the records that it is about: who draws a
   * unit sees from its record whether anything is new.
   */
  ALL_DEVICES_UNITS: [] as readonly DeviceUnit[],
  /** The length of the whole report, with devices that have left but are still listed. */
  ALL_DEVICES_NUM: 0,
  LEFT_DEVICES_NUM: 0,
  ADD_SINGLE_BTADDR: '',
});

/** What follows from the theme of a home. */
export const themeFields = (themeUid: string) => ({
  /** The theme of the current network: devices that are added to it are told. */
  MESH_THEME_UID: themeUid,
  /** From a light room to the curtain room that mirrors it. */
  LIGHT_GROUP_NUM: lightRoomsIn(themeUid),
});

/** How a home is known in the cloud, and what the phone may do there. */
export const cloudFields = ({ uuid, authority, accessMode, netData: [{ meshUid }] }: HomeEntry) => ({
  UUID: uuid,
  /** Uid of the current network in the cloud; empty for a private one. */
  MESH_UID: meshUid,
  /** `accessMode` of the current home. Only one that has a copy in the cloud counts as having any. */
  NET_AUTHORITY: accessMode === 'private' ? '' : accessMode,
  /** The phone's role in the current home. */
  AUTHORITY: authority,
});

const NO_HOME: HomeEntry = {
  ...{ name: '', location: '', authority: '', uuid: '', themeUid: theme.DEFAULT_THEME_UID, accessMode: '' },
  netData: [
    { meshUid: '', netId: '', name: '', password: '', rooms: [], groups: [], scene: [], quick: [], devices: [] },
  ],
};

/**
 * Every field that belongs to the current home, as it is when that has just been entered; without one, as it is in no
 * home. What the phone remembers of one home and not of the next has its place here.
 */
export function homeFields(home = NO_HOME) {
  const [net] = home.netData;
  const isDemo = isDemoNet(net);
  return {
    ...networkFields(net),
    ...themeFields(themeOf(home)),
    ...cloudFields(home),

    /** 1 while the demo home is active: commands then only change the home document. */
    MESH_DEMO: isDemo ? 1 : 0,
    /** 0 out, 1 joined, 2 no device around, 3 joining, 4 failed, 9 wrong password. The demo home is always joined. */
    JOIN_MESH: isDemo ? MeshStatus.JOINED : MeshStatus.LEFT,
    /** A device of the network keeps the time: timers can be offered. */
    IS_SET_TIME_SWITCH: isDemo,
    PINGED_ROOMS: [] as number[],
    OTA_DATA: [] as FirmwareVersion[],
    /** The phone has left its network to update a battery device. */
    IS_UPDATE: false,
    /** The device whose product id has just been changed. */
    CHANGE_PID_MAC: '',

    /** 1 while a network of a list is being joined: the list's page tells what comes of it, and takes its names. */
    LOGIN_MESH: 0,
    /** The devices' storage has just been read: time to look for scenes that other phones changed. */
    IS_PING_CHECK: false,
    /** Devices were added, and have to be told the names of the rooms; all of them if the network is a new one. */
    IS_SYNC_GROUP_NAME: net.areNamesDue === true,
    IS_SYNC_ALL_GROUP_NAME: false,

    IS_SCAN_DEVICE: false,
    IS_ADD_SINGLE_DEVICE: false,
    /** Room that adding all devices fills; -1 none. */
    ADD_ALL_ROOM_ID: -1,
    ADD_ALL_ROOM_NAME: '',
    ADD_ALL_DEVICE_NO_NUM: 0,
    IS_START_REMOTE_BEACON: false,
    DELETE_BTADDR: '',
    DELETE_ALL_BTADDR: [] as string[],
  };
}
