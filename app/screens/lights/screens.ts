import { hostScreen } from '../../components/page/ScreenHost';
import { DeleteDevices } from './DeleteDevices';
import { DeleteDevicesView } from './DeleteDevicesView';
import { RoomDevice } from './RoomDevice';
import { RoomDeviceView } from './RoomDeviceView';
import { RoomSelect } from './RoomSelect';
import { RoomSelectView } from './RoomSelectView';

export const screens = {
  RoomDevice: hostScreen(RoomDevice, RoomDeviceView),
  DeleteDevices: hostScreen(DeleteDevices, DeleteDevicesView),
  RoomSelect: hostScreen(RoomSelect, RoomSelectView),
};
