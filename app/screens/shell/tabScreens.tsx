import type { ComponentType } from 'react';
import type { TabNumber } from './Main';

/** What each tab shows. */
export const tabScreens: { [Number in TabNumber]?: ComponentType } = {};
