import * as v from 'valibot';
import {
  addressText,
  bit,
  flag,
  goodEntries,
  idText,
  maybe,
  name,
  number,
  numbers,
  orElse,
  record,
  type Shape,
  type Shaped,
  text,
  wholeList,
  word,
} from '../shapes';

/** The records that the events of the mesh are made of. What says who is meant, or changes a home, has to be there. */

/** What a device without that ability doesn't tell. */
export const zeroIfAbsent = orElse(number, 0);
export const wordIfAbsent = orElse(word, 0);

export const address: Shape<readonly number[]> = numbers;

/** Who answers: `srcType` 2 means that `addr` is the reversed public address, else it is the virtual one. */
export const source = { srcType: zeroIfAbsent, addr: orElse(address, []) };
export type Source = Shaped<v.ObjectSchema<typeof source, undefined>>;

const hsl = record({ hue: wordIfAbsent, saturation: wordIfAbsent, lightness: wordIfAbsent });
export type Hsl = Shaped<typeof hsl>;

const ctl = record({ temperature: wordIfAbsent, lightness: wordIfAbsent, deltaUv: wordIfAbsent });
export type Ctl = Shaped<typeof ctl>;

const noColourIfAbsent = orElse(hsl, { hue: 0, saturation: 0, lightness: 0 });
const noWhiteIfAbsent = orElse(ctl, { temperature: 0, lightness: 0, deltaUv: 0 });

const unitInfo = record({
  groupList: numbers,
  onoff: orElse(flag, false),
  functionId: zeroIfAbsent,
  level: wordIfAbsent,
  restoreLevel: wordIfAbsent,
  hsl: noColourIfAbsent,
  restoreHsl: noColourIfAbsent,
  ctl: noWhiteIfAbsent,
  restoreCtl: noWhiteIfAbsent,
});
export type UnitInfo = Shaped<typeof unitInfo>;

export const deviceBean = record({
  btAddrStr: addressText,
  vAddr: numbers,
  deviceName: maybe(name),
  appId: word,
  productId: word,
  companyId: word,
  ver: orElse(text, ''),
  versionMajor: zeroIfAbsent,
  versionMinor: zeroIfAbsent,
  profileVer: zeroIfAbsent,
  rssi: zeroIfAbsent,
  deleted: orElse(flag, false),
  supportStorage: flag,
  /** A unit is known by its place, so none can be left out. */
  unitInfoList: wholeList(unitInfo),
});
/** One device of the joined network, as the module reports it. */
export type DeviceBean = Shaped<typeof deviceBean>;

export const unitStatus = record({
  unit: number,
  onoff: bit,
  level: wordIfAbsent,
  temperature: wordIfAbsent,
  hue: wordIfAbsent,
  saturation: wordIfAbsent,
  deltaUv: wordIfAbsent,
  functionId: zeroIfAbsent,
});
export type UnitStatus = Shaped<typeof unitStatus>;

export const astroPoint = v.object({
  index: zeroIfAbsent,
  offsetMinute: number,
  funcId: zeroIfAbsent,
  funcPara: numbers,
});
export type AstroPoint = Shaped<typeof astroPoint>;

export const scheduleEntry = v.object({
  /** 0 in an empty slot, which needs no more. */
  scheduleType: number,
  onoff: orElse(bit, 0),
  hour: zeroIfAbsent,
  minute: zeroIfAbsent,
  dayOfWeek: zeroIfAbsent,
  action: zeroIfAbsent,
  actionPara: zeroIfAbsent,
  controlTargetType: zeroIfAbsent,
  controlTarget: orElse(numbers, []),
});
export type ScheduleEntry = Shaped<typeof scheduleEntry>;

export const activeLimitEntry = v.object({
  mac: numbers,
  type: number,
  startHour: zeroIfAbsent,
  startMinute: zeroIfAbsent,
  endHour: zeroIfAbsent,
  endMinute: zeroIfAbsent,
  luxLimit: wordIfAbsent,
});
export type ActiveLimitEntry = Shaped<typeof activeLimitEntry>;

export const vendorReply = v.object({ ...source, opcode: number, data: numbers, status: maybe(number) });
export type VendorReply = Shaped<typeof vendorReply>;

export const storedDevice = record({
  name: maybe(name),
  unitNames: maybe(goodEntries(idText, name)),
  swBtnName: maybe(goodEntries(idText, name)),
  swGroups: maybe(numbers),
  sceneVersion: maybe(number),
});
export type StoredDevice = Shaped<typeof storedDevice>;

export const storedBatteryDevice = v.object({
  name: orElse(name, ''),
  /** -1 for none. */
  group: orElse(number, -1),
  pid: wordIfAbsent,
  cid: wordIfAbsent,
});
export type StoredBatteryDevice = Shaped<typeof storedBatteryDevice>;
