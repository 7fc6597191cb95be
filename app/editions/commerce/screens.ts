/*
 * Pairs each screen class of the edition with the view that draws it, under the name of its route;
 * CommerceMine has a view from the shared screens.
 */
import { hostScreen } from '../../components/page/ScreenHost';
import { MinePageView } from '../../screens/mine/MinePageView';
import { CommerceAddMeshDevices } from './CommerceAddMeshDevices';
import { CommerceAddMeshDevicesView } from './CommerceAddMeshDevicesView';
import { CommerceMine } from './CommerceMine';
import { MainPage } from './home/MainPage';
import { MainPageView } from './home/MainPageView';

export const screens = {
  MainPage: hostScreen(MainPage, MainPageView),
  CommerceMine: hostScreen(CommerceMine, MinePageView),
  CommerceAddMeshDevices: hostScreen(CommerceAddMeshDevices, CommerceAddMeshDevicesView),
};
