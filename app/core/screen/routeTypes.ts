import type { TextKey } from '../../i18n/en';
import type { SunTimes } from '../../platform/mesh/contract';
import type { ControlRow, SensorLink } from '../home/deviceTypes';
import type { ControlState, RhythmPoint, SceneEntry, SceneItem } from '../home/homeTypes';

/** What screens hand to each other. `btAddr` is a device's address text, `key` the place of a screen on the stack. */

/** Told when the screen closes. */
export type OnClose = { callback: () => void };

export type Device = { btAddr: string; pid: number; cid: number };

/** A unit, by address text and unit index, or a group or room by its id. */
export type Target = { controlId: string | number; isGroup: boolean; unitIndex: number };
export type NamedTarget = Target & { name: string };

/** A choice from a list of values. Nothing is handed back when nothing was chosen. */
export type Choice = { name: string; value: number };
export type OnChoice = { callback: (choice?: Choice) => void };

// Lamps

/** The colour screens of all kinds of lamps open with the same parameters. */
export type LampParams = NamedTarget & {
  /** Route of the caller; decides what is offered, and where values are read from. */
  router: string;
  isHsl: boolean;
  isCtl?: boolean;
  /** The caller's row of the lamp. */
  item?: ControlRow;
  /** Of a member of a scene, in ms. */
  time?: number;
  delayTime?: number;
  fyrdalSceneMode?: number;
  /** Told the last values when the screen closes. */
  callback?: (result: LampResult) => void;
};

/** A lamp's light as other screens store it; all but the level in the lamp's 16 bits. */
export type LampLight = {
  /** Percent. */
  level: number;
  /** -1 while the lamp shows white. */
  hue: number;
  saturation: number;
  /** -1 while it shows a colour. */
  temperature: number;
  deltaUv: number;
};

/** Of the light only what is known or was chosen: for the rest the caller keeps what it has. */
export type LampResult = Pick<Target, 'controlId' | 'isGroup'> &
  Partial<LampLight> & {
    index?: number;
    transitionTime?: number;
    delayTime?: number;
    fyrdalSceneMode?: number;
    /** The user has set the light, if only to what it was before. */
    isTouched?: boolean;
  };

/** What the curtain hasn't reported and the user hasn't set is left out. */
export type CurtainResult = Target & {
  /** Percent of the blades' way. */
  angle?: number;
  level?: number;
  delayTime?: number;
};

// Scenes

export type SceneHead = Pick<SceneEntry, 'sceneId' | 'name' | 'icon'>;
export type SceneMember = Pick<SceneItem, 'controlId' | 'index'>;

// Sensors

/** `link` is missing while the sensor hasn't told it. */
export type PresenceSensor = Device & { unitIndex: number; roomId?: number; link?: SensorLink };

// Rhythm

/** A rhythm that was written to one target and may be copied to others. */
export type RhythmCopy = {
  isCircle: boolean;
  data: RhythmPoint[];
  /** The points as the device got them. */
  astroList: string[];
  sunTimes: SunTimes;
  longitude: number;
  latitude: number;
  key: string;
};

// Timers

/** The gateway that keeps a timer, with the scenes that are its own. Without one the mesh keeps the timer. */
export type TimerPlace = { gateway?: { btAddr: string; scenes: readonly Pick<SceneEntry, 'sceneId' | 'name'>[] } };

// Light parameters

export type LampUnit = { controlId: string; index: number; pid: number; cid: number };

/** The flags say which values count: a colour, a white light, a level, or else on and off. */
export type PowerOnState = Partial<ControlState>;

/** What a lamp does when the power comes back; only a custom action has a state. */
export type PowerOn = { powerActionType: number; settingInfo?: PowerOnState };

/** A light parameter that was set on one unit and may be copied to others like it. */
export type LightParameter = { controlId: string; index: number } & (
  | ({ router: 'PowerAction'; type: 'powerAction' } & PowerOn)
  | { router: 'PowerAction'; type: 'power'; power: number }
  | { router: 'CurrentSelect'; settingPara: number; pid: number; cid: number }
  | { router: 'PinSetting'; pinData: number[]; pid: number; cid: number }
);

export type FirmwareImage = {
  appId: number;
  currentVersion: string;
  newVersion: string;
  versionMajor: number;
  versionMinor: number;
  uri: string;
  descriptions: string;
};

// Orvine lights

/** The settings of a lamp with a day plan, as they travel. */
export type OrvineSensorConfig = {
  /** Either flag is missing when it was neither read nor chosen. */
  photoFlag?: boolean;
  luminanceSensitivity: number;
  motionFlag?: boolean;
  motionSensitivity: number;
  enable: number;
  step1Time: number;
  func: number;
  step1Level: number;
  step1Para1: number;
  step1Para2: number;
  offDuration: number;
  step2Time: number;
  step2Level: number;
  finalLevel: number;
  /** Percent; missing when it was neither read nor chosen. */
  maxBrightness?: number;
};

/** `time` in minutes, `power` in watts. */
export type EnergySyncInfo = { onOff: boolean; time: number; motionOnOff: boolean; power: number };

/** The values of a day plan that are chosen on a screen of their own. */
export type OrvineOption =
  | `t${1 | 2 | 3}${'Normal' | 'Trigger'}Level`
  | 'detectionArea'
  | 'triggerTimeout'
  | 'controlTimeout'
  | 'luxTriggerLevel'
  | 'luxTriggerTimeout'
  | 'luxMin';

export type OrvineBatch = { controlId: string | number; unitIndex: number } & (
  | { type: 'sync'; syncInfo: OrvineSensorConfig }
  | { type: 'syncEnergy'; syncInfo: EnergySyncInfo }
  | ({ type: 'export' | 'clear' } & Omit<EnergySyncInfo, 'onOff'>)
  | { type: 'bind' }
);

/** Values of a radar sensor, by the text that names them. */
export type SensorParameter = Pick<Device, 'pid' | 'cid'> & {
  title: TextKey;
  value?: number;
  callback: (value: number) => void;
};
