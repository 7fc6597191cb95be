import { hostScreen } from '../../components/page/ScreenHost';
import { LoginView } from '../../screens/common/login/LoginView';
import { MinePageView } from '../../screens/mine/MinePageView';
import { CreateNet } from './CreateNet';
import { CreateNetView } from './CreateNetView';
import { EducateEnergy } from './cloud/EducateEnergy';
import { EducateGateway } from './cloud/EducateGateway';
import { EducateGatewaySetting } from './cloud/EducateGatewaySetting';
import { EducateGatewaySettingView, EducateGatewayView } from './cloud/views';
import { EducateMine } from './EducateMine';
import { MainEducatePage } from './home/MainEducatePage';
import { MainEducatePageView } from './home/MainEducatePageView';
import { EducateSceneDetails } from './scenes/EducateSceneDetails';
import { EducateSceneDevices } from './scenes/EducateSceneDevices';
import { EducateSceneDetailsView, EducateSceneDevicesView } from './scenes/views';
import { Tag } from './tag/Tag';
import { TagView } from './tag/TagView';

export const screens = {
  MainEducatePage: hostScreen(MainEducatePage, MainEducatePageView),
  CreateNet: hostScreen(CreateNet, CreateNetView),
  EducateSceneDetails: hostScreen(EducateSceneDetails, EducateSceneDetailsView),
  EducateSceneDevices: hostScreen(EducateSceneDevices, EducateSceneDevicesView),
  EducateMine: hostScreen(EducateMine, MinePageView),
  EducateEnergy: hostScreen(EducateEnergy, LoginView),
  EducateGateway: hostScreen(EducateGateway, EducateGatewayView),
  EducateGatewaySetting: hostScreen(EducateGatewaySetting, EducateGatewaySettingView),
  Tag: hostScreen(Tag, TagView),
};
