import type { RefObject } from 'react';
import type { ScrollView } from 'react-native';

/** Keeps a list from scrolling under a finger that is down already. On phones `scrollEnabled` does that. */
export function useScrollLock(_list: RefObject<ScrollView | null>, _isLocked: boolean) {}
