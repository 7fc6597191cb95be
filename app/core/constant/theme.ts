/*
 * Holds the fixed theme uids, the lists of uids that share a trait, and the look in force at
 * start. `constant` spreads `theme` into itself, so the two have separate fields from then on:
 * assigning `constant.THEME_UID` leaves `theme.THEME_UID` at '2'. Uids are texts and are compared
 * with `===` in the mode checks, so a number would match none of them.
 */
import type { ThemeColors } from '../theme/themeTypes';

/**
 * Colours of eight digits end in their opacity: 66 is 102 of 255, or 40 percent. `THEME_COLOR`
 * refers to this same object, also after the spread, so changing a field there changes the palette
 * itself.
 */
export const darkPalette: ThemeColors = {
  topNavigationBar: { background: '#1A1A1A', text: '#ffffff' },
  bottomNavigationBar: { background: '#1A1A1A', text: '#ffffff' },
  button: {
    commonBackground: '#07070766',
    specialBackground: '#81AFF9',
    promptSpecialBackground: '#ffffff',
    promptSpecialFont: '#333333',
  },
  popupBackground: '#000000',
  airConditioning: {
    colds: ['#0271C5', '#0E85E0', '#86CCFD'],
    warns: ['#E66F2D', '#F2863F', '#F3A979'],
    scheduleBackground: '#67b1EACC',
    controlBackground: '#07070780',
    controlFunctionBackground: '#4C4C4C33',
  },
  text: { common: '#ffffff', warn: '#E67979', prompt: '#81AFF9' },
};

/** Themes by uid, and the look that is in force. */
export const theme = {
  DEFAULT_THEME_UID: '2',
  QX_THEME_UID: ['3', '5'],
  ZELTO_THEME_UID: '4',
  ORVINE_THEME_UID: '8',
  EDUCATE_THEME_UID: '9',
  ROBOT_THEME_UID: '11',
  WENDARI_THEME_UID: '13',
  SELF_THEME_UID: '14',
  FYRDAL_THEME_UID: '15',
  HOVIK_THEME_UID: '16',
  JA_FYRDAL_THEME_UID: '17',

  THEME_UID_SET_NAME_BY_OLD: ['8', '9'],
  REMOTE_THEME_UID: ['13', '14'],
  REMOTE_CUSTOM_SERVER_THEME_UID: ['14'],
  CUSTOM_GATEWAY_IP_THEME_UID: ['14'],
  ENERGY_THEME_UID: ['14'],
  SCAN_DEVICE_NUM_THEME_UID: ['8', '14'],

  THEME_SAVE_LOCAL: 'local' as const,
  THEME_SAVE_FILE: 'file' as const,

  THEME_UID: '2',
  THEME_COLOR: darkPalette,
  /** Pictures are built in; otherwise they are files under `IMAGE_BASE_URI`. */
  IS_THEME_IMAGE_LOCAL: false,
  IMAGE_BASE_URI: '',
  IS_LIGHT_TAB_SHOW: true,
  IS_CURTAIN_TAB_SHOW: true,
  IS_SENSOR_TAB_SHOW: true,
};
