/**
 * What the native mesh module offers: operations go in, events come out.
 *
 * Addresses are lists of numbers: the six bytes of a device's address text in reverse order, the device's four-byte
 * virtual address, or four times -1 for every device. Names that end in `Group` act on every unit of a group.
 * Units count from 0; 0x8000FFFF means all units of a device. Levels, colours and temperatures are 16 bits wide; 100 %
 * travels as -1 and comes back as 65535. Transitions are in ms.
 * Nothing is answered inside a call: every answer is an event on a later tick.
 */

import type { MeshEvents } from './eventShapes';

// What comes out is said by its shapes
export type { MeshEvents } from './eventShapes';
export type {
  ActiveLimitEntry,
  AstroPoint,
  Ctl,
  DeviceBean,
  Hsl,
  ScheduleEntry,
  Source,
  StoredBatteryDevice,
  StoredDevice,
  UnitInfo,
  UnitStatus,
  VendorReply,
} from './recordShapes';

/** `AA:BB:CC:DD:EE:FF`, upper case. */
export type AddressText = string;
export type Address = readonly number[];
/** One byte an element. Lists that arrive may hold signed bytes. */
export type Bytes = readonly number[];
/** [group id, 1 or 0, …]: the groups that are now on or off. */
export type GroupPairs = readonly number[];
/** Sunrise and sunset of 1 January, 21 June and 21 December, in minutes of the day. */
export type SunTimes = [number, number, number, number, number, number];

/** Who answers: 0 nobody, 1 the device, 2 everybody. */
type Ack = number;
export type Flag = boolean | number;

/** What a lamp does when a sensor sees motion, from `enable` on. */
export type MotionStep = [
  enable: Flag,
  step1Time: number,
  functionId: number,
  step1Level: number,
  step1Para1: number,
  step1Para2: number,
  step2Time: number,
  step2Level: number,
  finalLevel: number,
  offDuration: number,
];

/** When a sensor may switch a lamp, from `type` on: high nibble the unit, low nibble the kind of window. */
export type ActiveLimit = [
  type: number,
  luxLimit: number,
  sensor: Address,
  startHour: number,
  startMinute: number,
  endHour: number,
  endMinute: number,
  ack: Ack,
];

export interface MeshModule {
  // Life cycle and phone
  zqBleInit(): void;
  zqRCTReady(): void;
  /** 1 once the native service runs. */
  isStartService(): number;
  getPhoneMac(): string;
  getVersion(): void;
  /** 1 peripheral, 2 central. */
  saveJoinMethod(method: number): void;
  setFingerEnable(on: number): void;
  API_register_mesh_data_channel(channel: number): void;
  show(text: string): void;
  toAppSetting(): void;
  openBluetooth(): void;
  goToMarket(url: string, platform: string): void;

  // Join and leave
  switchNet(netId: string, password: string, name: string, join: boolean): void;
  exitNet(): void;
  joinNet(): void;
  phoneInMesh(address: Address, unit: number, seconds: number): void;
  scanNet(): void;
  stopScanNet(mode: number): void;
  scanShareHomeIdResult(first: boolean, second: boolean): void;
  meshNameSetAll(name: string): void;
  clearMeshGroupNameInfo(netId: string): void;
  clearFingerPrint(netId: string): void;
  clearStoreAll(): void;

  // Ping and clock
  pingDelay(address: Address, type: number, delay: number): void;
  pingAll(address: Address, type: number): void;
  ping(address: Address): void;
  pingGroup(group: number): void;
  timeSet(
    address: Address,
    unit: number,
    year: number,
    month: number,
    day: number,
    hour: number,
    minute: number,
    second: number,
    weekday: number,
    zone: number,
    ack: Ack,
  ): void;
  timeGet(address: Address, unit: number): void;

  // Finding, adding, removing
  API_scan_nearby_dev(on: boolean, rssi: number): void;
  API_scan_discoverable_dev(on: boolean): void;
  scanDevice(): void;
  scanStopDevice(): void;
  exitDeviceTouch(address: Address): void;
  discoverableControl(address: Address, opcode: number, data: Bytes): void;
  addSingleDevice(address: AddressText): void;
  addSingleDeviceLevel(address: AddressText, level: number): void;
  addAllDevice(): void;
  addAllDeviceStop(): void;
  startRemoteBeacon(address: Address, count: number, interval: number, data: Bytes): void;
  deleteDevice(address: Address, spread: number, ack: Ack): void;
  resetDevice(address: Address): void;
  stopAdvertise(): void;
  /** JSON text {`data`: bytes}: what lets a device join the current network. */
  genMeshSetData(): string;
  sendDeviceConfigChanged(address: Address): void;

