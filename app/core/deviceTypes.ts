import type { ControlState, UnitKind } from './homeTypes';

/** One controllable unit of a device of the joined network. */
export type DeviceUnit = ControlState & {
  /** Address text of the device. */
  controlId: string;
  name: string;
  appId: number;
  isOnOff: boolean;
  apperanceType: UnitKind;
  group: number[];
  index: number;
  unitCount: number;
  isSensor: boolean;
  groupName: string;
  /** 1: the unit can be reached. */
  isLine: number;
  sort: number;
  pid: number;
  cid: number;
  version: string;
  rssi: number;
  functionId: number;
  /** Names of the firmware's features. */
  deviceFunction: string[];
  /** The raw 16-bit lightness behind `level`. */
  bright: number;
  profileVer: number;
  /** Blade angle of a curtain, in percent. */
  angle: number;
};

/** A row of the lists that the screens show: a unit (`type` 0), or a group or room (`type` 1). */
export type ControlRow = ControlState & {
  controlId: string | number;
  name: string;
  index: number;
  group: number[];
  type: number;
  isGroup: boolean;
  apperanceType: UnitKind | '';
  isChecked: boolean;
  isSetting: number;
  appId?: number;
  pid?: number;
  cid?: number;
  isOnOff?: boolean;
  isSensor?: boolean;
  isLine?: number;
  version?: string;
  rssi?: number;
  deviceFunction?: string[];
  bright?: number;
  angle?: number;
  isLoad?: boolean;
  unitCount?: number;
  groupName?: string;
  sort?: number;
  transitionTime?: number;
  maxBrightness?: number;
  functionId?: number;
};

/** A found device that is in no network yet. */
export type ScanDataEntry = {
  apperance: number;
  btAddr: string;
  cid: number;
  pid: number;
  type?: number;
  rssi: number;
  level: number;
  appId?: number;
};
