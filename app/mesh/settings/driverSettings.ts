import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import { ZiRuzUdi } from '../../platform/mesh';
import type { AddressText } from '../../platform/mesh/contract';
import { toDevice } from '../delivery';
import { sendBrand } from '../vendor/vendor';

/** A device that can be several products: which one it is, as `get_pwm_pid`. */
export const getPwm5Pid = (btAddr: AddressText) => sendBrand(btAddr, [constant.PWM5_PID_GET]);
export const setPwm5Pid = (btAddr: AddressText, pid: number) =>
  sendBrand(btAddr, [constant.PWM5_PID_SET, ...BleUtil.u16(pid)]);

/** The current that a driver gives, in mA, as `get_current`. */
export const getCurrent = (btAddr: AddressText) => sendBrand(btAddr, [constant.POWER_LEVEL_GET]);
export const setCurrent = (btAddr: AddressText, current: number) =>
  sendBrand(btAddr, [constant.POWER_LEVEL_SET, ...BleUtil.u16(current)]);

/** Lets the mesh module know that a device has other units or abilities now. */
export const sendDeviceConfigChanged = (btAddr: AddressText) =>
  toDevice(btAddr, address => ZiRuzUdi.sendDeviceConfigChanged(address));