  // Device list and control
  allDevices(): void;
  allDevicesStatus(): void;
  allDevicesGroup(): void;
  onoffSet(address: Address, unit: number, on: Flag, transition: number, delay: number, ack: Ack): void;
  onoffSetWithAuto(address: Address, unit: number, on: Flag, transition: number, delay: number, ack: Ack): void;
  onoffSetWithGroups(
    address: Address,
    unit: number,
    on: Flag,
    transition: number,
    delay: number,
    ack: Ack,
    auto: boolean,
    pairs: GroupPairs,
  ): void;
  onoffSetGroup(group: number, on: Flag, transition: number, delay: number, ack: Ack): void;
  onoffSetWithAutoGroup(group: number, on: Flag, transition: number, delay: number, ack: Ack): void;
  onoffSetGroupWithGroups(
    group: number,
    on: Flag,
    transition: number,
    delay: number,
    ack: Ack,
    auto: boolean,
    pairs: GroupPairs,
  ): void;
  levelSet(address: Address, unit: number, level: number, transition: number, delay: number, ack: Ack): void;
  levelSetWithGroups(
    address: Address,
    unit: number,
    level: number,
    transition: number,
    delay: number,
    ack: Ack,
    pairs: GroupPairs,
  ): void;
  levelSetGroup(group: number, level: number, transition: number, delay: number, ack: Ack): void;
  levelSetGroupWithGroups(
    group: number,
    level: number,
    transition: number,
    delay: number,
    ack: Ack,
    pairs: GroupPairs,
  ): void;
  ctlSet(
    address: Address,
    unit: number,
    level: number,
    temperature: number,
    deltaUv: number,
    transition: number,
    delay: number,
    ack: Ack,
  ): void;
  ctlSetGroup(
    group: number,
    level: number,
    temperature: number,
    deltaUv: number,
    transition: number,
    delay: number,
    ack: Ack,
  ): void;
  hslSet(address: Address, unit: number, level: number, hue: number, saturation: number, ack: Ack): void;
  hslSetGroup(group: number, level: number, hue: number, saturation: number, ack: Ack): void;
  zqBleOnOff(address: AddressText, unit: number): void;
  zqBleGroupOnOff(group: string, on: boolean): void;
  multiControl(data: Bytes): void;
  useSyncCmd(on: boolean): void;
  lightModeControl(address: Address, type: number, mode: number, ack: Ack): void;
  lightModeControlGroup(group: number, type: number, mode: number, ack: Ack): void;
  lightModeStatusGet(address: Address): void;
  lightModeConfigSet(address: Address, page: number, type: number, steps: readonly string[], ack: Ack): void;
  lightModeConfigMixSet(address: Address, mode: number, count: number, pages: Bytes, ack: Ack): void;
  vendorSend(address: Address, unit: number, op: number, data: Bytes): void;
  vendorSendGroup(group: number, op: number, data: Bytes): void;

  // The module's state cache: no radio, no event
  setDeviceOnOff(address: AddressText, unit: number, on: number): void;
  setDeviceLevel(address: AddressText, unit: number, level: number): void;
  setDeviceCtl(address: AddressText, unit: number, level: number, temperature: number, deltaUv: number): void;
  setDeviceHsl(address: AddressText, unit: number, level: number, hue: number, saturation: number): void;
  setGroupOnoff(group: number, on: number): void;
  setDeviceSceneToggle(address: AddressText, unit: number, scene: number): void;
  getDeviceSceneToggle(address: AddressText, unit: number): string;

  // Groups and names
  setGroups(address: Address, unit: number, groups: readonly number[]): void;
  addGroups(address: Address, unit: number, group: number): void;
  delGroups(address: Address, unit: number, group: number): void;
  delGroupsAll(netId: string, unit: number, group: number): void;
  deviceNameSet(address: Address, name: string): void;
  groupNameSetAll(group: number, version: number, name: string): void;
  getCurrentGroupNameVersion(group: number): number;
  getNextGroupNameVersion(group: number): number;
  groupNameManagementGet(netId: string): void;
  startGroupNameUpdate(): void;
  /** 1 when another phone changed names. */
  needGroupNameUpdate(): number;

