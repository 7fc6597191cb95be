// Complete: a message that devices understand stays here also while nobody sends it.

import { BleUtil } from '../../core/ble/BleUtil';
import { after, uint16 } from '../../core/ble/fields';
import { constant } from '../../core/constant';
import { OneCmdMultiDevicesUtil } from '../../mesh/buttons/OneCmdMultiDevicesUtil';
import { DeviceFunctionUtil } from '../../mesh/DeviceFunctionUtil';
import { toDevice } from '../../mesh/delivery';
import { toLevel } from '../../mesh/sending';
import { type MotionSteps, ON_MOTION, setMotionSteps } from '../../mesh/settings/motionSteps';
import { valueReader } from '../../mesh/vendor/replyStatus';
import { sendBrand } from '../../mesh/vendor/vendor';
import { ZiRuzUdi } from '../../platform/mesh';
import type { AddressText } from '../../platform/mesh/contract';

const { ACK_TYPE_NONE, ACK_TYPE_ALL, DELAY, LIGHT_TYPE } = constant;
const { percent2Level } = BleUtil;

/** In ms. */
const FADE = 100;

type DeskSteps = Pick<MotionSteps, 'step1Time' | 'func' | 'finalLevel' | 'offDuration'> & {
  isOn: boolean;
  level: number;
  para: number;
};

/** What a unit does when the lamp sees motion; levels in percent. Before it goes out it gives half its light. */
export const deskSteps = ({ isOn, level, para, finalLevel, ...steps }: DeskSteps): MotionSteps => ({
  ...ON_MOTION,
  ...steps,
  enable: Number(isOn),
  step1Level: percent2Level(level),
  step1Para1: percent2Level(para),
  step1Para2: 0,
  step2Level: percent2Level(Math.trunc(level / 2)),
  finalLevel: percent2Level(finalLevel),
  ack: ACK_TYPE_NONE,
});

/** Desk lamps that sense motion and daylight. */
export const VovirodUtil = {
  getFyrdalLux: (btAddr: AddressText) => sendBrand(btAddr, [93]),
  /** The lamp takes the light that there is now for its limit. */
  setFyrdalLux: (btAddr: AddressText) => sendBrand(btAddr, [94]),
  /** Of `vovirod_fyrdal_lux`: the limit in lux. */
  readFyrdalLux: valueReader(after(2, uint16)),

  sensorSetTimeAndLevelByFyrdal: (
    btAddr: AddressText,
    index: number,
    isOn: boolean,
    step1Time: number,
    func: number,
    level: number,
    para: number,
    finalLevel: number,
    offDuration: number,
  ) =>
    setMotionSteps(
      { controlId: btAddr, index },
      deskSteps({ isOn, step1Time, func, level, para, finalLevel, offDuration }),
    ),

  // Each of the two sensors by itself; the answer is `onSensorSettingChanged`

  sensorSettingOnOffByFyrdal: (btAddr: AddressText, unit: number, isOn: boolean, property: number) =>
    toDevice(btAddr, address => ZiRuzUdi.sensorSettingOnoffSet(address, unit, property, isOn ? 1 : 0, ACK_TYPE_NONE)),
  sensorGetOnOffByFyrdal: (btAddr: AddressText, unit: number, property: number) =>
    toDevice(btAddr, address => ZiRuzUdi.sensorSettingGet(address, unit, property)),

  /** Sets a unit to the light that is to be measured. */
  setFyrdallevel: (btAddr: AddressText, unit: number, percent: number) =>
    toDevice(btAddr, address => {
      constant.SLIDER_IS_MOVE = false;
      const level = toLevel(percent);
      const isLight = OneCmdMultiDevicesUtil.getAppearanceType(btAddr, unit) === LIGHT_TYPE;
      if (isLight && DeviceFunctionUtil.IS_ONE_CMD_MULTI_DEVICES_LIGHTS) {
        const pairs = OneCmdMultiDevicesUtil.getGroupsOnOff(btAddr, unit, percent > 0);
        ZiRuzUdi.levelSetWithGroups(address, unit, level, FADE, DELAY, ACK_TYPE_ALL, pairs);
      } else ZiRuzUdi.levelSet(address, unit, level, FADE, DELAY, ACK_TYPE_ALL);
    }),
};
