import { hostScreen } from '../../components/page/ScreenHost';
import { RoomTabView } from '../lights/RoomTabView';
import { Page3 } from './Page3';
import { Page4 } from './Page4';

export const screens = {
  Page3: hostScreen(Page3, RoomTabView),
  Page4: hostScreen(Page4, RoomTabView),
};