  // Device and mesh storage; `type` -128 adds or replaces, -127 deletes
  storageEnable(netId: string, on: boolean): void;
  storagePingCheck(): void;
  /** "0" while nothing is stored. */
  storageExist(netId: string): string;
  getTheme(): number;
  getMeshType(): number;
  setTheme(type: number, themeUid: number, meshType: number): void;
  allStoreGroupNames(): void;
  allStoreSceneNames(): void;
  allStoreDeviceNames(): void;
  setGroupName(type: number, group: number, name: string): void;
  setSceneName(type: number, scene: number, name: string): void;
  storeDeviceName(address: Address, text: AddressText, name: string): void;
  storeUnitName(address: Address, text: AddressText, unit: number, name: string): void;
  storeSwitchGroup(address: Address, text: AddressText, groups: readonly number[]): void;
  storeSwitchBtnName(address: Address, text: AddressText, button: number, name: string): void;
  setLowpowerDevice(
    type: number,
    address: AddressText,
    appId: number,
    major: number,
    minor: number,
    companyId: number,
    productId: number,
    group: number,
    name: string,
  ): void;
  clearStoreDevice(address: AddressText): void;
  getSceneVersion(address: AddressText): number;
  storeSceneVersion(address: Address, text: AddressText, version: Bytes): void;

  // Scenes
  sceneAdd(address: Address, unit: number, scene: number, transition: number, delay: number, ack: Ack): void;
  sceneAddGroup(group: number, scene: number, transition: number, delay: number): void;
  sceneAddWithParameter(
    address: Address,
    unit: number,
    scene: number,
    functionId: number,
    parameters: Bytes,
    transition: number,
    delay: number,
    ack: Ack,
  ): void;
  sceneAddWithParameterGroup(
    group: number,
    scene: number,
    functionId: number,
    parameters: Bytes,
    transition: number,
    delay: number,
    ack: Ack,
  ): void;
  sceneRecall(address: Address, unit: number, scene: number, transition: number, delay: number, ack: Ack): void;
  sceneDel(address: Address, unit: number, scene: number, ack: Ack): void;
  sceneDelGroup(group: number, scene: number): void;
  sceneRegGet(address: Address, unit: number): void;
  sceneStatusGet(address: Address, unit: number, scene: number): void;

  // Schedules
  scheduleGet(address: Address, unit: number): void;
  scheduleSet(
    address: Address,
    unit: number,
    slot: number,
    enable: number,
    kind: number,
    weekdays: number,
    hour: number,
    minute: number,
    targetType: number,
    target: Bytes,
    action: number,
    scene: number,
    reserved: number,
    ack: Ack,
  ): void;
  scheduleDel(address: Address, unit: number, slot: number, ack: Ack): void;
  scheduleOnoff(address: Address, unit: number, slot: number, on: number, ack: Ack): void;

  // Sensors; property 1 is motion, 2 luminance
  sensorSettingGet(address: Address, unit: number, property: number): void;
  sensorSettingSensitivitySet(address: Address, unit: number, property: number, value: number, ack: Ack): void;
  sensorSettingSensitivitySetGroup(group: number, property: number, value: number, ack: Ack): void;
  sensorSettingOnoffSet(address: Address, unit: number, property: number, on: Flag, ack: Ack): void;
  sensorSettingOnoffSetGroup(group: number, property: number, on: Flag, ack: Ack): void;
  sensorSettingSet(address: Address, unit: number, property: number, on: boolean, value: number, ack: Ack): void;
  sensorSettingSetGroup(group: number, property: number, on: boolean, value: number, ack: Ack): void;
  sensorDataGet(address: Address, unit: number, property: number): void;
  sensorMotionStepSettingGet(address: Address, unit: number): void;
  sensorMotionStepSettingGetGroup(group: number): void;
  sensorMotionStepSettingSet(address: Address, unit: number, ...settings: [...MotionStep, ack: Ack]): void;
  sensorMotionStepSettingSetGroup(group: number, ...settings: [...MotionStep, ack: Ack]): void;
  sensorMotionActiveLimitGet(address: Address, unit: number): void;
  sensorMotionActiveLimitAdd(address: Address, unit: number, ...limit: ActiveLimit): void;
  sensorMotionActiveLimitAddGroup(group: number, ...limit: ActiveLimit): void;
  sensorMotionActiveLimitDel(address: Address, unit: number, sensor: Address, type: number, ack: Ack): void;
  sensorMotionActiveLimitDelGroup(group: number, sensor: Address, type: number, ack: Ack): void;
  clientControlTargetGet(address: Address, unit: number): void;
  clientControlTargetSet(address: Address, unit: number, kind: number, target: Bytes, ack: Ack): void;

