import { darkPalette, theme } from '../constant/theme';
import type { ThemeColors, ThemeInfo } from './themeTypes';

const bluePalette: ThemeColors = {
  topNavigationBar: { background: '#009EDD', text: '#ffffff' },
  bottomNavigationBar: { background: '#009EDD', text: '#ffffff' },
  button: { commonBackground: '#ffffff', specialBackground: '#009EDD' },
  popupBackground: '#ffffff',
  airConditioning: darkPalette.airConditioning,
  text: { common: '#333333', warn: '#E67979', prompt: '#009EDD' },
};

const builtIn = (uid: ThemeInfo['uid'], colors: ThemeColors, notSupportS: string[]): ThemeInfo => ({
  uid,
  version: 0,
  colors,
  functions: { notSupportS },
  type: theme.THEME_SAVE_LOCAL,
});

/** The themes that every phone starts with. */
export const builtInThemes: ThemeInfo[] = [
  builtIn(theme.DEFAULT_THEME_UID, darkPalette, []),
  builtIn(3, bluePalette, ['curtain']),
  builtIn(
    theme.ZELTO_THEME_UID,
    { ...darkPalette, button: { ...darkPalette.button, promptSpecialBackground: '#E8E8E8' } },
    ['curtain', 'sensor'],
  ),
];
