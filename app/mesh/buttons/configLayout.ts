import { BleUtil } from '../../core/ble/BleUtil';
import type { ButtonTarget } from '../../core/home/deviceTypes';
import type { Bytes } from '../../platform/mesh/contract';
import { DeviceFunctionUtil } from '../DeviceFunctionUtil';
import { ProfileConstant } from '../vendor/profileConstant';

/**
 * The pieces that the configurations of buttons and sensors are made of: a mode, actions, and entries that name units
 * and groups.
 */

const { u16 } = BleUtil;

/** In bytes. */
const MAX_LENGTH = 300;

/** A configuration that doesn't fit is none: cut off, it would leave out lamps. */
export const whole = (configuration: number[]) => (configuration.length <= MAX_LENGTH ? configuration : undefined);

const SYNC = 128;

/** The mode byte, marked for synchronised control when every device of the network knows that. */
export const controlMode = (mode: number) => (DeviceFunctionUtil.IS_SYNC_CONTROL ? SYNC + mode : mode);

export const readControlMode = (configuration: Bytes) => (configuration[1] & 0xff) % SYNC;

/** An action is a length byte, an opcode and its parameters, in room for 14 bytes. */
const slot = (action: Bytes = []) => [action.length, ...action, ...Array<number>(14 - action.length).fill(0)];

const slotLength = slot().length;

/** What happens when a button is pressed, held and let go. `holdTime` in ms. */
export const actionSlots = (actions: { press?: Bytes; holdTime?: number; hold?: Bytes; release?: Bytes }) => [
  ...slot(actions.press),
  ...u16(actions.holdTime ?? 0),
  ...slot(actions.hold),
  0,
  ...slot(actions.release),
];

/** The release action of slots that begin at `pos`. */
export function readRelease(configuration: Bytes, pos: number): Bytes {
  const start = pos + slotLength + 2 + slotLength + 1;
  return configuration.slice(start + 1, start + 1 + (configuration[start] & 0xff));
}

/** An entry is a length byte that counts what follows it, a type byte and a value. */
export const entry = (type: number, value: Bytes) => [value.length + 1, type, ...value];

/** The entries in a list of bytes; one that is cut off ends it. */
function readEntries(bytes: Bytes): { type: number; value: Bytes }[] {
  const entries = [];
  for (let start = 0, end = 0; start + 2 < bytes.length; start = end) {
    end = start + 1 + (bytes[start] & 0xff);
    if (end > bytes.length) break;
    entries.push({ type: bytes[start + 1] & 0xff, value: bytes.slice(start + 2, end) });
  }
  return entries;
}

/** Reaches no device: stands in for what is no address text, so that the bytes behind it keep their places. */
const NO_ADDRESS = [0, 0, 0, 0, 0, 0];

/** Of a unit in a configuration, in bytes. */
export const UNIT_LENGTH = 8;

/** A unit: the reversed address of its device, and its bit. */
export const unitAddress = ({ controlId, index }: ButtonTarget) => [
  ...(BleUtil.hexStringToBytesInv(String(controlId)) ?? NO_ADDRESS),
  ...u16(1 << index),
];

export const readUnitAddress = (bytes: Bytes, pos = 0): ButtonTarget => ({
  controlId: BleUtil.byte2HexStrInv(bytes, pos),
  index: BleUtil.lowestBit(BleUtil.byte2short(bytes, pos + 6)),
  isGroup: false,
});

export const groupId = ({ controlId }: ButtonTarget) => Number(controlId) & 0xff;

export const readGroupId = (id: number): ButtonTarget => ({ controlId: id & 0xff, index: 0, isGroup: true });

/** One entry with all units, and one with all groups. */
export function targetLists(targets: readonly ButtonTarget[]) {
  const units = targets.filter(({ isGroup }) => !isGroup).flatMap(unitAddress);
  const groups = targets.filter(({ isGroup }) => isGroup).map(groupId);
  return [
    ...(units.length ? entry(ProfileConstant.CONTROL_MODE_TLV_TYPE_DEVICES, units) : []),
    ...(groups.length ? entry(ProfileConstant.CONTROL_MODE_TLV_TYPE_GROUPS, groups) : []),
  ];
}

export function readTargetLists(bytes: Bytes): ButtonTarget[] {
  return readEntries(bytes).flatMap(({ type, value }) => {
    if (type === ProfileConstant.CONTROL_MODE_TLV_TYPE_GROUPS) return value.map(readGroupId);
    if (type !== ProfileConstant.CONTROL_MODE_TLV_TYPE_DEVICES || value.length % UNIT_LENGTH) return [];
    return Array.from({ length: value.length / UNIT_LENGTH }, (_, i) => readUnitAddress(value, i * UNIT_LENGTH));
  });
}

/** An entry a target, units before groups, each with what it is to do. */
export const targetsWithData = <Target extends ButtonTarget>(
  targets: readonly Target[],
  dataOf: (target: Target) => Bytes,
) => [
  ...targets
    .filter(({ isGroup }) => !isGroup)
    .flatMap(unit =>
      entry(ProfileConstant.CONTROL_MODE_TLV_TYPE_DEVICE_AND_DATA, [...unitAddress(unit), ...dataOf(unit)]),
    ),
  ...targets
    .filter(({ isGroup }) => isGroup)
    .flatMap(group => entry(ProfileConstant.CONTROL_MODE_TLV_TYPE_GROUP_AND_DATA, [groupId(group), ...dataOf(group)])),
];

export function readTargetsWithData(bytes: Bytes): { target: ButtonTarget; data: Bytes }[] {
  return readEntries(bytes).flatMap(({ type, value }) => {
    if (type === ProfileConstant.CONTROL_MODE_TLV_TYPE_DEVICE_AND_DATA) {
      return [{ target: readUnitAddress(value), data: value.slice(UNIT_LENGTH) }];
    }
    if (type === ProfileConstant.CONTROL_MODE_TLV_TYPE_GROUP_AND_DATA) {
      return [{ target: readGroupId(value[0]), data: value.slice(1) }];
    }
    return [];
  });
}

/** Before the length of the target lists. */
const LISTS_START = 2 + actionSlots({}).length;
const WITH_ONE_UNIT = 3 + UNIT_LENGTH + actionSlots({}).length;
/** Up to the id, which is all that is read of it. */
const WITH_ONE_GROUP = 5;

/** A configuration without its end would pass for one with fewer targets, or with none. */
export function isCutOff(configuration: Bytes) {
  const { length } = configuration;
  switch (readControlMode(configuration)) {
    case ProfileConstant.CONTROL_MODE_UNIT:
      // Where no unit follows, the key does nothing
      return length < (configuration[2] === UNIT_LENGTH ? WITH_ONE_UNIT : 3);
    case ProfileConstant.CONTROL_MODE_GROUP:
      return length < WITH_ONE_GROUP;
    case ProfileConstant.CONTROL_MODE_TLV_ONE_CMD_MULTI_DEVICES:
      return length !== LISTS_START && !(length > LISTS_START + (configuration[LISTS_START] & 0xff));
    case ProfileConstant.CONTROL_MODE_TLV_MULTI_CMDS_MULTI_DEVICES: {
      // Without any target it would be an unset one
      if (length === 2) return true;
      let end = 2;
      while (end < length) end += 1 + (configuration[end] & 0xff);
      return end > length;
    }
    default:
      return false;
  }
}
