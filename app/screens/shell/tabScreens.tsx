import type { ComponentType } from 'react';
import { hostScreen } from '../../components/page/ScreenHost';
import { Tab } from '../../core/codes';
import { Page2 } from '../lights/Page2';
import { Page2View } from '../lights/Page2View';
import { Page1 } from './home/Page1';
import { Page1View } from './home/Page1View';

/** What each tab shows. */
export const tabScreens: { [Number in Tab]?: ComponentType } = {
  [Tab.HOME]: hostScreen(Page1, Page1View),
  [Tab.LIGHTS]: hostScreen(Page2, Page2View),
};
