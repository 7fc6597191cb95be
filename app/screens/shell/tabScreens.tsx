import type { ComponentType } from 'react';
import { hostScreen } from '../../components/ScreenHost';
import { Page2 } from '../lights/Page2';
import { Page2View } from '../lights/Page2View';
import { Page1 } from './home/Page1';
import { Page1View } from './home/Page1View';
import type { TabNumber } from './Main';

/** What each tab shows. */
export const tabScreens: { [Number in TabNumber]?: ComponentType } = {
  1: hostScreen(Page1, Page1View),
  2: hostScreen(Page2, Page2View),
};
