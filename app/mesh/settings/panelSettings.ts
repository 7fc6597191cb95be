// Complete: a message that devices understand stays here also while nobody sends it.

import { BleUtil } from '../../core/ble/BleUtil';
import type { AddressText } from '../../platform/mesh/contract';
import { VendorUmbrix } from '../vendor/VendorUmbrix';

/** How bright a panel's back-light is, in percent; when somebody comes near it is always full. */
export const setUmbrixY3BgLevel = (btAddr: AddressText, percent: number) =>
  VendorUmbrix.setBgLevel(btAddr, BleUtil.percent2Level(percent), BleUtil.percent2Level(100));

/** The answer is `bg_normal_level`. */
export const getUmbrixY3BgLevel = VendorUmbrix.getSwitchSetting;

/** How long it stays full. */
export const setUmbrixY3BgLevelTime = VendorUmbrix.setMotionDuration;

export const getSwitchBgLedTime = VendorUmbrix.getBgLedTime;
export const setSwitchBgLedTime = VendorUmbrix.setBgLedTime;
