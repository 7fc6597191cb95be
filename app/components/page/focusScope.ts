import type { View, ViewProps } from 'react-native';

export type FocusScope = {
  /** For the view around all that belongs to it. */
  props: ViewProps & { ref?: (view: View | null) => void };
  /** Takes the keyboard's focus if that was lost: back to where it was in here last, or to the beginning. */
  take(): void;
};

/** A screen or a dialog, for the keyboard. Phones lead their screen readers there by themselves. */
export const focusScope = (): FocusScope => ({ props: {}, take() {} });
