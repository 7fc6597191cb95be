import { hostScreen } from '../../components/page/ScreenHost';
import { DevicesSceneQuick } from './DevicesSceneQuick';
import { DevicesSceneQuickView } from './DevicesSceneQuickView';
import { EditScene } from './EditScene';
import { EditSceneView } from './EditSceneView';
import { ChooseDevice } from './groups/ChooseDevice';
import { ChooseDeviceView } from './groups/ChooseDeviceView';
import { EditGroup } from './groups/EditGroup';
import { EditGroupView } from './groups/EditGroupView';
import { Scene } from './Scene';
import { SceneDetails } from './SceneDetails';
import { SceneDetailsView } from './SceneDetailsView';
import { SceneView } from './SceneView';
import { SwitchLoadDelayTime } from './SwitchLoadDelayTime';
import { SwitchLoadDelayTimeView } from './SwitchLoadDelayTimeView';

export const screens = {
  Scene: hostScreen(Scene, SceneView),
  EditScene: hostScreen(EditScene, EditSceneView),
  DevicesSceneQuick: hostScreen(DevicesSceneQuick, DevicesSceneQuickView),
  SceneDetails: hostScreen(SceneDetails, SceneDetailsView),
  SwitchLoadDelayTime: hostScreen(SwitchLoadDelayTime, SwitchLoadDelayTimeView),
  ChooseDevice: hostScreen(ChooseDevice, ChooseDeviceView),
  EditGroup: hostScreen(EditGroup, EditGroupView),
};
