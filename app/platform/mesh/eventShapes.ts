import * as v from 'valibot';
import {
  addressText,
  anyRecord,
  bit,
  goodEntries,
  goodOnes,
  idText,
  json,
  maybe,
  name,
  number,
  numbers,
  orElse,
  record,
  type Shape,
  type Shaped,
  string,
  text,
  wholeList,
  wholeTable,
  word,
} from '../shapes';
import {
  activeLimitEntry,
  address,
  astroPoint,
  deviceBean,
  scheduleEntry,
  source,
  storedBatteryDevice,
  storedDevice,
  unitStatus,
  vendorReply,
  wordIfAbsent,
  zeroIfAbsent,
} from './recordShapes';

/** A classroom has four digits for an id and reports them as a number, which loses the zero of "0312". */
const idAsNumber = v.pipe(
  number,
  v.transform(id => (id > 100 && id < 1000 ? `0${id}` : id)),
);

/** Only the arrival of the event counts. */
const arrival = v.unknown();

/** The JSON text of a record with these fields. */
const fields = <Entries extends v.ObjectEntries>(entries: Entries) =>
  json(v.pipe(anyRecord as Shape, v.object(entries) as Shape<Shaped<v.ObjectSchema<Entries, undefined>>>));

const status = number;
const unitSource = { ...source, unitIndex: number };
const product = { productId: wordIfAbsent, companyId: wordIfAbsent };
const automaticLight = fields({ countrolType: number, target: numbers });
const packet = fields({ uuid: orElse(text, ''), data: orElse(numbers, []) });

/** Names by id. A list of names decides what is removed from a home, so one bad entry spoils it. */
const names = wholeTable(idText, orElse(name, ''));
const groupName = v.object({ groupId: number, name: orElse(name, ''), version: zeroIfAbsent });

