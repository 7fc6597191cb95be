import type { ComponentType } from 'react';
import { hostScreen } from '../../components/ScreenHost';
import { Page2 } from '../lights/Page2';
import { Page2View } from '../lights/Page2View';
import type { TabNumber } from './Main';

/** What each tab shows. */
export const tabScreens: { [Number in TabNumber]?: ComponentType } = {
  2: hostScreen(Page2, Page2View),
};
