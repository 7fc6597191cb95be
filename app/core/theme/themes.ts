import * as v from 'valibot';
import { files } from '../../platform/files';
import { goodOnes, readAs } from '../../platform/shapes';
import { constant } from '../constant';
import { appEvents } from '../events';
import { stored } from '../stored';
import { builtInThemes } from './builtInThemes';
import { themeShape } from './themeShape';
import type { ThemeInfo, ThemeList } from './themeTypes';

/** The folder of a theme's pictures. A uid is digits, so that it can't name another place. */
export const themeFolder = (uid: ThemeInfo['uid']) => `theme/${uid}`;

export const isThemeUid = (uid: ThemeInfo['uid']) => /^\d+$/.test(String(uid));

const themeList = stored<ThemeList>('theme', v.object({ data: goodOnes(themeShape) }));

/** The themes that this phone knows, by their last records; the built-in ones are always among them. */
export function readThemes(): ThemeInfo[] {
  const known = themeList.read()?.data ?? [];
  return [...known, ...builtInThemes.filter(({ uid }) => !known.some(theme => String(theme.uid) === String(uid)))];
}

export const findTheme = (uid: ThemeInfo['uid']) => readThemes().find(theme => String(theme.uid) === String(uid));

export function storeTheme(record: ThemeInfo) {
  const others = readThemes().filter(theme => String(theme.uid) !== String(record.uid));
  themeList.write({ data: [...others, record] });
}

/** Makes a theme the look of the app. */
export function applyTheme(record: ThemeInfo) {
  const theme = readAs(themeShape, record, 'a theme');
  if (!theme) return;
  const { uid, colors, functions, type } = theme;
  const hidden = functions.notSupportS ?? [];
  constant.THEME_UID = String(uid);
  constant.THEME_COLOR = colors;
  constant.IS_THEME_IMAGE_LOCAL = type === constant.THEME_SAVE_LOCAL;
  constant.IMAGE_BASE_URI = files.isAvailable ? `${files.address(themeFolder(uid))}/` : '';
  constant.IS_LIGHT_TAB_SHOW = !hidden.includes(constant.LIGHT_TYPE);
  constant.IS_CURTAIN_TAB_SHOW = !hidden.includes(constant.CURTAIN_TYPE);
  constant.IS_SENSOR_TAB_SHOW = !hidden.includes(constant.SENSOR_TYPE);
  appEvents.emit('change_theme', constant.THEME_UID);
}
