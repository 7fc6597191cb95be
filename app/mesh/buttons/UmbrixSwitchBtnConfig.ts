/*
 * Translates button settings into the bytes that a panel keeps, and such bytes back into settings.
 * For writing, a function and its targets become a hold and a release action, which the helpers of
 * `configLayout` put in their places. For reading, the control mode picks a reader, and the
 * function is recovered from the release action alone. Writer and reader share opcodes and byte
 * positions, so a change to `actionsOf` or `stateCommand` needs its counterpart in the reading
 * half. `sendConfig` passes the finished bytes on.
 */
import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import type { ButtonSetting, ButtonTarget } from '../../core/home/deviceTypes';
import type { Address, AddressText, Bytes } from '../../platform/mesh/contract';
import { toDevice } from '../delivery';
import { LightModeUtil } from '../LightModeUtil';
import { ProfileVerUtil } from '../ProfileVerUtil';
import { ProfileConstant } from '../vendor/profileConstant';
import { sendVendor } from '../vendor/vendor';
import {
  actionSlots,
  controlMode,
  entry,
  readControlMode,
  readRelease,
  readTargetLists,
  readTargetsWithData,
  targetLists,
  targetsWithData,
  UNIT_LENGTH,
  whole,
} from './configLayout';

/**
 * These are called without their object, so they must not depend on `this`.
 */
const { u16, u32, byte2short, byte2int, percent2Level, zqLevel2Percent, zqLevelPercent } = BleUtil;

// Where an opcode has a form that wants an answer, it is the next number
const {
  ZQ_PROFILE_CORE_OP_SCENE_RECALL_UNACK: SCENE_RECALL,
  ZQ_PROFILE_CORE_OP_SCENE_RECALL_AUTO_UNACK: SCENE_RECALL_AUTO,
  ZQ_PROFILE_CORE_OP_SCENE_TOGGLE_AUTO_UNACK: SCENE_TOGGLE_AUTO,
  ZQ_PROFILE_CORE_OP_ONOFF_SET_UNACK: ONOFF_SET,
  ZQ_PROFILE_CORE_OP_ONOFF_SET_WITH_AUTO_UNACK: ONOFF_SET_WITH_AUTO,
  ZQ_PROFILE_CORE_OP_ONOFF_TOGGLE_WITH_AUTO_UNACK: ONOFF_TOGGLE_WITH_AUTO,
  ZQ_PROFILE_CORE_OP_LEVEL_SET_UNACK: LEVEL_SET,
  ZQ_PROFILE_CORE_OP_LEVEL_DELTA_SET_UNACK: LEVEL_STEP_OLD,
  ZQ_PROFILE_CORE_OP_LEVEL_DELTA_SET_UNACK1: LEVEL_STEP,
  ZQ_PROFILE_CORE_OP_LEVEL_TOGGLE_UNACK: LEVEL_TOGGLE,
  ZQ_PROFILE_CORE_OP_CTL_SET_UNACK: CTL_SET,
  ZQ_PROFILE_CORE_OP_CTL_TEMPERATURE_DELTA_SET_UNACK: TEMPERATURE_STEP,
  ZQ_PROFILE_CORE_OP_CTL_TEMPERATURE_TOGGLE_SET_UNACK: TEMPERATURE_TOGGLE,
  ZQ_PROFILE_CORE_OP_HSL_SET_UNACK: HSL_SET,
  ZQ_PROFILE_CORE_OP_HSL_HUE_TOGGLE_SET_UNACK: HUE_TOGGLE,
  ZQ_PROFILE_CORE_OP_ASTRO_FAST_SET: ASTRO_FAST,
  ZQ_PROFILE_CORE_OP_DYNAMIC_SET_UNACK: RHYTHM_SET,
  ZQ_PROFILE_CORE_OP_GENERIC_KEY_ACTION: KEY_ACTION,
  ZQ_PROFILE_CORE_OP_LIGHT_MODE_SET_UNACK: LIGHT_MODE,
  ZQ_PROFILE_CORE_OP_VENDOR_UMBRIX: BRAND_MESSAGE,
  ZQ_PROFILE_CORE_OP_LOOP: LOOP,
  VENDOR_CURTAIN_STOP: CURTAIN_STOP,
} = ProfileConstant;

/** The parameter of a button that only switches; below stand the colour loops, above the light modes. */
const PLAIN = 3;
/**
 * Starting this light mode gives the same bytes as the rhythm demo, so a button set to it reads
 * back as the demo.
 */
