/*
 * Turns a power-on choice into the bytes a lamp stores, and such bytes back into a choice and its
 * text. A record starts with a two-byte form, followed by an on/off byte or by a level and perhaps
 * two colour values. Writing picks the form from the flags of the state; reading goes by length
 * first and then by form. Single units and groups are written by different rules, so a record for
 * one may differ from that for the other.
 */
import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import { I18n } from '../../../core/I18n';
import type { PowerOn, PowerOnState } from '../../../core/screen/routeTypes';
import type { TextKey } from '../../../i18n/en';
import { toDevice, toGroup } from '../../../mesh/delivery';
import type { ControlId } from '../../../mesh/units/lookups';
import { ZiRuzUdi } from '../../../platform/mesh';
import type { AddressText, Bytes } from '../../../platform/mesh/contract';

const { u16, byte2short, percent2Level, zqLevel2Percent } = BleUtil;
const {
  ZQ_PROFILE_FUNCTION_ID_INVALID: NOTHING,
  ZQ_PROFILE_FUNCTION_ID_ONOFF: ONOFF,
  ZQ_PROFILE_FUNCTION_ID_LEVEL: LEVEL,
  ZQ_PROFILE_FUNCTION_ID_CTL: CTL,
  ZQ_PROFILE_FUNCTION_ID_HSL: HSL,
} = constant;

/** What a lamp does when the power comes back. */
export const PowerActionType = { RESTORE: 1, OFF: 2, ON: 3, CUSTOM: 4 } as const;
const { RESTORE, OFF, ON, CUSTOM } = PowerActionType;

const names: Record<number, TextKey> = {
  [RESTORE]: 'power_on_default_action_tips1',
  [OFF]: 'power_on_default_action_tips2',
  [ON]: 'power_on_default_action_tips5',
  [CUSTOM]: 'power_on_default_action_tips3',
};

/**
 * Three bytes, as long as an on/off record, so the reader has to tell the two apart by the form.
 */
const restoreRecord = () => [...u16(NOTHING), 0];

/**
 * The order of the tests matters: a coloured state may also carry isLevel, and testing that first
 * would lose its colour. With no flag set the record is on/off, and an absent onOff means off.
 */
function stateRecord(state: PowerOnState = {}) {
  const { hue = 0, saturation = 0, temperature = 0, deltaUv = 0 } = state;
  const level = u16(percent2Level(state.level ?? 0));
  if (state.isHsl) return [...u16(HSL), ...level, ...u16(hue), ...u16(saturation)];
  if (state.isCtl) return [...u16(CTL), ...level, ...u16(temperature), ...u16(deltaUv)];
  if (state.isLevel) return [...u16(LEVEL), ...level];
  return [...u16(ONOFF), state.onOff ? 1 : 0];
}

/**
 * For a single unit, on and off ignore settingInfo; only the custom choice uses it.
 */
function unitRecord({ powerActionType, settingInfo }: PowerOn) {
  if (powerActionType === RESTORE) return restoreRecord();
  if (powerActionType === ON) return stateRecord({ onOff: true });
  // Under SELF_THEME_UID off is written as level 0 in four bytes, [3, 0, 0, 0], otherwise as the
  // switch record [2, 0, 0].
  if (powerActionType === OFF) return stateRecord({ isLevel: constant.THEME_UID === constant.SELF_THEME_UID });
  return stateRecord(settingInfo);
}

const NONE_LENGTH = 0;
const SWITCH_LENGTH = 3;
const LEVEL_LENGTH = 4;
/**
 * Form, level and two colour values of two bytes each; white and colour records share this length.
 */
const COLOUR_LENGTH = 8;

function readState(record: Bytes): PowerOnState {
  const [form, level, first, second] = [0, 2, 4, 6].map(place => byte2short(record, place));
  const dimmed = { isLevel: true, level: zqLevel2Percent(level) };
  if (record.length !== COLOUR_LENGTH) return dimmed;
  if (form === HSL) return { ...dimmed, isHsl: true, hue: first, saturation: second };
  // Eight bytes of an unknown form still yield their level.
  return form === CTL ? { ...dimmed, isCtl: true, temperature: first, deltaUv: second } : dimmed;
}

/** The state that lamps take when the power comes back. */
export const PowerActionUtil = {
  powerSet: (btAddr: AddressText, unit: number, powerOn: PowerOn) =>
    toDevice(btAddr, address => ZiRuzUdi.powerupStateSet(address, unit, unitRecord(powerOn), constant.ACK_TYPE_REMOTE)),

  /** A group is given the state as it stands, also for "on" and "off". */
  groupPowerSet: (group: ControlId, { powerActionType, settingInfo }: PowerOn) =>
    toGroup(group, id => {
      // The action only tells restore from the rest here, so the caller must describe "on" in
      // settingInfo; without it the record is that of off.
      const record = powerActionType === RESTORE ? restoreRecord() : stateRecord(settingInfo);
      ZiRuzUdi.powerupStateSetGroup(id, record, constant.ACK_TYPE_NONE);
    }),

  // The unit needn't be a lamp: the blade angle of a curtain is asked this way too, and its answer
  // is read elsewhere.
  getPowerSetting: (btAddr: AddressText, unit: number) =>
    toDevice(btAddr, address => ZiRuzUdi.powerupStateGet(address, unit)),

  /** How a lamp tells what `powerSet` has given it. */
  asTold: (powerOn: PowerOn) => PowerActionUtil.readPowerSetting(unitRecord(powerOn)),

  /** Of `onPowerupStateChanged`. */
  readPowerSetting(record: Bytes): PowerOn | undefined {
    // A record of any other length isn't understood and gives undefined, which callers have to
    // expect.
    if (![NONE_LENGTH, SWITCH_LENGTH, LEVEL_LENGTH, COLOUR_LENGTH].includes(record.length)) return undefined;
    if (record.length > SWITCH_LENGTH) {
      const settingInfo = readState(record);
      // Level 0 is reported as off, whatever colour came with it, so both ways of writing off read
      // the same.
      return settingInfo.level === 0 ? { powerActionType: OFF } : { powerActionType: CUSTOM, settingInfo };
    }
    // An empty record means restore, and the length is tested before the form because there are no
    // bytes to read it from.
    if (record.length === NONE_LENGTH || byte2short(record, 0) === NOTHING) return { powerActionType: RESTORE };
    return { powerActionType: record[2] === 1 ? ON : OFF };
  },
};

/** "Default on", or "Customize(Temperature40% Level50%)". */
export function powerOnText({ powerActionType, settingInfo }: PowerOn) {
  const name = I18n.t(names[powerActionType]);
  // A custom choice without a light yet shows its bare name.
  if (powerActionType !== CUSTOM || !settingInfo) return name;
  const { isHsl, isCtl, hue = 0, temperature = 0, level = 0 } = settingInfo;
  // Stored values run to 65535 and are shown as percent: temperature 26200 becomes 40%. A colour
  // state shows its hue instead.
  const white = isCtl ? `${I18n.t('temperature')}${zqLevel2Percent(temperature)}% ` : '';
  return `${name}(${isHsl ? `${zqLevel2Percent(hue)}% ` : white}${I18n.t('level')}${level}%)`;
}
