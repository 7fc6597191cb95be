import { type RefObject, useInsertionEffect } from 'react';
import type { View } from 'react-native';
import { lastFocused } from './focusScope.web';

/** Keeps the keyboard off a covered screen, and gives it back to whatever had it there. */
export function useCovered(screen: RefObject<View | null>, isCovered: boolean) {
  // Later, a text field of the dialog has taken the focus already.
  useInsertionEffect(() => {
    const element = screen.current as HTMLElement | null;
    if (!isCovered || !element) return;
    element.inert = true;
    return () => {
      element.inert = false;
      lastFocused(element)?.focus({ preventScroll: true });
    };
  }, [screen, isCovered]);
}