  // Rhythm
  dynamicSet(
    address: Address,
    unit: number,
    off: boolean,
    mode: number,
    type: number,
    ...rest: [...SunTimes, ack: Ack]
  ): void;
  dynamicSetGroup(group: number, off: boolean, mode: number, type: number, ...rest: [...SunTimes, ack: Ack]): void;
  dynamicGet(address: Address, unit: number): void;
  dynamicFastSet(address: Address, unit: number, start: number, ack?: Ack): void;
  dynamicFastSetGroup(group: number, start: number, ack: Ack): void;
  dynamicDayNightSet(address: Address, unit: number, ...rest: [...SunTimes, ack: Ack]): void;
  dynamicDayNightSetGroup(group: number, ...rest: [...SunTimes, ack: Ack]): void;
  /** Each point is the JSON text of an `AstroPoint`. */
  astroRegSet(address: Address, unit: number, points: readonly string[], ack: Ack): void;
  astroRegSetGroup(group: number, points: readonly string[], ack: Ack): void;
  astroRegGet(address: Address, unit: number, index: number): void;

  // Light settings and the state after a power cut
  lightLevelRangeGet(address: Address, unit: number): void;
  lightLevelRangeSet(address: Address, unit: number, min: number, max: number, ack: Ack): void;
  lightLevelRangeSetGroup(group: number, min: number, max: number, ack: Ack): void;
  lightDefaultTransitionTimeGet(address: Address, unit: number): void;
  lightDefaultTransitionTimeSet(address: Address, unit: number, time: number, ack: Ack): void;
  lightDefaultTransitionTimeSetGroup(group: number, time: number, ack: Ack): void;
  getStatusChangeHistory(address: Address): void;
  powerupStateGet(address: Address, unit: number): void;
  powerupStateSet(address: Address, unit: number, record: Bytes, ack: Ack): void;
  powerupStateSetGroup(group: number, record: Bytes, ack: Ack): void;

  // Battery devices
  pingLowPowerAll(): void;
  pingLowPower(address: Address): void;
  lowPowerGoSleep(address: Address, seconds: number): void;
  getBattery(address: Address): void;
  getBatterCache(address: Address): void;
  getUmbrixSwConfig(address: Address): void;

  // Firmware update and GATT link
  otaUpdate(folder: string, file: string, count: number): void;
  otaStop(): void;
  exitDevice(address: Address): void;
  connect(address: AddressText, word: number | string): void;
  disconnect(address: AddressText): void;
  /** 0 when the packet was taken. */
  sendPacket(data: Bytes, type: number, image: boolean, service: string, characteristic: string): number;

  // Gateways
  getIpInfo(address: Address): void;
  getIpSetting(address: Address): void;
  setIpDHCP(address: Address, connection: number): void;
  setIpStatic(address: Address, addresses: Bytes, connection: number): void;

  // Beacons and tags
  setMeshRssi(address: Address, rssi: number): void;
  getMeshRssi(address: Address): void;
  beaconCheck(address: Address): void;
  beaconConfig(address: Address, interval: number, mode: number, frame: Bytes): void;
  beaconStart(address: Address, mode: number): void;
  apiTagSyncSet(address: Address, first: number, second: number, third: number, rssi: number): void;
  apiTagFind(address: Address, type: number, rssi: number): void;

  // Remote transport and logs
  setDataTransmitByBLE(on: boolean): void;
  setPhoneVAddr(address: Address): void;
  appLayerRecvData(data: Bytes): void;
  setDeviceNum(count: number): void;
  API_clear_list(): void;
  logLocal(on: boolean): void;
  uploadLog(): void;
}

/** What a native module sends: every event is one field, JSON text for most. */
export type RawEvent = { data: unknown };

/** Sends a request to a gateway in the phone's own Wi-Fi, and gives the body of its answer; nothing when it failed. */
export type Lan = (method: string, url: string, body: unknown) => Promise<unknown>;

/** A module that can be plugged into the door: the native one, or the simulated mesh. */
export type MeshBackend = {
  module: MeshModule;
  /** Simulated gateways can't be reached by real requests. */
  lan?: Lan;
  listen(handler: (name: keyof MeshEvents, event: RawEvent) => void): void;
};
