import { type RefObject, useEffect, useRef } from 'react';
import type { ScrollView } from 'react-native';

/** A browser lets a movement be taken from it only by a listener that was there before the touch. */
export function useScrollLock(list: RefObject<ScrollView | null>, isLocked: boolean) {
  const locked = useRef(isLocked);
  useEffect(() => {
    locked.current = isLocked;
  });
  useEffect(() => {
    const node: HTMLElement | undefined = list.current?.getScrollableNode();
    const hold = (event: Event) => locked.current && event.cancelable && event.preventDefault();
    node?.addEventListener('touchmove', hold, { passive: false });
    return () => node?.removeEventListener('touchmove', hold);
  }, [list]);
}
