import { hostScreen } from '../../components/page/ScreenHost';
import { AddHome } from './AddHome';
import { AddHomeView } from './AddHomeView';
import { ResetDevice } from './codes/ResetDevice';
import { ScanDeviceByQR } from './codes/ScanDeviceByQR';
import { ScanQR } from './codes/ScanQR';
import { ResetDeviceView, ScanDeviceByQRView, ScanQRView } from './codes/views';
import { NetDetails } from './details/NetDetails';
import { NetDetailsView } from './details/NetDetailsView';
import { GateWayMethodSetting } from './gateway/GateWayMethodSetting';
import { GateWayMethodSettingView } from './gateway/GateWayMethodSettingView';
import { NetManagement } from './NetManagement';
import { NetManagementView } from './NetManagementView';
import { RemoteNet } from './RemoteNet';
import { RemoteNetView } from './RemoteNetView';
import { RoomManagement } from './rooms/RoomManagement';
import { RoomManagementView } from './rooms/RoomManagementView';
import { RoomSetting } from './rooms/RoomSetting';
import { RoomSettingView } from './rooms/RoomSettingView';

export const screens = {
  NetManagement: hostScreen(NetManagement, NetManagementView),
  AddHome: hostScreen(AddHome, AddHomeView),
  NetDetails: hostScreen(NetDetails, NetDetailsView),
  ScanQR: hostScreen(ScanQR, ScanQRView),
  ResetDevice: hostScreen(ResetDevice, ResetDeviceView),
  ScanDeviceByQR: hostScreen(ScanDeviceByQR, ScanDeviceByQRView),
  RoomManagement: hostScreen(RoomManagement, RoomManagementView),
  RoomSetting: hostScreen(RoomSetting, RoomSettingView),
  RemoteNet: hostScreen(RemoteNet, RemoteNetView),
  GateWayMethodSetting: hostScreen(GateWayMethodSetting, GateWayMethodSettingView),
};
