import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import type { ButtonSetting, ButtonTarget } from '../../core/home/deviceTypes';
import type { Bytes } from '../../platform/mesh/contract';
import { groupId, readGroupId, readUnitAddress, unitAddress } from './configLayout';

/** Button configurations of older panels, which have function codes of their own. */

const { u16, u32, byte2short, byte2int, zqLevelPercent } = BleUtil;

// Kinds of targets
const UNIT = 0;
const GROUPS = 1;

const TARGET_LENGTH = 7;
const RECORD_LENGTH = 16;

/** The parameter of a button that only switches; others start a colour loop. */
const PLAIN = 3;
/** In ms. */
const LOOP_PERIOD = 3000;

const isSceneFunction = (func: number) => func === constant.BTN_FUNC_SCENE || func === constant.BTN_FUNC_SCENE_TOGGLE;

function functionCode(func: number, parameter: number, isCurtain: boolean) {
  if (isSceneFunction(func)) return parameter > 9999 ? 19 : 20;
  if (isCurtain && func <= constant.BTN_FUNC_LEVEL_TOGGLE) return func + 13;
  switch (func) {
    case constant.BTN_FUNC_ON:
      return parameter === PLAIN ? 7 : 21;
    case constant.BTN_FUNC_OFF:
      return 8;
    case constant.BTN_FUNC_ONOFF_TOGGLE:
      return parameter === PLAIN ? 9 : 22;
    case constant.BTN_FUNC_CURTAIN_STOP:
      return 12;
    case constant.BTN_FUNC_TEMPERATURE_TOGGLE:
      return 13;
    case constant.BTN_FUNC_ASTRO_FAST_SET:
      return 34;
    case constant.BTN_FUNC_HUE_TOGGLE:
      return 24;
    default:
      return func;
  }
}

/** The last six bytes, by function code. */
const parameterFields: { codes: number[]; bytes: (parameter: number) => number[] }[] = [
  { codes: [0, 1, 2, 3, 7, 8, 9, 10, 12, 14, 15, 16, 34], bytes: () => [...u16(0), ...u32(0)] },
  { codes: [4, 11, 17], bytes: parameter => [...u16(0), ...u32(parameter)] },
  { codes: [5, 13, 18, 23, 24], bytes: parameter => [...u16(0), ...u16(parameter), ...u16(0)] },
  { codes: [6, 19, 20], bytes: parameter => [...u16(parameter), ...u32(0)] },
  { codes: [21, 22], bytes: parameter => [...u16(parameter), ...u32(LOOP_PERIOD)] },
];

/** Whether an older panel can hold these targets: one unit, or groups and rooms beside their number. */
export const fitsLegacy = (targets: readonly Pick<ButtonTarget, 'isGroup'>[]) =>
  targets.length <= (targets.every(({ isGroup }) => isGroup) ? TARGET_LENGTH - 1 : 1);

function targetOf(targets: readonly ButtonTarget[], func: number) {
  const [first] = targets;
  if (isSceneFunction(func)) return { type: GROUPS, bytes: [255] };
  if (first.isGroup) return { type: GROUPS, bytes: [targets.length, ...targets.map(groupId)] };
  return { type: UNIT, bytes: unitAddress(first).slice(0, TARGET_LENGTH) };
}

/** Nothing when an older panel can't hold the button. */
export function legacyConfig(button: number, targets: readonly ButtonTarget[], func: number, parameter: number) {
  if (!isSceneFunction(func) && (targets.length === 0 || !fitsLegacy(targets))) return undefined;
  const code = functionCode(func, parameter, targets[0]?.apperanceType === constant.CURTAIN_TYPE);
  const fields = parameterFields.find(({ codes }) => codes.includes(code));
  if (!fields) return undefined;
  const { type, bytes } = targetOf(targets, func);
  return [
    constant.UMBRIX_SUBOP_SET_BTNFUNC,
    button,
    code,
    // Acknowledged
    type === UNIT ? 1 : 0,
    type,
    ...bytes,
    ...Array<number>(TARGET_LENGTH - bytes.length).fill(0),
    ...fields.bytes(parameter),
  ];
}

/** [function, acknowledged, kind of target, target 7, scene u16, level i32] */
function readRecord(record: Bytes, key: number): ButtonSetting {
  const setting = {
    key,
    btn: key,
    func: record[0] & 0xff,
    scene: byte2short(record, 10),
    per: zqLevelPercent(byte2int(record, 12)),
    controlData: [],
    opcode: constant.UMBRIX_SUBOP_RET_BTNFUNC,
  };
  const target = record.slice(3, 3 + TARGET_LENGTH);
  switch (record[2]) {
    case UNIT:
      return target.some(Boolean) ? { ...setting, controlData: [readUnitAddress(target)] } : { ...setting, btn: -1 };
    case GROUPS:
      return { ...setting, controlData: target.slice(1, 1 + target[0]).map(readGroupId) };
    default:
      return { ...setting, btn: 0 };
  }
}

/** What all buttons of an older panel do; nothing for a list that isn't made of whole records. */
export function readLegacyButtons(records: Bytes): ButtonSetting[] | undefined {
  if (records.length % RECORD_LENGTH) return undefined;
  return Array.from({ length: records.length / RECORD_LENGTH }, (_, key) =>
    readRecord(records.slice(key * RECORD_LENGTH, (key + 1) * RECORD_LENGTH), key),
  );
}
