/** Kind of a unit, as `apperanceType` of its records names it. */
export type UnitKind = 'light' | 'curtain' | 'switch' | 'sensor' | 'lower' | 'gateway' | 'scene';

export type HomeDocument = { data: HomeEntry[] };

/** One home, which is one mesh network. */
export type HomeEntry = {
  name: string;
  location: string;
  /** The phone's role: "manage" or "other". */
  authority: string;
  /** Uid in the cloud; empty for a network without account. */
  uuid: string;
  themeUid: string;
  /** "private", "anonymous" (shared through the cloud) or empty. */
  accessMode: string;
  adminPwd?: string;
  /** It was created in the user's account, or stands in its list. A home that came by a code is somebody else's. */
  isInAccount?: boolean;
  /** Always exactly one. */
  netData: NetEntry[];
};

export type NetEntry = {
  meshUid: string;
  netId: string;
  name: string;
  password: string;
  authority?: string;
  uuid?: string;
  rooms: RoomEntry[];
  groups: GroupEntry[];
  scene: SceneEntry[];
  quick: QuickEntry[];
  devices: DeviceEntry[];
  gone?: GoneIds;
  /** Devices were added that don't know all the rooms yet. */
  areNamesDue?: boolean;
};

/** Ids that were deleted, the longest ago first. Rooms are groups too. */
export type GoneIds = { groups: number[]; scenes: number[] };

/** A room, or the mirror of one for its curtains or sensors. */
export type RoomEntry = {
  roomId: number;
  name: string;
  /** User groups placed in this room, as texts. */
  groups: string[];
  sort?: number;
  /** The network knew its name when it was last read: if it no longer does, the room was deleted by another phone. */
  isKnown?: boolean;
  /** In the commerce edition a room may have a rhythm, as a group has. */
  rhythmData?: RhythmPoint[];
  isRhythmOpen?: boolean;
};

export type GroupEntry = {
  groupId: number;
  name: string;
  sort: number;
  rhythmData?: RhythmPoint[];
  isRhythmOpen?: boolean;
  transitionTime?: number;
  onOff?: boolean;
  level?: number;
};

export type SceneEntry = {
  sceneId: number;
  name: string;
  icon: number;
  sort: number;
  /** Absent on the two built-in scenes. */
  item?: SceneItem[];
};

/** A unit row of a list, with the state that the screens draw. */
export type ControlState = {
  onOff: boolean;
  isHsl: boolean;
  isCtl: boolean;
  isLevel: boolean;
  /** Percent. */
  level: number;
  temperature: number;
  hue: number;
  saturation: number;
  deltaUv: number;
};

export type SceneItem = Partial<ControlState> & {
  /** Address text of a device, or id of a group. */
  controlId: string | number;
  index: number;
  name: string;
  isGroup: boolean;
  group?: number[];
  type?: number;
  appId?: number;
  pid?: number;
  cid?: number;
  apperanceType?: string;
  /** The same in the scenes of shared homes. */
  appearanceType?: string;
  isSensor?: boolean;
  isChecked?: boolean;
  isSetting?: number;
  isLine?: number;
  version?: string;
  deviceFunction?: string[];
  angle?: number;
  time?: number;
  sort?: number;
  transitionTime?: number;
  delayTime?: number;
  fyrdalSceneMode?: number;
  /** In a classroom: the place of the light, which is its group too. */
  groupId?: number;
};

export type QuickEntry = {
  controlId: string | number;
  /** "group", or the unit's kind. */
  type: string;
  name: string;
  index: number;
};

/** One unit of a device; address, index and kind together are its key. */
export type DeviceEntry = {
  btAddr: string;
  name: string;
  index: number;
  group: number[];
  appId: number;
  apperanceType: UnitKind;
  buttonNames: string[];
  buttonSettings: string[];
  unitCount?: number;
  controlIds: SensorControlEntry[];
  sort: number;
  /** The unit of a panel drives a load. */
  isLoad: boolean;
  pid: number;
  cid: number;
  isPublicKey?: boolean;
  rhythmData?: RhythmPoint[];
  isRhythmOpen?: boolean;
  /** The points that the lamp itself had when `rhythmData` was stored with the rhythm off, as they travel. */
  rhythmInLamp?: string[];
  sceneVersion?: number;
  maxBrightness?: number;
  minBrightness?: number;
  transitionTime?: number;
  bgLevel?: number;
  startHour?: number;
  startMinute?: number;
  endHour?: number;
  endMinute?: number;
  type?: number;
  isGroup?: boolean;
  isSensor?: boolean;
  isChecked?: boolean;
  isSetting?: number;
} & Partial<ControlState>;

/** What a sensor drives. */
export type SensorControlEntry = {
  controlId: string | number;
  /** Of a unit. */
  index?: number;
  /** Only of a sensor that keeps its targets in one configuration. */
  apperanceType?: string;
  isGroup: boolean;
  /** Rooms and groups of the target. */
  groups?: number[];
  step1Time: number;
  func: number;
  step1Level: number;
  step1Para1: number;
  step1Para2: number;
  offDuration: number;
  sensitivity: number;
  luxLimit: number;
  timeType: number;
  startHour: number;
  startMin: number;
  endHour: number;
  endMin: number;
};

/** One of the six points of a day's rhythm. */
export type RhythmPoint = {
  key: number;
  /** Percent. */
  level: number;
  /** Percent of the colour-temperature range. */
  temp: number;
  /** "07:30", or empty. */
  time: string;
  flag: boolean;
  name?: string;
};
