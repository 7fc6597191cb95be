import { BackHandler } from 'react-native';
import type { Subscription } from '../Emitter';

/** The phone's back key. The newest handler is asked first; the first that returns true has dealt with the press. */
export const backKey = {
  addListener: (handler: () => boolean): Subscription => BackHandler.addEventListener('hardwareBackPress', handler),

  /** The key closes a dialog before anything else. */
  addDialog: (close: () => void): Subscription =>
    backKey.addListener(() => {
      close();
      return true;
    }),

  /** Told how many screens lie on the stack, and how to close the top one: a phone's own stack does that by itself. */
  followStack(_screens: number, _closeTop: () => void) {},
};
