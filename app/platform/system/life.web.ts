import type { Subscription } from '../Emitter';

/** A page may not close its own tab, so it leaves for an empty one. */
export const leaveApp = () => window.location.replace('about:blank');

export function onForeground(listener: (inFront: boolean) => void): Subscription {
  const changed = () => listener(document.visibilityState === 'visible');
  document.addEventListener('visibilitychange', changed);
  return { remove: () => document.removeEventListener('visibilitychange', changed) };
}
