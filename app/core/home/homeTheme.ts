import { theme } from '../constant/theme';
import { SyncStorage } from '../SyncStorage';
import type { HomeEntry } from './homeTypes';

/** The theme that a new home gets: the one that the user has installed, whatever the app shows at the moment. */
export const newHomeTheme = () => SyncStorage.getText('themeUid') || theme.DEFAULT_THEME_UID;

/** The theme of a home. One that was stored without any has the same on every phone. */
export const themeOf = ({ themeUid }: Pick<HomeEntry, 'themeUid'>) =>
  Number(themeUid) > 0 ? String(themeUid) : theme.DEFAULT_THEME_UID;

/** Homes on the customer's own server have more rooms, and so count their mirrors differently. */
export const lightRoomsIn = (themeUid: string | number) => (String(themeUid) === theme.SELF_THEME_UID ? 64 : 32);
