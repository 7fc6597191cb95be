import { type Area, area } from '../components/page/OnDemand';
import { type HostedScreen, hostScreen } from '../components/page/ScreenHost';
import { I18n } from '../core/I18n';
import { SyncStorage } from '../core/SyncStorage';
import type { Routes } from '../core/screen/routes';
import * as areas from './areas';
import { applySettings } from './shell/applySettings';
import { Main } from './shell/Main';
import { MainView } from './shell/MainView';
import { Splash } from './shell/Splash';
import { SplashView } from './shell/SplashView';

/** Comes with the app itself, and waits for the texts of the user's language. */
export const shell = area(async () => {
  applySettings();
  await I18n.setLanguage(Number(SyncStorage.getText('language')));
  return { screens: { Splash: hostScreen(Splash, SplashView), Main: hostScreen(Main, MainView) } };
});

/**
 * Every screen that can be opened, by the name of its route, with the area that brings it. The area's own `screens.ts`
 * names its class and its view.
 */
export const screens: { [Name in keyof Routes]: Area<Record<Name, HostedScreen<Routes[Name]>>> } = {
  // Shell
  Splash: shell,
  Main: shell,

  // Lights
  RoomDevice: areas.lights,
  DeleteDevices: areas.lights,
  RoomSelect: areas.lights,

  // Colour
  ColorControl: areas.colour,
  ColorPick: areas.colour,

  // Account
  Login: areas.account,
  CreateHome: areas.account,
  WebViewHelp: areas.account,

  // Networks
  NetManagement: areas.networks,
  AddHome: areas.networks,
  NetDetails: areas.networks,
  ScanQR: areas.networks,
  ResetDevice: areas.networks,
  ScanDeviceByQR: areas.networks,
  RoomManagement: areas.networks,
  RoomSetting: areas.networks,
  RemoteNet: areas.networks,
  GateWayMethodSetting: areas.networks,

  // Scenes
  Scene: areas.scenes,
  EditScene: areas.scenes,
  DevicesSceneQuick: areas.scenes,
  SceneDetails: areas.scenes,
  SwitchLoadDelayTime: areas.scenes,
  ChooseDevice: areas.scenes,
  EditGroup: areas.scenes,

  // Switches
  SwitchSetting: areas.switches,
  SwitchButtonSetting: areas.switches,
  SwitchChooseDevice: areas.switches,
  SwitchBtnFunction: areas.switches,
  SwitchPercent: areas.switches,
  SwitchChooseScene: areas.switches,
  OrvineRemoteSelectGroup: areas.switches,
  LockSetting: areas.switches,
  DazzlingLight: areas.switches,
  LCSwitchColor: areas.switches,
  SwitchBgColor: areas.switches,
  DeviceOperationalStatus: areas.switches,

  // Sensors
  EditSensor: areas.sensors,
  EditSensorTime: areas.sensors,
  SensorChangeDevice: areas.sensors,
  SensorDetails: areas.sensors,
  EditZeltoSensor: areas.sensors,
  EditZeltoSensorSetting: areas.sensors,
  EditW7Sensor: areas.sensors,
  EditZeltoGroup: areas.sensors,

  // Presence sensors
  EditSensorNew: areas.sensors,
  EditSensorExist: areas.sensors,
  EditSensorNone: areas.sensors,
  EditSensorMode: areas.sensors,
  ChooseSetting: areas.sensors,
  EditSeptumSensor: areas.sensors,
  SeptumSensorSetting: areas.sensors,
  OrvineSensorRoom: areas.sensors,
  OrvineSensorDetails: areas.sensors,

  // Rhythm
  RhythmNew: areas.rhythm,
  RhythmSyncDevices: areas.rhythm,
  Rhythm: areas.rhythm,

  // Gateways
  OtherPlatform: areas.gateways,
  GateWaySetting: areas.gateways,
  GateWayIPSetting: areas.gateways,
  GateWayServerSetting: areas.gateways,
  GateWayMoreSetting: areas.gateways,
  WirelessSetting: areas.gateways,
  Beacon: areas.gateways,
  BeaconScan: areas.gateways,
  BeaconConfig: areas.gateways,
  BeaconLocation: areas.gateways,
  BeaconScene: areas.gateways,
  BeaconSceneDevices: areas.gateways,
  BeaconSceneDetails: areas.gateways,

  // Timers
  AutoScene: areas.timers,
  AddAutoScene: areas.timers,
  AddTimer: areas.timers,
  TimerRepeat: areas.timers,
  EditTimer: areas.timers,
  TimerChangeDevice: areas.timers,
  TimerDetails: areas.timers,

  // Settings
  DeviceSetting: areas.settings,
  SwitchAndSensorMoreSetting: areas.settings,
  SwitchChooseDetails: areas.settings,
  LightLoadSetting: areas.settings,
  CurtainControl: areas.settings,
  StrokeSetting: areas.settings,
  ModelSelect: areas.settings,
  PowerAction: areas.settings,
  CurrentSelect: areas.settings,
  PinSetting: areas.settings,
  SyncDevices: areas.settings,
  SyncLightSetting: areas.settings,
  EditTime: areas.settings,
  AngleSetting: areas.settings,
  FrequencySelect: areas.settings,

  // Firmware
  Firmware: areas.firmware,
  FirmwareUpgrade: areas.firmware,

  // Mine
  AppSetting: areas.mine,
  Theme: areas.mine,
  AboutUs: areas.mine,
  Help: areas.mine,
  WebHelp: areas.mine,
  ScanThemeQR: areas.mine,

  // Lamps
  VovirodColorControl: areas.lamps,
  VovirodSensor: areas.lamps,
  EditVovirodSensorTime: areas.lamps,
  VovirodSelectLevel: areas.lamps,
  SelectSceneMode: areas.lamps,
  RobotColorControl: areas.lamps,
  ChaseSetting: areas.lamps,
  ChaseManualSetting: areas.lamps,

  // Orvine
  EditOrvineSensor: areas.orvine,
  EditOrvineSensorSetting: areas.orvine,
  EnergyStatistics: areas.orvine,
  EnergyStatisticsTime: areas.orvine,
  OrvineLight: areas.orvine,
  OrvineTimer: areas.orvine,

  // School
  MainEducatePage: areas.school,
  CreateNet: areas.school,
  EducateSceneDetails: areas.school,
  EducateSceneDevices: areas.school,
  EducateMine: areas.school,
  EducateEnergy: areas.school,
  EducateGateway: areas.school,
  EducateGatewaySetting: areas.school,
  Tag: areas.school,

  // Commerce
  MainPage: areas.commerce,
  CommerceMine: areas.commerce,
  CommerceAddMeshDevices: areas.commerce,
};

const idle = () => new Promise<unknown>(resolve => (globalThis.requestIdleCallback ?? setTimeout)(resolve));

/** Fetches the other areas once the app rests, so that every screen opens at once. */
export async function loadScreens() {
  await idle();
  // Without a connection it fails. Whoever opens one of these screens is told.
  await areas.folders.load().catch(() => {});
}