/** What each event carries. A payload without its shape ends at the door. */
export const eventShapes = {
  // Module, network, ping
  version: text,
  onServiceConnected: arrival,
  /** 10 off, 12 on. */
  onBluetoothAdapterChanged: number,
  dowanloadApk: fields({ state: number, progress: zeroIfAbsent }),
  /** 0 out, 1 joined, 2 no device around, 3 joining, 4 failed, 9 wrong password. */
  onMeshStatus: number,
  /** 0 ping started, 1 ping finished, 2 show the wait, -1 hide it. */
  load: number,
  deviceNum: number,
  onHomeidFound: json(
    goodOnes(
      v.object({
        homeid: v.union([string, idAsNumber]),
        name: maybe(text),
        centralAddr: orElse(text, ''),
      }),
    ),
  ),
  onHomeidShareRecv: fields({ homeid: text, password: text }),
  onHomeidDeviceFound: fields({ btAddr: addressText, rssi: number }),
  onMeshNameChanged: fields({ status, name: orElse(name, '') }),
  onChannelDataReceived: fields({ channel: number }),

  // Devices and their state; what changed is asked for afterwards
  allDevices: json(goodOnes(deviceBean)),
  allDevicesStatus: json(goodEntries(addressText, wholeList(unitStatus))),
  allDevicesGroup: json(goodEntries(addressText, wholeList(record({ unit: number, groups: numbers })))),
  onOnoffStatus: arrival,
  onLevelStatus: arrival,
  onCTLStatus: arrival,
  onHSLStatus: arrival,
  onAutoOn: automaticLight,
  onAutoOnCheckDynamic: automaticLight,
  onGroupStatus: fields({ status, groupId: zeroIfAbsent, deviceBean }),
  onDeviceConfigChanged: fields({ data: numbers }),
  onPingStatusVendorHandler: fields({
    type: orElse(number, -1),
    companyId: wordIfAbsent,
    btAddrStr: addressText,
    data: numbers,
  }),
  onVendorDataReceived: json(vendorReply),

  // Finding and adding
  onNearByDeviceFound: fields({
    ...product,
    type: number,
    btAddr: addressText,
    rssi: number,
    level: zeroIfAbsent,
    apperance: wordIfAbsent,
  }),
  onDiscoverableDeviceFound: fields({ ...product, btAddr: addressText, level: zeroIfAbsent }),
  onTouchStatus: fields({ status, btAddr: orElse(text, '') }),
  onDeviceAddStatus: fields({ status, addr: orElse(text, '') }),
  onDeviceDeleted: fields({ ...source, status }),
  onDeviceNameChanged: v.pipe(
    fields({ ...source, status, name: orElse(name, '') }),
    v.check(report => report.status !== 0 || report.name !== ''),
  ),

  // Names and storage
  /** A network without a table of names answers null. */
  groupNameManagementGet: json(v.nullable(v.object({ groupList: v.array(groupName) }), { groupList: [] })),
  onGroupManagementStatusChanged: number,
  /** 0 started, 1 finished, 2 failed. */
  onStorageStatus: number,
  allStoreGroupNames: fields({ groupNames: names }),
  allStoreSceneNames: fields({ sceneNames: names }),
  allStoreDeviceNames: fields({
    lowPowerDevices: maybe(goodEntries(addressText, v.pipe(anyRecord as Shape, storedBatteryDevice))),
    deviceStorages: maybe(goodEntries(addressText, storedDevice)),
  }),
  onMeshStorageSetResult: arrival,
  onDeviceStorageSetResult: fields({
    status,
    sid: zeroIfAbsent,
    vid: zeroIfAbsent,
    mac: orElse(text, ''),
    sceneVersion: maybe(number),
  }),

  // Scenes and schedules
  onSceneRegStoreStatus: fields({ ...unitSource, status }),
  onSceneRegDeleteStatus: fields({ ...unitSource, status }),
  onSceneRegStatus: fields({ ...unitSource, sceneList: numbers }),
  onSceneGetAll: fields({ ...unitSource, scenes: wholeTable(idText, v.object({ funcId: number, data: v.string() })) }),
  /** Without an address it speaks for every unit of the scene. */
  onSceneRecallStatus: fields({ ...source, unitIndex: zeroIfAbsent, sceneId: number }),
  onSceneToggleStatus: fields({ sceneId: number }),
  onSceneOff: fields({ sceneId: number }),
  onScheduleList: fields({ part: number, scheduleList: v.array(scheduleEntry) }),

  // Sensors, rhythm, light settings; the answer to a write may carry no more than its status
  onSensorSettingChanged: fields({
    ...source,
    sensorProperty: number,
    sensitivity: wordIfAbsent,
    onoff: orElse(bit, 0),
  }),
  onSensorMotionStepSettingChanged: fields({
    ...source,
    unitIndex: zeroIfAbsent,
    enable: orElse(bit, 0),
    step1Time: word,
    funcion: wordIfAbsent,
    step1Level: word,
    step1Para1: wordIfAbsent,
    step1Para2: wordIfAbsent,
    step2Time: wordIfAbsent,
    step2Level: wordIfAbsent,
    finalLevel: wordIfAbsent,
    offDuration: wordIfAbsent,
  }),
  onSensorMotionActiveLimit: fields({ ...source, status, limits: orElse(goodOnes(activeLimitEntry), []) }),
  onSensorDataReceived: fields({ ...source, sensorProperty: number, data: orElse(numbers, []) }),
  onClientControlTargetStatus: fields({
    ...source,
    status,
    controlType: zeroIfAbsent,
    controlTarget: orElse(numbers, []),
  }),
  onDynamicStatus: fields({ ...source, status, enable: orElse(bit, 0) }),
  onAstroRegStatus: fields({ ...source, status, astroList: orElse(v.array(astroPoint), []) }),
  onTimeStatus: fields({ year: number, month: number, day: number, hour: number, minute: number, second: number }),
  onLightnessRangeChanged: fields({ ...source, min: word, max: word }),
  onLightDefaultTransitionTimeChanged: fields({ ...source, status, time: zeroIfAbsent }),
  onPowerupStateChanged: fields({ ...source, data: orElse(numbers, []) }),

  // Battery devices, firmware, GATT link
  onLowPowerDeviceFound: fields({
    ...product,
    btAddr: addressText,
    appid: wordIfAbsent,
    verMajor: zeroIfAbsent,
    verMinor: zeroIfAbsent,
    profileVer: zeroIfAbsent,
  }),
  onBatteryStatus: fields({ ...source, batteryPercent: number }),
  onBatteryCacheStatus: fields({ data: numbers }),
  onOtaStatus: fields({ status, percent: zeroIfAbsent }),
  onDeviceExited: fields(source),
  onCharFound: fields({ write: goodOnes(text) }),
  onMtuChanged: v.pipe(number, v.minValue(1)),
  /** 2 the link is up, 1 there is none. */
  onDeviceStatusChanged: fields({ status }),
  onDataSent: packet,
  onDataReceived: packet,

  // Gateways, beacons, tags, transport, logs
  onIpCurrentGet: fields({ ...source, ip: numbers }),
  onIpSettingGet: fields({ ...source, ip: numbers }),
  onIpSetStatus: fields({ ...source, status }),
  onSettingRssiGot: fields({ setting_rssi: number }),
  onBeaconCheck: fields({ addr: address, mode: number, advData: maybe(numbers) }),
  onBeaconConfig: fields({ status, addr: address }),
  onBeaconStart: fields({ status, addr: address }),
  onTagFound: addressText,
  onTagReport: arrival,
  onDataGenerated: fields({ data: numbers }),
  onZqLogData: text,
  uploadLog: number,
} satisfies Record<string, Shape>;

/** The payload of each event, as the door hands it on. */
export type MeshEvents = { [Name in keyof typeof eventShapes]: Shaped<(typeof eventShapes)[Name]> };

export const eventNames = Object.keys(eventShapes) as (keyof MeshEvents)[];
