import type { RoomsOf } from '../codes';
import type { ButtonTarget, ControlRow, ScanDataEntry } from '../home/deviceTypes';
import type { SceneItem, UnitKind } from '../home/homeTypes';
import type { Timer, TimerAction, TimerTarget, TimerTime, Weekdays } from '../home/timerTypes';
import type {
  Choice,
  CurtainResult,
  Device,
  EnergySyncInfo,
  FirmwareImage,
  LampParams,
  LampUnit,
  LightParameter,
  NamedTarget,
  OnChoice,
  OnClose,
  OrvineBatch,
  OrvineOption,
  OrvineSensorConfig,
  PowerOn,
  PresenceSensor,
  RhythmCopy,
  SceneHead,
  SceneMember,
  SensorParameter,
  Target,
  TimerPlace,
} from './routeTypes';

/**
 * Every screen that can be opened, with the parameters that it is opened with.
 */
export interface Routes {
  // App shell, start-up and home tab
  Splash: undefined;
  Main: undefined;

  // Lights tab and room device lists
  /** `roomId` -1: the units without a room. */
  RoomDevice: { roomId: number; name: string; apperanceType: 'light' | 'curtain' };
  DeleteDevices: { type: UnitKind };
  RoomSelect: { roomId: number; apperanceType: UnitKind; callback: (roomId: number) => void };

  // Colour and lamp control
  ColorControl: LampParams;
  /** `tabIndex` 0 matches a colour temperature, 1 picks a colour. */
  ColorPick: Target & {
    tabIndex: number;
    onOff: boolean;
    level: number;
    /** What the lamp returns to when it is switched on. */
    lastLevel: number;
    /** Both as this kind of lamp counts them. */
    temperature: number;
    deltaUv: number;
    pid: number;
    cid: number;
  };

  // Cloud client, remote channels and account
  Login: undefined;
  CreateHome: undefined;
  WebViewHelp: undefined;

  // Networks, rooms and provisioning
  NetManagement: undefined;
  AddHome: undefined;
  /** `status` 1 the current network, 2 seen nearby, 3 stored or listed by the cloud. */
  NetDetails: {
    name: string;
    netId: string;
    status: number;
    themeUid: string;
    accessMode: string;
    meshUid?: string;
    password?: string;
    homeUid?: string;
  };
  RoomSetting: { roomId: number; roomName: string };
  RoomManagement: OnClose & { type: RoomsOf };
  ScanQR: undefined;
  /** `tag` is the page that can add the device; only its kinds are handed back. */
  ScanDeviceByQR: {
    tag: 'Page2' | 'Page3' | 'Page4' | 'MainEducatePage' | 'MainPage';
    callback: (device: ScanDataEntry) => void;
  };
  ResetDevice: undefined;
  RemoteNet: undefined;
  GateWayMethodSetting: {
    btAddr: string;
    gateWayType: number;
    methodType: number;
    /** Missing where it isn't sent. */
    ipType?: number;
    ipAddress: string;
    router: string;
    subnetMask: string;
    key: string;
  };

  // Scenes and groups
  Scene: undefined;
  /** Quick controls (`type` 0), or members of a scene (1): handed back to an open scene, or the first of a new one. */
  DevicesSceneQuick:
    | { type: 0 }
    | ({ type: 1 } & Pick<SceneHead, 'sceneId' | 'name'> &
        (
          | { router: 0; data: SceneMember[]; callback: (members?: SceneMember[]) => void }
          | { router: 1; icon: number }
        ));
  /** With `devices`: a new scene and its first members. */
  SceneDetails: SceneHead & { devices?: SceneMember[] };
  /** Without a scene: a new one. */
  EditScene: Partial<OnClose> & { scene?: SceneHead };
  EditGroup: OnClose & { groupId: number; name: string; roomId: number; key?: string };
  /** `unitIndex` -1: every unit of the device. */
  ChooseDevice: OnClose & { roomId: number; name: string; btAddr: string; unitIndex: number; key?: string };
  SwitchLoadDelayTime: NamedTarget & {
    time: number;
    delayTime: number;
    callback: (result: Target & { transitionTime: number; delayTime: number }) => void;
  };

  // Switch panels and remotes
  SwitchSetting: OnClose & Device & { name: string; appId: number; isLine: number; version: string };
  /** `buttonChoose` counts from 1. */
  SwitchButtonSetting: Device & { buttonChoose: number; name: string; roomId: number };
  SwitchChooseDevice: {
    apperanceType: 'light' | 'curtain';
    chooseData: ButtonTarget[];
    buttonFun: number;
    isNew: boolean;
    roomId: number;
  };
  SwitchPercent: { buttonFun: number; percent: number; callback: (percent: number) => void };
  SwitchChooseScene: { sceneId: number; callback: (sceneId: number) => void };
  SwitchBtnFunction: { btnFunc: number; callback: (btnFunc: number) => void };
  /** Red, green and blue. */
  DazzlingLight: {
    btAddr: string;
    colour: [number, number, number];
    callback: (colour: [number, number, number]) => void;
  };
  LockSetting: Device;
  LCSwitchColor: { btAddr: string };
  SwitchBgColor: { btAddr: string; isOrange?: boolean; callback: (isOrange: boolean) => void };
  DeviceOperationalStatus: Device;
  OrvineRemoteSelectGroup: Device;

