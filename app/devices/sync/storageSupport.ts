import { constant } from '../../core/constant';
import { isDemo, isOrvine } from '../../core/constant/modes';
import { appEvents } from '../../core/events';
import { currentNet } from '../../core/home/homes';
import { I18n } from '../../core/I18n';
import { getApperance } from '../../core/products/catalogue';
import { DeviceFunctionByPidCidUtil as is } from '../../core/products/DeviceFunctionByPidCidUtil';
import { toastShort } from '../../core/screen/ToastUtil';
import { isSupportStorageName } from '../../mesh/deviceStorage';
import type { AddressText, DeviceBean } from '../../platform/mesh/contract';
import { PingUtil } from './PingUtil';

const appearanceOf = ({ companyId, productId }: DeviceBean) => getApperance(companyId, productId);

/** What can't be told apart without names of its own: a panel, a device of several units. */
const needsStorage = (device: DeviceBean) =>
  device.unitInfoList.length > 1 || appearanceOf(device) === constant.APPEARANCE_MOTORIZED_SWITCH;

const hintAtUpdate = () => appEvents.emit('firmware_ota', 1);

/** Whoever is refused something has to learn why, on any page. */
function refuse() {
  hintAtUpdate();
  toastShort(I18n.t('firmware_ota_tips1'));
}

/** Whether the network can keep names; it can't when all that count lack storage. */
function keepsNames(isCounted: (device: DeviceBean) => boolean = () => true) {
  const lacking = constant.ALL_DEVICES.filter(device => !device.supportStorage);
  return !lacking.some(needsStorage) && lacking.filter(isCounted).length < constant.ALL_DEVICES.length;
}

export const isExitSupportStorage = () => keepsNames();

/**
 * Finds out about a network whose devices have just become known. One lamp without storage is enough for the names to
 * go into the network's name table, which takes the long form of the ping.
 */
export function isUpdateFirmware() {
  const isNoGateway = (device: DeviceBean) => appearanceOf(device) !== constant.APPEARANCE_NETWORK_DEVICE;
  const isSupported = keepsNames(isNoGateway);
  if (!isSupported) hintAtUpdate();
  if (isSupported && !constant.ALL_DEVICES.some(device => !device.supportStorage && isNoGateway(device))) return;
  constant.IS_PING_TYPE_NORMAL = true;
  PingUtil.pingData();
}

appEvents.addListener('check_storage', isUpdateFirmware);

/** Somebody in the network reports and answers, if not at present. Battery devices don't, and keep no names. */
export const hasReportingDevices = () =>
  constant.ALL_DEVICES_NUM > 0 || currentNet()?.devices.some(({ pid, cid }) => !is.isPower(pid, cid)) === true;

/**
 * Whether rooms, scenes and panels may be edited; if not, the user is told what it takes: a first device, patience until
 * the first report, or newer devices. The commerce edition does without.
 */
export function isSupportStorage() {
  const isSupported = isDemo() || isOrvine() || constant.IS_THEME_COMMERCE || isExitSupportStorage();
  if (isSupported) return true;
  if (constant.ALL_DEVICES.length > 0) refuse();
  else toastShort(I18n.t(hasReportingDevices() ? 'ping_toast1' : 'add_device_first'));
  return false;
}

/** The same for one device. */
export function isSupportStorageEdit(btAddr: AddressText) {
  const isSupported = isOrvine() || isSupportStorageName(btAddr);
  if (!isSupported) refuse();
  return isSupported;
}