const RHYTHM_DEMO_MODE = LightModeUtil.LIGHT_MODE_ID9;

// How a loop or a light mode starts
const ON = 1;
const TOGGLE = 2;

/** A held button dims by this step, 10 %. */
export const STEP = 6550;
/** In ms. */
const FADE = 800;
const LOOP_PERIOD = 3000;

/**
 * Each action is an opcode of two bytes and then its parameters. A missing one means that the
 * button has nothing to send at that moment.
 */
type Actions = { hold?: number[]; release?: number[] };

/** What a button sends while it is held and when it is let go. */
function actionsOf(func: number, parameter: number, targets: readonly ButtonTarget[]): Actions {
  // The first target speaks for all of them, so targets of different kinds in one command are
  // treated like the first.
  const kind = targets[0]?.apperanceType;
  const isCurtain = kind === constant.CURTAIN_TYPE;
  const isPlain = isCurtain || parameter === PLAIN;
  const units = targets.filter(({ isGroup }) => !isGroup);
  // One group among the targets is enough to choose the form without an answer.
  const isAcknowledged = units.length === targets.length;

  const op = (opcode: number) => u16(isAcknowledged ? opcode + 1 : opcode);
  const levelStep = ProfileVerUtil.isSwitchBtnLevelNew(units) ? LEVEL_STEP : LEVEL_STEP_OLD;
  const dim = (opcode: number, step: number) => [...(isCurtain ? u16(CURTAIN_STOP) : op(opcode)), ...u32(step)];
  const switchTo = (on: number) => [...op(kind === constant.LIGHT_TYPE ? ONOFF_SET_WITH_AUTO : ONOFF_SET), on];
  // Loops 0 to 2 travel in a brand message, higher numbers as a light mode. `readAction` relies on
  // these positions: start and number are bytes 3 and 4 of a loop, but 2 and 3 of a light mode.
  const startEffect = (start: number) =>
    parameter < PLAIN
      ? [...u16(BRAND_MESSAGE), LOOP, start, parameter, ...u16(LOOP_PERIOD)]
      : [...u16(LIGHT_MODE), start, parameter];
  // While held, the value moves to `heldTo` over the fade time. The release carries the parameter
  // in four bytes whatever the width of `heldTo`, because `readAction` takes four bytes there to
  // recover the setting.
  const change = (opcode: number, heldTo: number[]): Actions => ({
    hold: [...op(opcode), ...heldTo, ...u32(FADE), ...u16(0)],
    release: [...op(opcode), ...u32(parameter)],
  });

  switch (func) {
    case constant.BTN_FUNC_ON:
      return isPlain ? { hold: dim(levelStep, STEP), release: switchTo(1) } : { release: startEffect(ON) };
    // Off has no form for effects: loops and light modes are ended by the same plain switch
    // command.
    case constant.BTN_FUNC_OFF:
      return { hold: dim(levelStep, -STEP), release: switchTo(0) };
    case constant.BTN_FUNC_ONOFF_TOGGLE:
      return isPlain
        ? { hold: dim(LEVEL_TOGGLE, STEP), release: op(ONOFF_TOGGLE_WITH_AUTO) }
        : { release: startEffect(TOGGLE) };
    // Both functions send the same opcode, so a curtain angle reads back as a level toggle.
    case constant.BTN_FUNC_LEVEL_TOGGLE:
    case constant.BTN_FUNC_CURTAIN_ANGLE:
      return change(LEVEL_TOGGLE, u16(parameter));
    case constant.BTN_FUNC_TEMPERATURE_TOGGLE:
      return change(TEMPERATURE_TOGGLE, u16(parameter));
    case constant.BTN_FUNC_HUE_TOGGLE:
      return change(HUE_TOGGLE, u16(parameter));
    case constant.BTN_FUNC_LEVEL:
      return change(levelStep, u32(parameter));
    case constant.BTN_FUNC_TEMPERATURE:
      return change(TEMPERATURE_STEP, u32(parameter));
    case constant.BTN_FUNC_CURTAIN_STOP:
      return { hold: u16(CURTAIN_STOP), release: u16(CURTAIN_STOP) };
    case constant.BTN_FUNC_ASTRO_FAST_SET:
      return { release: [...u16(ASTRO_FAST), 1] };
    case constant.BTN_FUNC_RHYTHM_DEMO:
      return { release: [...u16(LIGHT_MODE), ON, RHYTHM_DEMO_MODE] };
    case constant.BTN_FUNC_RHYTHM_MODE:
      return { release: [...op(RHYTHM_SET), 1] };
    default:
      return {};
  }
}

