import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import type { TextKey } from '../../../i18n/en';
import { fitsLegacy } from '../../../mesh/buttons/legacyButtons';

export type TargetKind = 'light' | 'curtain';

/** Everything that the screens know of one thing that a key can do. */
export type KeyFunction = {
  code: number;
  label: TextKey;
  /** The list of functions offers those that have one, on so many cards. */
  offer?: { card: number; description: TextKey };
  /** What it drives; a scene drives nothing itself. */
  kinds: readonly TargetKind[];
  /** Which units can do it. */
  offers?: (unit: ControlRow) => boolean;
  /** What it is sent with. A loop is also plain switching; a step goes up only, unless it is signed. */
  parameter: 'loop' | 'step' | 'signedStep' | 'scene';
  /** Its targets are chosen for it alone: those of another function don't carry over. */
  startsAfresh?: boolean;
  /** The codes by which older panels report it, beside its own. */
  olderCodes?: readonly number[];
  /** Its code means something else to an older panel. */
  needsNewer?: boolean;
};

const both = ['light', 'curtain'] as const;
const lights = ['light'] as const;
const curtains = ['curtain'] as const;

const on = (card: number, description: TextKey) => ({ card, description });
const isWhite = ({ isCtl }: ControlRow) => isCtl;

export const NO_FUNCTION = 0;

/** In the order of the list. */
export const keyFunctions: readonly KeyFunction[] = [
  {
    code: constant.BTN_FUNC_ON,
    label: 'button_setting6',
    offer: on(1, 'button_function3'),
    kinds: both,
    parameter: 'loop',
    olderCodes: [7, 14, 21],
  },
  {
    code: constant.BTN_FUNC_OFF,
    label: 'button_setting7',
    offer: on(1, 'button_function4'),
    kinds: both,
    parameter: 'loop',
    olderCodes: [8, 15],
  },
  {
    code: constant.BTN_FUNC_ONOFF_TOGGLE,
    label: 'button_setting8',
    offer: on(1, 'button_function5'),
    kinds: both,
    parameter: 'loop',
    olderCodes: [9, 10, 16, 22],
  },
  {
    code: constant.BTN_FUNC_SCENE,
    label: 'button_setting11',
    offer: on(2, 'button_function10'),
    kinds: [],
    parameter: 'scene',
    olderCodes: [19, 20],
  },
  {
    code: constant.BTN_FUNC_RHYTHM_MODE,
    label: 'rhythm_model_btn_name',
    offer: on(3, 'rhythm_model_btn_name_tips1'),
    kinds: lights,
    offers: isWhite,
    parameter: 'loop',
    startsAfresh: true,
    needsNewer: true,
  },
  {
    code: constant.BTN_FUNC_LEVEL_TOGGLE,
    label: 'button_setting10',
    offer: on(4, 'button_function6'),
    kinds: lights,
    parameter: 'step',
    olderCodes: [18],
  },
  {
    code: constant.BTN_FUNC_LEVEL,
    label: 'btn_func_level',
    offer: on(4, 'button_function13'),
    kinds: lights,
    parameter: 'signedStep',
  },
  {
    code: constant.BTN_FUNC_TEMPERATURE,
    label: 'btn_func_temperature',
    offer: on(4, 'button_function14'),
    kinds: lights,
    parameter: 'signedStep',
    needsNewer: true,
  },
  {
    code: constant.BTN_FUNC_HUE_TOGGLE,
    label: 'rgb_switch',
    offer: on(5, 'button_function7'),
    kinds: lights,
    offers: ({ isHsl }) => isHsl,
    parameter: 'step',
    olderCodes: [24],
  },
  {
    code: constant.BTN_FUNC_TEMPERATURE_TOGGLE,
    label: 'button_setting18',
    offer: on(5, 'button_function8'),
    kinds: lights,
    parameter: 'step',
    olderCodes: [13],
  },
  {
    code: constant.BTN_FUNC_CURTAIN_STOP,
    label: 'button_setting17',
    offer: on(6, 'button_function9'),
    kinds: curtains,
    parameter: 'loop',
    olderCodes: [12],
  },
  {
    code: constant.BTN_FUNC_CURTAIN_ANGLE,
    label: 'angle_control',
    offer: on(6, 'angle_control_tips'),
    kinds: curtains,
    parameter: 'step',
    needsNewer: true,
  },
  {
    code: constant.BTN_FUNC_CUSTOM,
    label: 'button_setting9',
    offer: on(7, 'button_function11'),
    kinds: both,
    parameter: 'loop',
    startsAfresh: true,
    olderCodes: [17],
  },
  {
    code: constant.BTN_FUNC_RHYTHM_DEMO,
    label: 'advance_scene_model17',
    offer: on(8, 'advance_scene_model_tips18'),
    kinds: lights,
    offers: isWhite,
    parameter: 'loop',
    startsAfresh: true,
    needsNewer: true,
  },
  // Only panels tell of these
  {
    code: constant.BTN_FUNC_ASTRO_FAST_SET,
    label: 'button_setting20',
    kinds: both,
    parameter: 'loop',
    olderCodes: [34],
  },
  { code: constant.BTN_FUNC_SCENE_TOGGLE, label: 'rhythm_model_btn_name', kinds: [], parameter: 'scene' },
];

const none: KeyFunction = { code: NO_FUNCTION, label: 'please_select', kinds: both, parameter: 'loop' };

/** A code that means nothing here is no function. */
export const keyFunction = (code: number) => keyFunctions.find(func => func.code === code) ?? none;

export const ofOlderCode = (code: number) =>
  keyFunctions.find(({ olderCodes }) => olderCodes?.includes(code)) ?? keyFunction(code);

export const isCustom = (code: number) => code === constant.BTN_FUNC_CUSTOM;

const MOST_CUSTOM_TARGETS = 8;
const MOST_TARGETS = 16;

/** Why a panel can't hold these targets, if it can't. */
export function limitFault(code: number, targets: readonly { isGroup: boolean }[], isNew: boolean): TextKey | false {
  if (!isNew) return !fitsLegacy(targets) && 'choose_device_over_tips3';
  if (isCustom(code)) return targets.length > MOST_CUSTOM_TARGETS && 'choose_device_over_tips2';
  return targets.length > MOST_TARGETS && 'choose_device_over_tips1';
}