  // Sensor configuration
  EditSensor: OnClose & {
    btAddr: string;
    name: string;
    unitIndex?: number;
    isLine?: number;
    roomId?: number;
    version?: string;
  };
  /** `router` 1 interval, 2 off time, 3 lux limit, 4 and 5 time of a motion step. */
  EditSensorTime: { router: number; time?: number; pid: number; cid: number };
  SensorChangeDevice: {
    roomId?: number;
    chooseData?: ControlRow[];
    /** None for a sensor that has no modes. */
    mode?: number;
    tag?: 'EditSensorExist' | 'EditSensorNone' | 'SensorDetails';
    /** Only `SensorDetails` gives these two: the lowest screen that the choice of a scene closes, and who gets lamps. */
    key?: string;
    callback?: (targets: ControlRow[]) => void;
  };
  SensorDetails: {
    devices: ControlRow[];
    roomId?: number;
    tag: 'SensorChangeDevice' | 'EditSensorExist';
    key: string;
  };
  EditZeltoSensor: Target;
  EditZeltoSensorSetting: OnChoice & {
    type: 'holdTime' | 'standByDimLevel' | 'standByPeriod' | 'detectionArea' | 'daylightSensor';
    model?: number;
  };
  EditW7Sensor: NamedTarget;
  EditZeltoGroup: { roomId: number };

  // Presence and radar sensor configuration
  EditSensorNew: OnClose & { btAddr: string; unitIndex: number; name: string; isLine: number; version: string };
  EditSensorExist: PresenceSensor;
  EditSensorNone: PresenceSensor;
  /** The mode in force; another one is told by `change_mode`. */
  EditSensorMode: { mode: number };
  ChooseSetting: { type: 'distance' | 'delay'; value?: number; callback: (value: number) => void };
  OrvineSensorDetails: { roomId: number; roomName: string };
  OrvineSensorRoom: undefined;
  EditSeptumSensor: Device;
  SeptumSensorSetting: SensorParameter;

  // Circadian rhythm
  Rhythm: Target & { pid: number; cid: number };
  RhythmNew: Target;
  RhythmSyncDevices: RhythmCopy;

  // Gateways and beacons
  GateWaySetting: { btAddr: string; gateWayType: number; isLine: boolean };
  GateWayIPSetting: { btAddr: string; gateWayType: number; methodType: number; ipType: number; key: string };
  GateWayMoreSetting: { btAddr: string; gateWayType: number };
  OtherPlatform: undefined;
  GateWayServerSetting: { btAddr: string };
  WirelessSetting: undefined;
  Beacon: undefined;
  BeaconScan: undefined;
  /** Without a node, the screen has one chosen. */
  BeaconConfig: { btAddr?: string };
  BeaconLocation: undefined;
  BeaconScene: undefined;
  BeaconSceneDevices: { sceneName: string; chooseData: ControlRow[] };
  /** However it is left, it hands back the targets with their values. */
  BeaconSceneDetails: { sceneName: string; devices: ControlRow[]; callback: (devices: readonly ControlRow[]) => void };

  // Timers and automation
  /** Address of the gateway that keeps timers, or empty. */
  AutoScene: { btAddr: string };
  AddAutoScene: TimerPlace;
  /** The first step of a new timer, or another time for a stored one. */
  AddTimer: TimerPlace | { time: TimerTime; callback: (time: TimerTime) => void };
  /** A new timer's actions outlast a step back to its time, whose screen has that `key`. */
  EditTimer: TimerPlace &
    (
      | { timer: Timer }
      | {
          time: TimerTime;
          actions: readonly TimerAction[];
          key: string;
          callback: (actions: readonly TimerAction[]) => void;
        }
    );
  TimerRepeat: { callback: (days: Weekdays) => void };
  /** Opened by `EditTimer`, the choice goes on to `TimerDetails`. */
  TimerChangeDevice:
    | { tag: 'EditTimer' }
    | { tag: 'TimerDetails'; data: readonly ControlRow[]; callback: (targets: ControlRow[]) => void };
  /** With a `key` it closes the chooser of that key too. */
  TimerDetails: { devices: readonly TimerTarget[]; key?: string };

