import { hostScreen } from '../../components/page/ScreenHost';
import { AddHome } from './AddHome';
import { AddHomeView } from './AddHomeView';
import { NetManagement } from './NetManagement';
import { NetManagementView } from './NetManagementView';

export const screens = {
  NetManagement: hostScreen(NetManagement, NetManagementView),
  AddHome: hostScreen(AddHome, AddHomeView),
};
