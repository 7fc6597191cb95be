import type { ComponentType } from 'react';
import { onDemand } from '../../components/page/OnDemand';
import { hostScreen } from '../../components/page/ScreenHost';
import { Tab } from '../../core/codes';
import * as areas from '../areas';
import { Page2 } from '../lights/Page2';
import { RoomTabView } from '../lights/RoomTabView';
import { Page1 } from './home/Page1';
import { Page1View } from './home/Page1View';

/** What each tab shows. */
export const tabScreens: Record<Tab, ComponentType> = {
  [Tab.HOME]: hostScreen(Page1, Page1View),
  [Tab.LIGHTS]: hostScreen(Page2, RoomTabView),
  [Tab.CURTAINS]: onDemand(areas.tabs, 'Page3'),
  [Tab.SENSORS]: onDemand(areas.tabs, 'Page4'),
  [Tab.MINE]: onDemand(areas.mine, 'Page5'),
};
