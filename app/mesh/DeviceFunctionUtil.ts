import * as v from 'valibot';
import { HttpUtils } from '../cloud/HttpUtils';
import { constant } from '../core/constant';
import type { AddressText } from '../platform/mesh/contract';
import { goodOnes, number, type Shaped, text } from '../platform/shapes';
import { findDevice } from './units/lookups';

/** The firmware versions of an app id that have a feature. */
const featureRange = v.object({
  appid: number,
  function: text,
  startVersionMajor: number,
  startVersionMinor: number,
  endVersionMajor: number,
  endVersionMinor: number,
});
type FeatureRange = Shaped<typeof featureRange>;

const featureList = v.object({ deviceFunctionS: goodOnes(featureRange) });

const keyOf = (appId: number, feature: string) => `${appId}/${feature}`;

let ranges = new Map<string, FeatureRange>();

/** The minor numbers count only within the first major version. */
const isWithin = (range: FeatureRange, major: number, minor: number) =>
  major === range.startVersionMajor
    ? range.startVersionMinor <= minor && minor <= range.endVersionMinor
    : range.startVersionMajor < major && major <= range.endVersionMajor;

/** What the firmware of a device can do. */
export const DeviceFunctionUtil = {
  ONE_CMD_MULTI_DEVICES: 'oneCmdMultiDevices',
  SCENE_ADD_WITH_PARAMETERS: 'sceneAddWithParameters',
  SYNC_CONTROL: 'syncControl',
  SENSOR_SETTING: 'sensorSetting',

  // What every device of the last report can do
  IS_SYNC_CONTROL: true,
  IS_ONE_CMD_MULTI_DEVICES: true,
  IS_ONE_CMD_MULTI_DEVICES_LIGHTS: true,

  /** Downloads which versions have which feature. Until then, and where the list says nothing, firmware has them all. */
  async initDevicesFunction() {
    const reply = await HttpUtils.newGet(constant.DEVICE_FUNCTION_URL, featureList);
    if (!reply?.deviceFunctionS) return;
    ranges = new Map(reply.deviceFunctionS.map(range => [keyOf(range.appid, range.function), range]));
  },

  /** The features of a firmware, by name. */
  getDeviceFunction(appId: number, major: number, minor: number): string[] {
    const { ONE_CMD_MULTI_DEVICES, SCENE_ADD_WITH_PARAMETERS, SYNC_CONTROL, SENSOR_SETTING } = DeviceFunctionUtil;
    return [ONE_CMD_MULTI_DEVICES, SCENE_ADD_WITH_PARAMETERS, SYNC_CONTROL, SENSOR_SETTING].filter(feature => {
      const range = ranges.get(keyOf(appId, feature));
      return !range || isWithin(range, major, minor);
    });
  },

  /** The same for a device; empty when it isn't in the last report. */
  getDeviceFunctions(btAddr: AddressText): string[] {
    const device = findDevice(btAddr);
    if (!device) return [];
    return DeviceFunctionUtil.getDeviceFunction(device.appId, device.versionMajor & 0xff, device.versionMinor & 0xff);
  },
};
