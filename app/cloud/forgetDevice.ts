import { hasOwnServer } from '../core/cloudUse';
import { isDemo } from '../core/constant/modes';
import { editNet } from '../core/home/homes';
import { ZiRuzUdi } from '../platform/mesh';
import { cloudHome } from './cloudHome';
import { DeviceApi } from './DeviceApi';
import { HttpUtils } from './HttpUtils';
import { inTurn } from './inTurn';

/**
 * Takes a device that is gone out of the current home: its units, quick controls and places in scenes, what was stored
 * in the device, and the cloud's copies.
 */
export function forgetDevice(btAddr: string) {
  const isOther = ({ controlId }: { controlId: string | number }) => controlId !== btAddr;
  editNet(net => {
    net.devices = net.devices.filter(device => device.btAddr !== btAddr);
    net.quick = net.quick.filter(isOther);
    for (const scene of net.scene) scene.item = scene.item?.filter(isOther);
  });
  if (isDemo()) return;
  ZiRuzUdi.clearStoreDevice(btAddr);
  HttpUtils.deleteDevice(btAddr);
  const home = cloudHome();
  if (hasOwnServer()) inTurn(btAddr, () => DeviceApi.deleteDevice(btAddr, home));
}
