import { constant } from '../../core/constant';
import { currentHome } from '../../core/home/homes';
import { newHomeTheme, themeOf } from '../../core/home/homeTheme';
import { type StoreKey, SyncStorage } from '../../core/SyncStorage';
import { builtInThemes } from '../../core/theme/builtInThemes';
import { applyTheme, findTheme } from '../../core/theme/themes';

function writeMissingDefaults() {
  const defaults: [StoreKey, string][] = [
    ['theme', JSON.stringify({ data: builtInThemes })],
    ['auto', 'true'],
    ['finger', 'false'],
  ];
  for (const [key, value] of defaults) if (!SyncStorage.getText(key)) SyncStorage.putValue(key, value);
}

/** Puts into force what the store holds for the whole app, so that the first picture has the right colours. */
export function applySettings() {
  writeMissingDefaults();
  constant.IS_FINGER_MODE = SyncStorage.getText('finger') === 'true';
  const home = currentHome();
  constant.THEME_UID = home ? themeOf(home) : newHomeTheme();
  const theme = findTheme(constant.THEME_UID);
  if (theme) applyTheme(theme);
}