  // Device settings
  DeviceSetting: OnClose & {
    updateControlId: string | number;
    updateIndex: number;
    updateName: string;
    isUpdateGroup: boolean;
    updateMemberCount?: number;
    updateApperanceType: UnitKind;
    version?: string;
    roomId: number;
    tag: 'Page2' | 'Page3' | 'RoomDevice' | 'ColorControl';
  };
  /** Times in ms. */
  EditTime: { title: string; transitionTime?: number; tag: string; callback: (ms: number) => void };
  SyncDevices: { controlId: string | number; index: number; transitionTime: number };
  SwitchAndSensorMoreSetting: Device & {
    isLine: number;
    version: string;
    apperanceType: UnitKind;
    isMotionOnOff?: boolean;
    isSensorOnOff?: boolean;
    tag: 'SwitchSetting' | 'EditSensor' | 'EditSensorNew' | 'DeviceSetting';
    key: string;
  };
  /** A product id, or a sensor's sensitivity from 0 to 2. */
  ModelSelect: {
    model: number;
    cid: number;
    tag: 'DeviceSetting' | 'SwitchSetting' | 'EditSensor' | 'EditSensorNew';
    callback: (model: number) => void;
  };
  SwitchChooseDetails: { chooseData: ButtonTarget[]; apperanceType: 'light' | 'curtain'; key: string };
  /** What hasn't been read is left out, here and below. */
  PowerAction: LampUnit & { name: string } & (
      | { type: 'powerAction'; powerActionType?: number; callback: (powerOn: PowerOn) => void }
      | { type: 'power'; power?: number; callback: (watts: number) => void }
    );
  /** Currents in mA, the range in percent. */
  CurrentSelect: LampUnit & {
    current?: number;
    minBrightness?: number;
    maxBrightness?: number;
    callback: (current: number) => void;
  };
  PinSetting: LampUnit & {
    /** The wiring as the driver reports it: its default, then the one in use. */
    footPositionData: number[];
    /** The first of two wirings. */
    isCool: boolean;
    callback: (footPositionData: number[]) => void;
  };
  /** In kHz. */
  FrequencySelect: Device & { frequency?: number; callback: (frequency: number) => void };
  SyncLightSetting: LightParameter;
  LightLoadSetting: { btAddr: string };
  CurtainControl: {
    item: ControlRow | SceneItem;
    tag: 'Page3' | 'RoomDevice' | 'SceneDetails';
    callback: (result: CurtainResult) => void;
  };
  StrokeSetting: Device;
  /** In degrees. */
  AngleSetting: { btAddr: string; angle?: number; callback: (angle: number) => void };

  // Firmware update
  /** Of the whole network, or of one device by its version text. */
  Firmware: { version: 'all' } | ({ version: string; btAddr: string } & Partial<Device> & { appId?: number });
  /** `callback` is told when the image has been installed. */
  FirmwareUpgrade: FirmwareImage & Partial<Device> & { key: string };

  // Mine tab, app settings and themes
  AboutUs: undefined;
  Help: undefined;
  WebHelp: { url: string; title: string };
  AppSetting: undefined;
  Theme: undefined;
  /** `callback` goes on once a theme is installed and the scanner has closed. */
  ScanThemeQR: { callback?: () => void };

  // Special lamps
  VovirodColorControl: LampParams;
  VovirodSensor: { btAddr: string; name: string; unitIndex: number; callback: (unitIndex: number) => void };
  /** In seconds. */
  EditVovirodSensorTime: { name: string; time: number; callback: (result: { time: number }) => void };
  VovirodSelectLevel: { level: number; callback: (result: { level: number }) => void };
  SelectSceneMode: { title: string; mode: number; callback: (mode: Choice) => void };
  RobotColorControl: LampParams;
  ChaseSetting: LampParams;
  ChaseManualSetting: { btAddr: string };

  // Orvine edition
  /** `updateOnOff`: the light goes by the clock. */
  EditOrvineSensor: Target & { updateOnOff: boolean; callback: (config: OrvineSensorConfig) => void };
  EditOrvineSensorSetting: OnChoice & { type: OrvineOption; model?: number };
  OrvineLight: OrvineBatch;
  OrvineTimer: OnClose & Device & { name: string };
  EnergyStatistics: NamedTarget & { callback: (info: EnergySyncInfo) => void };
  /** In minutes. */
  EnergyStatisticsTime: OnChoice & { time: number };

  // School edition
  MainEducatePage: undefined;
  EducateSceneDetails: Pick<SceneHead, 'sceneId' | 'name'>;
  EducateSceneDevices: { name: string; data: SceneMember[]; callback: (members?: SceneMember[]) => void };
  CreateNet: OnClose;
  EducateMine: undefined;
  EducateEnergy: undefined;
  EducateGateway: { name: string; uid: string; schoolUid: string };
  EducateGatewaySetting: { name: string; isLine: boolean; btAddr: string; btVersion: string };
  Tag: undefined;

  // Commerce edition
  MainPage: undefined;
  CommerceMine: undefined;
  CommerceAddMeshDevices: { roomId: number };
}

export type RouteName = keyof Routes;
