import { type HostedScreen, hostScreen } from '../components/ScreenHost';
import type { Routes } from '../core/routes';
import { ColorControl } from './colour/ColorControl';
import { ColorControlView } from './colour/ColorControlView';
import { ColorPick } from './colour/ColorPick';
import { ColorPickView } from './colour/ColorPickView';
import { DeleteDevices } from './lights/DeleteDevices';
import { DeleteDevicesView } from './lights/DeleteDevicesView';
import { RoomDevice } from './lights/RoomDevice';
import { RoomDeviceView } from './lights/RoomDeviceView';
import { RoomSelect } from './lights/RoomSelect';
import { RoomSelectView } from './lights/RoomSelectView';
import { AddHome } from './networks/AddHome';
import { AddHomeView } from './networks/AddHomeView';
import { NetManagement } from './networks/NetManagement';
import { NetManagementView } from './networks/NetManagementView';
import { Main } from './shell/Main';
import { MainView } from './shell/MainView';
import { Splash } from './shell/Splash';
import { SplashView } from './shell/SplashView';

/** Every screen that can be opened: its class and its view, by the name of its route. */
export const screens: { [Name in keyof Routes]?: HostedScreen<Routes[Name]> } = {
  Splash: hostScreen(Splash, SplashView),
  Main: hostScreen(Main, MainView),
  RoomDevice: hostScreen(RoomDevice, RoomDeviceView),
  DeleteDevices: hostScreen(DeleteDevices, DeleteDevicesView),
  RoomSelect: hostScreen(RoomSelect, RoomSelectView),
  NetManagement: hostScreen(NetManagement, NetManagementView),
  AddHome: hostScreen(AddHome, AddHomeView),
  ColorControl: hostScreen(ColorControl, ColorControlView),
  ColorPick: hostScreen(ColorPick, ColorPickView),
};
