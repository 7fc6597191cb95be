import { hostScreen } from '../../components/page/ScreenHost';
import { OptionListView } from '../common/options/OptionListView';
import { Beacon } from './beacons/Beacon';
import { BeaconConfig } from './beacons/BeaconConfig';
import { BeaconConfigView } from './beacons/BeaconConfigView';
import { BeaconLocation } from './beacons/BeaconLocation';
import { BeaconLocationView } from './beacons/BeaconLocationView';
import { BeaconScan } from './beacons/BeaconScan';
import { BeaconScanView } from './beacons/BeaconScanView';
import { BeaconView } from './beacons/BeaconView';
import { BeaconScene } from './beacons/scene/BeaconScene';
import { BeaconSceneDetails } from './beacons/scene/BeaconSceneDetails';
import { BeaconSceneDevices } from './beacons/scene/BeaconSceneDevices';
import { BeaconSceneDetailsView, BeaconSceneDevicesView, BeaconSceneView } from './beacons/scene/views';
import { GateWayIPSetting } from './GateWayIPSetting';
import { GateWayIPSettingView } from './GateWayIPSettingView';
import { GateWayMoreSetting } from './GateWayMoreSetting';
import { GateWayMoreSettingView } from './GateWayMoreSettingView';
import { GateWayServerSetting } from './GateWayServerSetting';
import { GateWayServerSettingView } from './GateWayServerSettingView';
import { GateWaySetting } from './GateWaySetting';
import { GateWaySettingView } from './GateWaySettingView';
import { OtherPlatform } from './OtherPlatform';
import { OtherPlatformView } from './OtherPlatformView';
import { WirelessSetting } from './WirelessSetting';

export const screens = {
  OtherPlatform: hostScreen(OtherPlatform, OtherPlatformView),
  GateWaySetting: hostScreen(GateWaySetting, GateWaySettingView),
  GateWayIPSetting: hostScreen(GateWayIPSetting, GateWayIPSettingView),
  GateWayServerSetting: hostScreen(GateWayServerSetting, GateWayServerSettingView),
  GateWayMoreSetting: hostScreen(GateWayMoreSetting, GateWayMoreSettingView),
  WirelessSetting: hostScreen(WirelessSetting, OptionListView),
  Beacon: hostScreen(Beacon, BeaconView),
  BeaconScan: hostScreen(BeaconScan, BeaconScanView),
  BeaconConfig: hostScreen(BeaconConfig, BeaconConfigView),
  BeaconLocation: hostScreen(BeaconLocation, BeaconLocationView),
  BeaconScene: hostScreen(BeaconScene, BeaconSceneView),
  BeaconSceneDevices: hostScreen(BeaconSceneDevices, BeaconSceneDevicesView),
  BeaconSceneDetails: hostScreen(BeaconSceneDetails, BeaconSceneDetailsView),
};
