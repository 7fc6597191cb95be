import type { Routes } from '../core/screen/routes';

const lamp = { controlId: 'C4:4F:33:00:00:01', unitIndex: 0, isGroup: false };
const driver = { controlId: lamp.controlId, index: 0, pid: 69, cid: 32771 };
const panel = { btAddr: lamp.controlId, pid: 66, cid: 32771 };
const light = { onOff: true, level: 50, temperature: 4000, deltaUv: 0, pid: 78, cid: 32771 };

/** What each screen is opened with by the test that draws them all. */
export const samples: { [Name in keyof Routes]: Routes[Name] } = {
  // Shell
  Splash: undefined,
  Main: undefined,

  // Lights
  RoomDevice: { roomId: 1, name: 'Living room', apperanceType: 'light' },
  DeleteDevices: { type: 'light' },
  RoomSelect: { roomId: 1, apperanceType: 'light', callback() {} },

  // Colour
  ColorControl: { ...lamp, name: 'Lamp', router: 'Page2', isHsl: true },
  ColorPick: { ...lamp, ...light, lastLevel: 100, tabIndex: 1 },

  // Account
  Login: undefined,
  CreateHome: undefined,
  WebViewHelp: undefined,

  // Networks
  NetManagement: undefined,
  AddHome: undefined,
  NetDetails: { name: 'Home', netId: '11121314', status: 3, themeUid: '2', accessMode: 'private' },
  ScanQR: undefined,
  ResetDevice: undefined,
  ScanDeviceByQR: { tag: 'Page2', callback() {} },
  RoomManagement: { type: 0, callback() {} },
  RoomSetting: { roomId: 1, roomName: 'Living room' },
  RemoteNet: undefined,
  GateWayMethodSetting: {
    btAddr: lamp.controlId,
    gateWayType: 2,
    methodType: 1,
    ipType: 0,
    ipAddress: '',
    router: '',
    subnetMask: '',
    key: '',
  },

  // Scenes
  Scene: undefined,
  EditScene: {},
  DevicesSceneQuick: { type: 0 },
  SceneDetails: { sceneId: 0, name: 'Evening', icon: 3, devices: [{ controlId: 0, index: 0 }] },
  SwitchLoadDelayTime: { ...lamp, name: 'Lamp', time: 0, delayTime: 1500, callback() {} },
  ChooseDevice: { roomId: 1, name: 'Living room', btAddr: lamp.controlId, unitIndex: 0, callback() {} },
  EditGroup: { groupId: 160, name: 'Sofa lights', roomId: 1, callback() {} },

  // Switches
  SwitchSetting: { ...panel, name: 'Panel', appId: 61699, isLine: 1, version: '61699 1.8', callback() {} },
  SwitchButtonSetting: { ...panel, buttonChoose: 1, name: 'Panel', roomId: 1 },
  SwitchChooseDevice: { apperanceType: 'light', chooseData: [], buttonFun: 3, isNew: true, roomId: 1 },
  SwitchBtnFunction: { btnFunc: 3, callback() {} },
  SwitchPercent: { buttonFun: 11, percent: -30, callback() {} },
  SwitchChooseScene: { sceneId: -1, callback() {} },
  OrvineRemoteSelectGroup: { ...panel, pid: 132 },
  LockSetting: panel,
  DazzlingLight: { ...panel, colour: [255, 128, 0], callback() {} },
  LCSwitchColor: panel,
  SwitchBgColor: { ...panel, isOrange: true, callback() {} },
  DeviceOperationalStatus: { ...panel, pid: 127 },

  // Sensors
  SensorChangeDevice: { roomId: 65, mode: 1 },
  SensorDetails: { devices: [], tag: 'EditSensorExist', key: '' },
  EditZeltoSensor: lamp,
  EditZeltoSensorSetting: { type: 'holdTime', model: 60, callback() {} },
  EditW7Sensor: { ...lamp, name: 'Lamp' },
  EditZeltoGroup: { roomId: 1 },
  EditSensor: { btAddr: lamp.controlId, name: 'Sensor', callback() {} },
  EditSensorTime: { router: 2, time: 45, pid: 61, cid: 32771 },

  // Presence sensors
  EditSensorNew: {
    btAddr: lamp.controlId,
    unitIndex: 0,
    name: 'Sensor',
    isLine: 1,
    version: '61722 1.8',
    callback() {},
  },
  EditSensorExist: { ...panel, pid: 164, unitIndex: 0 },
  EditSensorNone: { ...panel, pid: 163, unitIndex: 0 },
  EditSensorMode: { mode: 1 },
  ChooseSetting: { type: 'distance', value: 40, callback() {} },
  EditSeptumSensor: { ...panel, pid: 163 },
  SeptumSensorSetting: { pid: 163, cid: 32771, title: 'detection_range', value: 410, callback() {} },
  OrvineSensorRoom: undefined,
  OrvineSensorDetails: { roomId: 1, roomName: 'Living room' },

  // Rhythm
  RhythmNew: lamp,
  RhythmSyncDevices: {
    ...{ isCircle: false, data: [], astroList: [], sunTimes: [360, 1080, 360, 1080, 360, 1080] },
    ...{ longitude: 0, latitude: 0, key: '' },
  },
  Rhythm: { ...lamp, pid: 81, cid: 32771 },

  // Gateways
  OtherPlatform: undefined,
  GateWaySetting: { btAddr: lamp.controlId, gateWayType: 2, isLine: true },
  GateWayIPSetting: { btAddr: lamp.controlId, gateWayType: 1, methodType: 0, ipType: 1, key: '' },
  GateWayServerSetting: { btAddr: lamp.controlId },
  GateWayMoreSetting: { btAddr: lamp.controlId, gateWayType: 1 },
  WirelessSetting: undefined,
  Beacon: undefined,
  BeaconScan: undefined,
  BeaconConfig: {},
  BeaconLocation: undefined,
  BeaconScene: undefined,
  BeaconSceneDevices: { sceneName: 'Arrival', chooseData: [] },
  BeaconSceneDetails: { sceneName: 'Arrival', devices: [], callback() {} },

  // Timers
  AutoScene: { btAddr: '' },
  AddAutoScene: {},
  AddTimer: {},
  TimerRepeat: { callback() {} },
  EditTimer: { timer: { id: 0, isOn: true, hour: 7, minute: 5, days: [1, 5], actions: [{ kind: 'unknown' }] } },
  TimerChangeDevice: { tag: 'EditTimer' },
  TimerDetails: { devices: [{ controlId: 0, index: 0, onOff: true }] },

  // Settings
  DeviceSetting: {
    updateControlId: lamp.controlId,
    updateIndex: 0,
    updateName: 'Lamp',
    isUpdateGroup: false,
    updateApperanceType: 'light',
    roomId: 1,
    tag: 'Page2',
    callback() {},
  },
  SwitchAndSensorMoreSetting: {
    btAddr: lamp.controlId,
    pid: 162,
    cid: 32771,
    isLine: 1,
    version: '61699 1.8',
    apperanceType: 'switch',
    tag: 'SwitchSetting',
    key: '',
  },
  SwitchChooseDetails: { chooseData: [{ ...driver, isGroup: false }], apperanceType: 'light', key: '' },
  LightLoadSetting: { btAddr: lamp.controlId },
  CurtainControl: { item: { ...driver, name: 'Blind', isGroup: false, pid: 121 }, tag: 'SceneDetails', callback() {} },
  StrokeSetting: { btAddr: lamp.controlId, pid: 117, cid: 32771 },
  ModelSelect: { model: 63, cid: 32771, tag: 'DeviceSetting', callback() {} },
  PowerAction: { ...driver, name: 'Lamp', type: 'power', power: 18, callback() {} },
  CurrentSelect: { ...driver, current: 300, callback() {} },
  PinSetting: { ...driver, footPositionData: [1, 2, 2, 1], isCool: true, callback() {} },
  SyncDevices: { ...driver, transitionTime: 2000 },
  SyncLightSetting: { ...driver, router: 'CurrentSelect', settingPara: 150 },
  EditTime: { title: 'Fade duration', transitionTime: 1300, tag: 'DeviceSetting', callback() {} },
  AngleSetting: { btAddr: lamp.controlId, angle: 45, callback() {} },
  FrequencySelect: { btAddr: lamp.controlId, pid: 63, cid: 32771, frequency: 4, callback() {} },

  // Firmware
  Firmware: { version: 'all' },
  FirmwareUpgrade: {
    ...{ appId: 61700, versionMajor: 2, versionMinor: 0, currentVersion: '61700 1.8', newVersion: '61700 2.0' },
    ...{ uri: 'https://images.test/61700_2_0.bin', descriptions: 'Quieter at both ends', key: 'Firmware' },
  },

  // Mine
  AppSetting: undefined,
  Theme: undefined,
  AboutUs: undefined,
  Help: undefined,
  WebHelp: { url: 'https://example.org/', title: 'User Agreement' },
  ScanThemeQR: {},

  // Lamps
  VovirodColorControl: { ...lamp, name: 'Reading lamp', router: 'Page2', isHsl: false },
  VovirodSensor: { btAddr: lamp.controlId, name: 'Reading lamp', unitIndex: 0, callback() {} },
  EditVovirodSensorTime: { name: 'Unmanned time', time: 45, callback() {} },
  VovirodSelectLevel: { level: 5, callback() {} },
  SelectSceneMode: { title: 'Mode', mode: 1, callback() {} },
  RobotColorControl: { ...lamp, name: 'North head', router: 'Page2', isHsl: false },
  ChaseSetting: { ...lamp, name: 'Sun tracker', router: 'Page2', isHsl: false },
  ChaseManualSetting: { btAddr: lamp.controlId },

  // Orvine
  EditOrvineSensor: { ...lamp, updateOnOff: true, callback() {} },
  EditOrvineSensorSetting: { type: 't1TriggerLevel', model: 80, callback() {} },
  EnergyStatistics: { ...lamp, name: 'Lamp', callback() {} },
  EnergyStatisticsTime: { time: 60, callback() {} },
  OrvineLight: { ...lamp, type: 'bind' },
  OrvineTimer: { ...panel, name: 'Controller', callback() {} },

  // School
  MainEducatePage: undefined,
  CreateNet: { callback() {} },
  EducateSceneDetails: { sceneId: 1, name: 'Attend class' },
  EducateSceneDevices: { name: 'Attend class', data: [], callback() {} },
  EducateMine: undefined,
  EducateEnergy: undefined,
  EducateGateway: { name: 'School', uid: 'teacher', schoolUid: 'school' },
  EducateGatewaySetting: { name: 'School', isLine: true, btAddr: lamp.controlId, btVersion: '61705 1.8' },
  Tag: undefined,

  // Commerce
  MainPage: undefined,
  CommerceMine: undefined,
  CommerceAddMeshDevices: { roomId: 1 },
};
