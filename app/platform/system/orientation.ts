import { lockAsync, OrientationLock, unlockAsync } from 'expo-screen-orientation';

export const orientation = {
  /** Where it can't be locked, as in a browser's window, it stays free. */
  lockPortrait: () => void lockAsync(OrientationLock.PORTRAIT_UP).catch(() => undefined),
  unlock: () => void unlockAsync().catch(() => undefined),
};
