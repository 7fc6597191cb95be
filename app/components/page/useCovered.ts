import type { RefObject } from 'react';
import type { View } from 'react-native';

/** On phones `aria-hidden` keeps a covered screen from being read; there is no keyboard to keep off it. */
export function useCovered(_screen: RefObject<View | null>, _isCovered: boolean) {}