/** In ms. */
function holdTimeOf(func: number, targets: readonly ButtonTarget[]) {
  // This is tested before the kind of target, as a curtain would otherwise get 2000 here too.
  if (func === constant.BTN_FUNC_CURTAIN_STOP) return 1000;
  return targets[0]?.apperanceType === constant.CURTAIN_TYPE ? 2000 : 0;
}

type Meaning = { func: number; per: number };

/**
 * A function, and how the raw parameter of its action becomes the `per` of the setting.
 */
type Reading = [func: number, per: (parameter: number) => number];

/**
 * Enters an opcode and its successor with the same reading, because `actionsOf` writes the
 * successor when all targets are single units.
 */
const bothForms = (opcode: number, ...reading: Reading) => [opcode, opcode + 1].map(form => [form, reading] as const);

/**
 * Where the reading is `() => PLAIN`, the parameter in the bytes is ignored: an on/off toggle, for
 * one, is written without any. Both level steps give the same function, so the setting doesn't
 * show which of them the panel holds.
 */
const meanings = new Map<number, Reading>([
  ...bothForms(ONOFF_TOGGLE_WITH_AUTO, constant.BTN_FUNC_ONOFF_TOGGLE, () => PLAIN),
  ...bothForms(LEVEL_TOGGLE, constant.BTN_FUNC_LEVEL_TOGGLE, zqLevel2Percent),
  ...bothForms(TEMPERATURE_TOGGLE, constant.BTN_FUNC_TEMPERATURE_TOGGLE, zqLevel2Percent),
  ...bothForms(HUE_TOGGLE, constant.BTN_FUNC_HUE_TOGGLE, zqLevel2Percent),
  ...bothForms(LEVEL_STEP, constant.BTN_FUNC_LEVEL, zqLevelPercent),
  ...bothForms(LEVEL_STEP_OLD, constant.BTN_FUNC_LEVEL, zqLevelPercent),
  ...bothForms(TEMPERATURE_STEP, constant.BTN_FUNC_TEMPERATURE, zqLevelPercent),
  ...bothForms(RHYTHM_SET, constant.BTN_FUNC_RHYTHM_MODE, () => PLAIN),
  [CURTAIN_STOP, [constant.BTN_FUNC_CURTAIN_STOP, parameter => parameter]],
  [ASTRO_FAST, [constant.BTN_FUNC_ASTRO_FAST_SET, () => PLAIN]],
]);

/**
 * These are kept out of `meanings` because the opcode alone doesn't tell on from off; the
 * parameter does.
 */
const switching = new Set([ONOFF_SET, ONOFF_SET + 1, ONOFF_SET_WITH_AUTO, ONOFF_SET_WITH_AUTO + 1]);

const sceneFunctions = new Map([
  [SCENE_RECALL, { func: constant.BTN_FUNC_SCENE, sceneAuto: false }],
  [SCENE_RECALL_AUTO, { func: constant.BTN_FUNC_SCENE, sceneAuto: true }],
  [SCENE_TOGGLE_AUTO, { func: constant.BTN_FUNC_SCENE_TOGGLE, sceneAuto: false }],
]);

/**
 * Turns the start byte of a loop or light mode back into the function that wrote it.
 */
const startingFunctions = new Map([
  [ON, constant.BTN_FUNC_ON],
  [TOGGLE, constant.BTN_FUNC_ONOFF_TOGGLE],
]);

/** An action's first parameter is as wide as its opcode says: a fade may follow it. */
function readAction(action: Bytes) {
  // The parameter follows the two bytes of the opcode, hence the offsets from 2 on.
  const opcode = byte2short(action, 0);
  if (sceneFunctions.has(opcode)) return { opcode, parameter: byte2short(action, 2) };
  // The mask gives 0 to 255 also when the byte is held as a signed number.
  if (switching.has(opcode)) return { opcode, parameter: action[2] & 0xff };
  if (opcode === LIGHT_MODE) {
    const mode = action[3] & 0xff;
    // The demo is returned without its start. With it, `meaningOf` would find 1 in
    // `startingFunctions` and take the demo for a plain "on" button.
    const isDemo = mode === RHYTHM_DEMO_MODE;
    return isDemo ? { opcode, parameter: PLAIN } : { opcode, parameter: mode, start: action[2] };
  }
  // Other brand messages share this opcode, so the byte after it must name a loop. Start 2 with
  // loop 1 becomes the toggle function with `per` 1.
  if (opcode === BRAND_MESSAGE && action[2] === LOOP) return { opcode, parameter: action[4] & 0xff, start: action[3] };
  return { opcode, parameter: byte2int(action, 2) };
}

