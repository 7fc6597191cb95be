// Complete: a message that devices understand stays here also while nobody sends it.

import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import type { ButtonTarget } from '../../core/home/deviceTypes';
import type { AddressText } from '../../platform/mesh/contract';
import { legacyConfig } from '../buttons/legacyButtons';
import { sunRiseSetTime, umbrixSunRiseSet } from '../rhythm/sunTimes';
import { int } from '../sending';
import { sendBrand } from './vendor';

const { u16 } = BleUtil;

/** The brand's older messages, for panels and sensors, and its reckoning of the sun. */
export const VendorUmbrix = {
  /** Programs a button of an older panel; false, and nothing is sent, when the panel can't hold it. */
  configUmbrixSw(
    btAddr: AddressText,
    button: number,
    targets: readonly ButtonTarget[],
    func: number,
    parameter: number,
  ) {
    const config = legacyConfig(button, targets, func, parameter);
    if (config) sendBrand(btAddr, config);
    return config !== undefined;
  },

  getUmbrixSwConfig: (btAddr: AddressText) => sendBrand(btAddr, [constant.UMBRIX_SUBOP_GET_BTNFUNC]),

  /** How bright a panel's back-light is, and how bright when somebody comes near; 16 bits. */
  setBgLevel: (btAddr: AddressText, level: number, motionLevel: number) =>
    sendBrand(btAddr, [7, ...u16(level), ...u16(motionLevel)]),

  /** How long it stays on when somebody comes near. */
  setMotionDuration: (btAddr: AddressText, duration: number) => sendBrand(btAddr, [9, ...u16(duration)]),

  /** Asks for both, and for the key level. */
  getSwitchSetting: (btAddr: AddressText) => sendBrand(btAddr, [10]),

  /** When a panel's back-light may be on; all zeros for always. The answer is `bg_time`. */
  getBgLedTime: (btAddr: AddressText) => sendBrand(btAddr, [12]),
  setBgLedTime: (btAddr: AddressText, startHour: number, startMinute: number, endHour: number, endMinute: number) =>
    sendBrand(btAddr, [13, startHour, startMinute, endHour, endMinute].map(int)),

  /** The groups that a sensor switches. */
  getZeltoGroup: (btAddr: AddressText) => sendBrand(btAddr, [constant.ZELTO_SENSOR_GROUP_GET]),
  setZeltoGroup: (btAddr: AddressText, groups: readonly number[]) =>
    sendBrand(btAddr, [constant.ZELTO_SENSOR_GROUP_SET, ...groups.map(int)]),

  sunRiseSetTime,
  umbrixSunRiseSet,
};
