type Params = object | undefined;

/**
 * Every screen that can be opened, with the parameters that it is opened with.
 */
export interface Routes {
  // App shell, start-up and home tab
  Splash: Params;
  Main: Params;
  Page1: Params;

  // Lights tab and room device lists
  Page2: Params;
  RoomDevice: Params;
  DeleteDevices: Params;
  RoomSelect: Params;

  // Colour and lamp control
  ColorControl: Params;
  ColorPick: Params;

  // Cloud client, remote channels and account
  Login: Params;
  CreateHome: Params;
  WebViewHelp: Params;

  // Networks, rooms and provisioning
  NetManagement: Params;
  AddHome: Params;
  NetDetails: Params;
  RoomSetting: Params;
  RoomManagement: Params;
  ScanQR: Params;
  ScanDeviceByQR: Params;
  ResetDevice: Params;
  RemoteNet: Params;
  GateWayMethodSetting: Params;

  // Scenes and groups
  Scene: Params;
  DevicesSceneQuick: Params;
  SceneDetails: Params;
  EditScene: Params;
  EditGroup: Params;
  ChooseDevice: Params;
  SwitchLoadDelayTime: Params;

  // Switch panels and remotes
  SwitchSetting: Params;
  SwitchButtonSetting: Params;
  SwitchChooseDevice: Params;
  SwitchPercent: Params;
  SwitchChooseScene: Params;
  SwitchBtnFunction: Params;
  DazzlingLight: Params;
  LockSetting: Params;
  LCSwitchColor: Params;
  SwitchBgColor: Params;
  DeviceOperationalStatus: Params;
  OrvineRemoteSelectGroup: Params;

  // Sensor configuration
  EditSensor: Params;
  EditSensorTime: Params;
  SensorChangeDevice: Params;
  SensorDetails: Params;
  EditZeltoSensor: Params;
  EditZeltoSensorSetting: Params;
  EditW7Sensor: Params;
  EditZeltoGroup: Params;

  // Presence and radar sensor configuration
  EditSensorNew: Params;
  EditSensorExist: Params;
  EditSensorNone: Params;
  EditSensorMode: Params;
  ChooseSetting: Params;
  OrvineSensorDetails: Params;
  OrvineSensorRoom: Params;
  EditSeptumSensor: Params;
  SeptumSensorSetting: Params;

  // Circadian rhythm
  Rhythm: Params;
  RhythmNew: Params;
  RhythmSyncDevices: Params;

  // Gateways and beacons
  GateWaySetting: Params;
  GateWayIPSetting: Params;
  GateWayMoreSetting: Params;
  OtherPlatform: Params;
  GateWayServerSetting: Params;
  WirelessSetting: Params;
  Beacon: Params;
  BeaconScan: Params;
  BeaconConfig: Params;
  BeaconLocation: Params;
  BeaconScene: Params;
  BeaconSceneDevices: Params;
  BeaconSceneDetails: Params;

  // Timers and automation
  AutoScene: Params;
  AddAutoScene: Params;
  EditTimer: Params;
  AddTimer: Params;
  TimerRepeat: Params;
  TimerChangeDevice: Params;
  TimerDetails: Params;

  // Device settings
  DeviceSetting: Params;
  EditTime: Params;
  SyncDevices: Params;
  SwitchAndSensorMoreSetting: Params;
  ModelSelect: Params;
  SwitchChooseDetails: Params;
  PowerAction: Params;
  CurrentSelect: Params;
  PinSetting: Params;
  FrequencySelect: Params;
  SyncLightSetting: Params;
  LightLoadSetting: Params;
  CurtainControl: Params;
  StrokeSetting: Params;
  AngleSetting: Params;

  // Firmware update
  Firmware: Params;
  FirmwareUpgrade: Params;

  // Mine tab, app settings and themes
  Page5: Params;
  AboutUs: Params;
  Help: Params;
  AppSetting: Params;
  Theme: Params;
  ScanThemeQR: Params;

  // Special lamps
  VovirodColorControl: Params;
  VovirodSensor: Params;
  EditVovirodSensorTime: Params;
  VovirodSelectLevel: Params;
  SelectSceneMode: Params;
  RobotColorControl: Params;
  ChaseSetting: Params;
  ChaseManualSetting: Params;

  // Orvine edition
  EditOrvineSensor: Params;
  EditOrvineSensorSetting: Params;
  OrvineLight: Params;
  OrvineTimer: Params;
  EnergyStatistics: Params;
  EnergyStatisticsTime: Params;

  // School edition
  MainEducatePage: Params;
  EducateScene: Params;
  EducateSceneDetails: Params;
  EducateSceneDevices: Params;
  CreateNet: Params;
  EducateMine: Params;
  EducateEnergy: Params;
  EducateGateway: Params;
  EducateGatewaySetting: Params;
  Tag: Params;

  // Commerce edition
  MainPage: Params;
  CommerceControl: Params;
  CommerceMine: Params;
  CommerceAddMeshDevices: Params;
}

export type RouteName = keyof Routes;
