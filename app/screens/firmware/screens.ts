import { hostScreen } from '../../components/page/ScreenHost';
import { Firmware } from './Firmware';
import { FirmwareUpgrade } from './FirmwareUpgrade';
import { FirmwareUpgradeView } from './FirmwareUpgradeView';
import { FirmwareView } from './FirmwareView';

export const screens = {
  Firmware: hostScreen(Firmware, FirmwareView),
  FirmwareUpgrade: hostScreen(FirmwareUpgrade, FirmwareUpgradeView),
};
