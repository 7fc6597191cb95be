/*
 * Tells from the size of the window whether it lies wide or upright, and locks or frees the
 * screen. Failed locks are swallowed, so callers can't learn of them.
 */
import { lockAsync, OrientationLock, unlockAsync } from 'expo-screen-orientation';
import { Dimensions } from 'react-native';
import type { Subscription } from './Emitter';

export type Orientation = 'PORTRAIT' | 'LANDSCAPE';

/**
 * A square window counts as portrait.
 */
const orientationOf = ({ width, height }: { width: number; height: number }): Orientation =>
  width > height ? 'LANDSCAPE' : 'PORTRAIT';

export const orientation = {
  /** Where it can't be locked, as in a browser's window, it stays free. */
  lockPortrait: () => void lockAsync(OrientationLock.PORTRAIT_UP).catch(() => undefined),
  unlock: () => void unlockAsync().catch(() => undefined),
  read: () => orientationOf(Dimensions.get('window')),
  onChange(listener: (now: Orientation) => void): Subscription {
    let last = orientation.read();
    return Dimensions.addEventListener('change', ({ window }) => {
      const now = orientationOf(window);
      // A window can change size without turning: from 400 by 800 to 400 by 500 it stays portrait,
      // and the listener isn't called.
      if (now === last) return;
      last = now;
      listener(now);
    });
  },
};
