import { constant } from '../../core/constant';
import type { ButtonTarget } from '../../core/home/deviceTypes';
import { DeviceFunctionByPidCidUtil } from '../../core/products/DeviceFunctionByPidCidUtil';
import { ZiRuzUdi } from '../../platform/mesh';
import type { AddressText } from '../../platform/mesh/contract';
import { toDevice } from '../delivery';
import { findDevice } from '../units/lookups';
import { VendorUmbrix } from '../vendor/VendorUmbrix';
import { sendVendor } from '../vendor/vendor';
import { sendConfig, UmbrixSwitchBtnConfig } from './UmbrixSwitchBtnConfig';

/**
 * Asks a panel what its buttons do. Newer ones tell which buttons are configured (`get_button_config`), older ones
 * everything at once (`get_button_settings`).
 */
export function getButtonSetting(btAddr: AddressText) {
  const device = findDevice(btAddr);
  const isNew = device?.appId === constant.APP_ID_UMBRIX_BUTTON_SETTING;
  if (isNew) toDevice(btAddr, address => ZiRuzUdi.getUmbrixSwConfig(address));
  else VendorUmbrix.getUmbrixSwConfig(btAddr);
  if (device && DeviceFunctionByPidCidUtil.isBackgroundBrightness(device.productId, device.companyId)) {
    VendorUmbrix.getSwitchSetting(btAddr);
  }
}

/** Asks a newer panel for the configuration of one button; the answer is `get_button_setting`. */
export const getSwitchButtonSetting = (btAddr: AddressText, button: number) =>
  toDevice(btAddr, address => sendVendor(address, UmbrixSwitchBtnConfig.BTN_FUNC_GET, [button]));

function configOf(
  button: number,
  targets: readonly ButtonTarget[],
  func: number,
  parameter: number,
  sceneAuto: boolean,
) {
  switch (func) {
    case constant.BTN_FUNC_SCENE:
    case constant.BTN_FUNC_SCENE_TOGGLE:
      return UmbrixSwitchBtnConfig.oneCmdScene(button, parameter, sceneAuto);
    case constant.BTN_FUNC_CUSTOM:
      return UmbrixSwitchBtnConfig.multiCmdDevicesGroup(button, targets);
    default:
      return UmbrixSwitchBtnConfig.oneCmdDevicesGroups(button, targets, func, parameter);
  }
}

/**
 * Programs a panel's button; false, and nothing changes, when the panel can't hold it. `parameter` is what the function
 * takes: a scene id, a level, a step, a loop or a light mode.
 */
export const buttonSetting = (
  btAddr: AddressText,
  targets: readonly ButtonTarget[],
  button: number,
  func: number,
  parameter: number,
  isNew: boolean,
  sceneAuto: boolean,
) =>
  isNew
    ? sendConfig(btAddr, configOf(button, targets, func, parameter, sceneAuto))
    : VendorUmbrix.configUmbrixSw(btAddr, button, targets, func, parameter);
