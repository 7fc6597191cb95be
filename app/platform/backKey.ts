import { BackHandler } from 'react-native';
import type { Subscription } from './Emitter';

/** The phone's back key. The newest handler is asked first; the first that returns true has dealt with the press. */
export const backKey = {
  addListener: (handler: () => boolean): Subscription => BackHandler.addEventListener('hardwareBackPress', handler),
};
