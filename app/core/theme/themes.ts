import { files } from '../../platform/files';
import { constant } from '../constant';
import { darkPalette } from '../constant/theme';
import { appEvents } from '../events';
import { SyncStorage } from '../SyncStorage';
import { builtInThemes } from './builtInThemes';
import type { ThemeColors, ThemeInfo, ThemeList } from './themeTypes';

/** The folder of a theme's pictures. A uid is digits, so that it can't name another place. */
export const themeFolder = (uid: ThemeInfo['uid']) => `theme/${uid}`;

export const isThemeUid = (uid: unknown) => /^\d+$/.test(String(uid));

/** The themes that this phone knows, by their last records. */
export function readThemes(): ThemeInfo[] {
  try {
    const list: ThemeList = JSON.parse(SyncStorage.getText('theme'));
    return list.data;
  } catch {
    return builtInThemes;
  }
}

export const findTheme = (uid: ThemeInfo['uid']) => readThemes().find(theme => String(theme.uid) === String(uid));

/** The current theme comes with the app, pictures and all. A browser draws the others with those pictures too. */
export const isThemeBuiltIn = () =>
  constant.IS_THEME_IMAGE_LOCAL && builtInThemes.some(({ uid }) => String(uid) === constant.THEME_UID);

export function storeTheme(record: ThemeInfo) {
  const others = readThemes().filter(theme => String(theme.uid) !== String(record.uid));
  SyncStorage.putValue('theme', JSON.stringify({ data: [...others, record] } satisfies ThemeList));
}

/** Records come from a server: what one lacks is as in the dark palette. */
const complete = (colors: Partial<ThemeColors> | undefined): ThemeColors => ({
  ...darkPalette,
  ...colors,
  button: { ...darkPalette.button, ...colors?.button },
  text: { ...darkPalette.text, ...colors?.text },
});

/** Rooms count their mirrors differently on the customer's own server. */
export function numberRoomsFor(uid: ThemeInfo['uid']) {
  constant.LIGHT_GROUP_NUM = String(uid) === constant.SELF_THEME_UID ? 64 : 32;
}

/** Makes a theme the look of the app. */
export function applyTheme({ uid, colors, functions, type }: ThemeInfo) {
  const hidden = functions?.notSupportS ?? [];
  numberRoomsFor(uid);
  constant.THEME_UID = String(uid);
  constant.THEME_COLOR = complete(colors);
  constant.IS_THEME_IMAGE_LOCAL = type === constant.THEME_SAVE_LOCAL;
  constant.IMAGE_BASE_URI = files.isAvailable ? `${files.address(themeFolder(uid))}/` : '';
  constant.IS_LIGHT_TAB_SHOW = !hidden.includes(constant.LIGHT_TYPE);
  constant.IS_CURTAIN_TAB_SHOW = !hidden.includes(constant.CURTAIN_TYPE);
  constant.IS_SENSOR_TAB_SHOW = !hidden.includes(constant.SENSOR_TYPE);
  appEvents.emit('change_theme', constant.THEME_UID);
}
