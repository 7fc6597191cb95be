import { AppState, BackHandler } from 'react-native';
import type { Subscription } from '../Emitter';

/** Ends the app where the system lets an app do that; iPhones don't. */
export const leaveApp = () => BackHandler.exitApp();

/** Told true when the app comes to the front, and false when it goes to the background. */
export function onForeground(listener: (inFront: boolean) => void): Subscription {
  let inFront = AppState.currentState === 'active';
  return AppState.addEventListener('change', state => {
    const isNow = state === 'active' ? true : state === 'background' ? false : inFront;
    if (isNow === inFront) return;
    inFront = isNow;
    listener(inFront);
  });
}