/** The function behind a release action. */
function meaningOf({ opcode, parameter, start = 0 }: ReturnType<typeof readAction>): Meaning {
  // Effects are recognised by their start before the opcode is looked at. Actions without one have
  // 0, which isn't in the map.
  const starting = startingFunctions.get(start);
  if (starting) return { func: starting, per: parameter };
  if (opcode === LIGHT_MODE) return { func: constant.BTN_FUNC_RHYTHM_DEMO, per: PLAIN };
  if (switching.has(opcode)) {
    return parameter === 1
      ? { func: constant.BTN_FUNC_ON, per: PLAIN }
      : { func: constant.BTN_FUNC_OFF, per: parameter };
  }
  // An opcode that isn't known gives function 0 and keeps its raw parameter.
  const [func, per] = meanings.get(opcode) ?? [0, () => parameter];
  return { func, per: per(parameter) };
}

/** One command for all targets. */
function readOneCommand(config: Bytes): Partial<ButtonSetting> {
  // The actions begin at byte 2, after the button and the control mode.
  const release = readAction(readRelease(config, 2));
  const sceneFunction = sceneFunctions.get(release.opcode);
  // A scene goes to every unit, so its device entry isn't read and `controlData` stays empty.
  if (sceneFunction) return { ...sceneFunction, scene: release.parameter, per: release.parameter };
  const { func, per } = meaningOf(release);
  // Byte 50 holds the length of the target lists that start at 51, so what `oneCmdDevicesGroups`
  // writes before them must fill exactly 50 bytes. Without that byte the length becomes 0 and the
  // lists are empty.
  return { func, per, scene: per, controlData: readTargetLists(config.slice(51, 51 + (config[50] & 0xff))) };
}

/** A command for a single unit, whose address stands before the actions. */
function readUnitCommand(config: Bytes): Partial<ButtonSetting> {
  // Byte 2 is the length of the address. With another length nothing is read, and the defaults set
  // in `read` stand.
  if (config[2] !== UNIT_LENGTH) return {};
  // Button, control mode and length byte make 3, then comes the address, and after it the actions.
  const { opcode, parameter } = readAction(readRelease(config, 3 + UNIT_LENGTH));
  if (opcode === KEY_ACTION) return { per: parameter };
  return { func: constant.BTN_FUNC_SCENE, scene: parameter, per: parameter, sceneAuto: opcode !== SCENE_RECALL };
}

/** The command that brings a target into its state. */
export function stateCommand({ isHsl, isCtl, isLevel, onOff, level = 0, temperature = 0, hue = 0 }: ButtonTarget) {
  // Always four values of two bytes, unused ones 0, which is the layout that `readStateCommand`
  // takes apart at 0, 2, 4 and 6.
  const command = (opcode: number, first: number, second = 0) =>
    [opcode, first, second, 0].flatMap(value => u16(value));
  const lightness = percent2Level(level);
  // A hue of -1 means that none is set, so a colour lamp in white light falls through to the
  // temperature command.
  if (isHsl && hue !== -1) return command(HSL_SET, lightness, hue);
  if (isHsl || isCtl) return command(CTL_SET, lightness, temperature);
  return isLevel ? command(LEVEL_SET, lightness) : command(ONOFF_SET, onOff ? 1 : 0);
}

function readStateCommand(data: Bytes) {
  const [opcode, first, second, third] = [0, 2, 4, 6].map(pos => byte2short(data, pos));
  const level = zqLevel2Percent(first);
  // The common part of each result; the cases below override what their opcode says differently. A
  // hue or temperature of -1 marks a value that the command doesn't carry.
  const state = { isHsl: false, isCtl: false, isLevel: true, onOff: level > 0, level };
  switch (opcode) {
    case HSL_SET:
      return { ...state, isHsl: true, isCtl: true, hue: second, temperature: -1, deltaUv: 0 };
    case CTL_SET:
      return { ...state, isCtl: true, hue: -1, temperature: second, deltaUv: third };
    case LEVEL_SET:
      return { ...state, hue: -1, temperature: -1, deltaUv: 0 };
    default:
      return { ...state, isLevel: false, level: 0, hue: -1, temperature: -1, deltaUv: 0 };
  }
}

const everyUnit = Array<number>(8).fill(0xff);

/**
 * Configurations of single panel buttons: the bytes that a panel is sent, and reads back to the app. What doesn't fit
 * into one gives none.
 */
