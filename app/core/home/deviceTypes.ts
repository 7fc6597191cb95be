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
export type ControlRow = RowState & (UnitId | GroupId);

type UnitId = { isGroup: false; controlId: string };
type GroupId = { isGroup: true; controlId: number };

/** A unit of the joined network as a row: a copy that the screen may change. */
export type UnitRow = DeviceUnit & UnitId & Pick<RowState, 'type' | 'isChecked' | 'isSetting'>;

type RowState = ControlState & {
  name: string;
  index: number;
  group: number[];
  type: number;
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
  /** Of a group: how many units of the network belong to it. */
  memberCount?: number;
};

/** A found device that is in no network yet. */
export type ScanDataEntry = {
  apperance: number;
  btAddr: string;
  cid: number;
  pid: number;
  /** `ZQ_TOUCH_DEVICE_TYPE_…`; none for a battery device that made itself heard. */
  type?: number;
  /** In dBm; only the scan for close devices tells it. */
  rssi?: number;
  /** To be given back when the device is added. */
  level?: number;
};

/** A unit (address text and unit index) or a group that a panel button drives, and the state it is put into. */
export type ButtonTarget = Partial<ControlState> & {
  controlId: string | number;
  index: number;
  isGroup: boolean;
  apperanceType?: string;
};

/** What a presence sensor drives, and in which of its modes. */
export type SensorLink = {
  mode: number;
  /** Units, groups and rooms in the light that they are to give, or one scene. */
  targets: ControlRow[];
  /** In seconds. */
  offTime?: number;
  /** The sensor knows only the addresses of its targets: they keep time and light themselves. */
  isControlTarget?: boolean;
};

/** What one button of a panel does, as the panel reports it. */
export type ButtonSetting = {
  /** Index of the button. */
  key: number;
  /** The same, or -1 while an older panel's button does nothing. */
  btn: number;
  /** `BTN_FUNC_…`, or 0; an older panel's own code when `opcode` is `UMBRIX_SUBOP_RET_BTNFUNC`. */
  func: number;
  /** Scene id of a scene button; of other buttons the same as `per`, on older panels whatever stands in that field. */
  scene: number;
  /** Percent, signed for steps; 3 for plain switching, a colour loop 0 to 2, or a light mode. */
  per: number;
  controlData: ButtonTarget[];
  opcode: number;
  sceneAuto?: boolean;
};