export const UmbrixSwitchBtnConfig = {
  /** Op that writes a configuration, and op that reads the one of a button. */
  BTN_FUNC_SET: 0x7ffa,
  BTN_FUNC_GET: 0x7ff9,
  /** Opcodes of the answers: a configuration or the status of a write, and which buttons have one. */
  BTN_FUNC_RET: 0xfffb,
  BTN_FUNC_BTN_CONFIG_GET: 0xfffc,

  /** `parameter` is a level or a step; for a button that switches 3, a colour loop 0 to 2 or a light mode. */
  oneCmdDevicesGroups(button: number, targets: readonly ButtonTarget[], func: number, parameter: number) {
    // The blades are a curtain's second unit
    const units = func === constant.BTN_FUNC_CURTAIN_ANGLE ? targets.map(target => ({ ...target, index: 1 })) : targets;
    // The lists are made from `units`, where a curtain angle has index 1, while the actions are
    // derived from the targets as given.
    const lists = targetLists(units);
    return whole([
      button,
      controlMode(ProfileConstant.CONTROL_MODE_TLV_ONE_CMD_MULTI_DEVICES),
      ...actionSlots({ holdTime: holdTimeOf(func, targets), ...actionsOf(func, parameter, targets) }),
      ...(lists.length ? [lists.length, ...lists] : []),
    ]);
  },

  oneCmdScene(button: number, scene: number, isAuto: boolean) {
    // The scene number is written as a single byte. For a number outside 0 to 255 there is no
    // configuration, and `sendConfig` then answers false.
    if (scene < 0 || scene > 255) return undefined;
    const lists = entry(ProfileConstant.CONTROL_MODE_TLV_TYPE_DEVICES, everyUnit);
    return [
      button,
      controlMode(ProfileConstant.CONTROL_MODE_TLV_ONE_CMD_MULTI_DEVICES),
      ...actionSlots({
        holdTime: 1000,
        hold: isAuto ? [...u16(SCENE_RECALL), scene] : [],
        release: [...u16(isAuto ? SCENE_RECALL_AUTO : SCENE_RECALL), scene],
      }),
      lists.length,
      ...lists,
    ];
  },

  /** Every target gets its own state. */
  multiCmdDevicesGroup: (button: number, targets: readonly ButtonTarget[]) =>
    whole([
      button,
      controlMode(ProfileConstant.CONTROL_MODE_TLV_MULTI_CMDS_MULTI_DEVICES),
      ...targetsWithData(targets, stateCommand),
    ]),

  /** The setting in a panel's answer; none when the button isn't configured. */
  read(config: Bytes): ButtonSetting | undefined {
    // Button and control mode are the least that can be read.
    if (config.length < 2) return undefined;
    const key = config[0] & 0xff;
    // In each case below these values and the defaults come first and the reader's result last, so
    // whatever a reader leaves out keeps its default. A control mode without a case gives
    // undefined.
    const setting = { key, btn: key, opcode: UmbrixSwitchBtnConfig.BTN_FUNC_RET, controlData: [] };
    switch (readControlMode(config)) {
      case ProfileConstant.CONTROL_MODE_TLV_ONE_CMD_MULTI_DEVICES:
        return { ...setting, func: 0, scene: -1, per: 0, ...readOneCommand(config) };
      case ProfileConstant.CONTROL_MODE_TLV_MULTI_CMDS_MULTI_DEVICES:
        // The header of two bytes is cut off, and each target is joined with the state that its
        // own command describes.
        return {
          ...setting,
          func: constant.BTN_FUNC_CUSTOM,
          scene: 0,
          per: 0,
          sceneAuto: true,
          controlData: readTargetsWithData(config.slice(2)).map(({ target, data }) => ({
            ...target,
            ...readStateCommand(data),
          })),
        };
      case ProfileConstant.CONTROL_MODE_UNIT:
        return { ...setting, func: 0, scene: -1, per: 0, ...readUnitCommand(config) };
    }
  },
};

/** Writes a configuration into a panel or sensor; false when there is none, because it didn't fit. */
export function sendConfig(
  btAddr: AddressText,
  config: Bytes | undefined,
  addressOf?: (btAddr: AddressText) => Address,
) {
  if (!config) return false;
  // True tells that there was a configuration to send, not that the panel has taken it: the
  // outcome of sending isn't looked at here.
  toDevice(btAddr, address => sendVendor(address, UmbrixSwitchBtnConfig.BTN_FUNC_SET, config), addressOf);
  return true;
}
