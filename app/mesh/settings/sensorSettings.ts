// Complete: a message that devices understand stays here also while nobody sends it.

import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import { ZiRuzUdi } from '../../platform/mesh';
import type { ActiveLimit, Address, AddressText, Bytes, SunTimes } from '../../platform/mesh/contract';
import { UmbrixSwitchBtnConfig } from '../buttons/UmbrixSwitchBtnConfig';
import { macAddress, toDevice, toGroup } from '../delivery';
import { int, ints } from '../sending';
import type { ControlId } from '../units/lookups';
import { VendorUmbrix } from '../vendor/VendorUmbrix';
import { sendBrand, sendVendor } from '../vendor/vendor';
import { ON_MOTION, setMotionSteps } from './motionSteps';

/**
 * Read once when the module loads: a later change of these on `constant` has no effect here,
 * unlike `TRANSITION_TIME` and `DELAY`, which `zeltoSensorOnOff` reads at each call.
 */
const { ACK_TYPE_NONE, ACK_TYPE_REMOTE, ACK_TYPE_ALL, SENSOR_PROPERTY_MOTION, SENSOR_PROPERTY_LUMINANCE } = constant;

// What a sensor drives

/** Asks for all of it, and for the sensitivity. */
export const getSensorSetting = (btAddr: AddressText, unit: number) =>
  toDevice(btAddr, address => {
    // `toDevice` has resolved the address already, so all three questions go straight to it.
    sendVendor(address, UmbrixSwitchBtnConfig.BTN_FUNC_GET, [0]);
    ZiRuzUdi.sensorSettingGet(address, unit, SENSOR_PROPERTY_MOTION);
    ZiRuzUdi.clientControlTargetGet(address, unit);
  });

export const getControlTarget = (btAddr: AddressText, unit: number) =>
  toDevice(btAddr, address => ZiRuzUdi.clientControlTargetGet(address, unit));

/** `target` is one unit for `CLIENT_CONTROL_TARGET_SINGLE`, a count and group ids for `CLIENT_CONTROL_TARGET_MULTI`. */
export const sensorControlSet = (btAddr: AddressText, unit: number, target: Bytes, kind: number) =>
  toDevice(btAddr, address => ZiRuzUdi.clientControlTargetSet(address, unit, kind, target, ACK_TYPE_REMOTE));

export function setZeltoGroup(btAddr: AddressText, groups: readonly number[]) {
  // An empty list sends nothing, so this can't be used to take a sensor out of its groups.
  if (groups.length > 0) VendorUmbrix.setZeltoGroup(btAddr, groups);
}

/** Asks a sensor which scene it recalls: `get_link_scene`. */
export const getLinkScene = (btAddr: AddressText) => sendBrand(btAddr, [constant.SENSOR_MODE_GET]);
/** Links a sensor to a scene; mode 0 ends the link. */
export const sensorLinkScene = (btAddr: AddressText, scene: number, mode: number) =>
  sendBrand(btAddr, [constant.SENSOR_MODE_SET, mode, ...BleUtil.u16(scene)]);

// What a lamp does when a sensor sees motion

type FirstStep = [
  step1Time: number,
  functionId: number,
  step1Level: number,
  step1Para1: number,
  step1Para2: number,
  offDuration: number,
];
/**
 * Kept apart from `FirstStep` so that the longer calls can append it: their two extra values come
 * last, after `offDuration`.
 */
type SecondStep = [step2Time: number, step2Level: number];

/**
 * Fills in what the short calls leave open: enabled, then 10 s at level 32750, then level 0. No
 * `ack` is set, so `setMotionSteps` asks for `ACK_TYPE_REMOTE`.
 */
const stepsOf = ([step1Time, func, step1Level, step1Para1, step1Para2, offDuration]: FirstStep) => ({
  ...ON_MOTION,
  ...{ step1Time, func, step1Level, step1Para1, step1Para2, offDuration },
});

export const getSensorTimeAndLevelSetting = (btAddr: AddressText, unit: number) =>
  toDevice(btAddr, address => ZiRuzUdi.sensorMotionStepSettingGet(address, unit));

export const getSensorGroupTimeAndLevelSetting = (group: ControlId) =>
  toGroup(group, id => ZiRuzUdi.sensorMotionStepSettingGetGroup(id));

/**
 * The values after `index` are told apart by position alone and are all numbers, so a swapped pair
 * compiles. `stepsOf` gives them their names, and `setMotionSteps` puts them into the order of the
 * message.
 */
export const sensorSetTimeAndLevel = (btAddr: AddressText, index: number, ...step: FirstStep) =>
  setMotionSteps({ controlId: btAddr, index }, stepsOf(step));

/**
 * `isGroup` is what sends this to a group; without it the id would be turned into text and taken
 * for a device address.
 */
export const sensorSetGroupTimeAndLevel = (group: ControlId, ...step: FirstStep) =>
  setMotionSteps({ controlId: group, isGroup: true }, stepsOf(step));

function bothSteps([time, func, level, para1, para2, offDuration, step2Time, step2Level]: [
  ...FirstStep,
  ...SecondStep,
]) {
  // The second step has to stand after the spread: `stepsOf` brings its own 10 s and 32750, which
  // these values replace. With 30 and 6550 a lamp stays at 6550 for 30 s before the final level 0.
  return { ...stepsOf([time, func, level, para1, para2, offDuration]), step2Time, step2Level };
}

export const zeltoSensorSetTimeAndLevel = (
  btAddr: AddressText,
  index: number,
  ...steps: [...FirstStep, ...SecondStep]
) => setMotionSteps({ controlId: btAddr, index }, bothSteps(steps));

/**
 * Like `sensorSetGroupTimeAndLevel`, but the caller chooses the dimmed step too; the final level
 * stays 0.
 */
export const zeltoSensorSetGroupTimeAndLevel = (group: ControlId, ...steps: [...FirstStep, ...SecondStep]) =>
  setMotionSteps({ controlId: group, isGroup: true }, bothSteps(steps));

// How a sensor senses; `property` is `SENSOR_PROPERTY_MOTION` or `SENSOR_PROPERTY_LUMINANCE`

export const zeltoSensitivityGet = (btAddr: AddressText, unit: number, property: number) =>
  toDevice(btAddr, address => ZiRuzUdi.sensorSettingGet(address, unit, property));

/**
 * The sensitivity may come as typed text or with a fraction; `int` cuts it to a whole number, so
 * 2.7 is sent as 2.
 */
export const sensorSetSensitivity = (btAddr: AddressText, unit: number, property: number, sensitivity: number) =>
  toDevice(btAddr, address =>
    ZiRuzUdi.sensorSettingSensitivitySet(address, unit, property, int(sensitivity), ACK_TYPE_REMOTE),
  );

/**
 * Takes the sensitivity before the property, the other way round than `sensorSetSensitivity`. Both
 * are numbers, so the compiler won't notice a mix-up.
 */
export const zeltoSensorSetSensitivity = (btAddr: AddressText, unit: number, sensitivity: number, property: number) =>
  sensorSetSensitivity(btAddr, unit, property, sensitivity);

/**
 * The caller gives the sensitivity first, the native call wants the property first. Unlike the
 * call for one unit, this asks for no acknowledgement.
 */
export const zeltoSensorSetGroupSensitivity = (group: ControlId, sensitivity: number, property: number) =>
  toGroup(group, id => ZiRuzUdi.sensorSettingSensitivitySetGroup(id, property, int(sensitivity), ACK_TYPE_NONE));

/**
 * Switches the sensing of one property, not the unit itself; the native call takes 1 or 0 instead
 * of a boolean.
 */
export const sensorOnOff = (btAddr: AddressText, unit: number, property: number, on: boolean) =>
  toDevice(btAddr, address => ZiRuzUdi.sensorSettingOnoffSet(address, unit, property, on ? 1 : 0, ACK_TYPE_NONE));

export const sensorGroupOnOff = (group: ControlId, property: number, on: boolean) =>
  toGroup(group, id => ZiRuzUdi.sensorSettingOnoffSetGroup(id, property, on ? 1 : 0, ACK_TYPE_NONE));

/**
 * Switches the unit as a whole with the ordinary on/off command, so there is no property here, and
 * the boolean is passed on as it is.
 */
export const zeltoSensorOnOff = (btAddr: AddressText, unit: number, on: boolean) =>
  toDevice(btAddr, address =>
    ZiRuzUdi.onoffSet(address, unit, on, constant.TRANSITION_TIME, constant.DELAY, ACK_TYPE_ALL),
  );

/** Asks how light it is; the answer, in lux, is `onSensorDataReceived`. */
export const getCurrentLux = (btAddr: AddressText, unit: number) =>
  toDevice(btAddr, address => ZiRuzUdi.sensorDataGet(address, unit, SENSOR_PROPERTY_LUMINANCE));

// When a sensor may switch a lamp: rules that the lamp keeps, one for each sensor and kind.
// `type` is 16 × unit + `MOTION_ACTIVE_LIMIT_TIME_…`.

type Window = [startHour: number, startMinute: number, endHour: number, endMinute: number];

/** A rule belongs to its sensor: without that there is nothing to tell the lamp. */
function ofSensor(sensor: AddressText, command: (address: Address) => void) {
  // The sensor's address is part of the rule's content, not where the message goes. It is resolved
  // first, and when it comes out empty `command` never runs, so neither lamp nor group is
  // addressed.
  const address = macAddress(sensor);
  if (address.length > 0) command(address);
}

/**
 * The common tail of both add commands, in the order in which the native calls take it. The
 * acknowledgement is already its last entry, so callers add nothing behind it. A window from 22:30
 * to 6:00 is passed as 22, 30, 6, 0.
 */
const limit = (type: number, luxLimit: number, sensor: Address, window: Window): ActiveLimit => [
  int(type),
  int(luxLimit),
  sensor,
  ...ints(window),
  ACK_TYPE_REMOTE,
];

/**
 * Two addresses are at work: `from` is the sensor that the rule is about, `address` the lamp that
 * is to keep it. `unit` goes with the lamp's address.
 */
export const sensorMotionActiveLimitAdd = (
  btAddr: AddressText,
  unit: number,
  type: number,
  luxLimit: number,
  sensor: AddressText,
  ...window: Window
) =>
  ofSensor(sensor, from =>
    toDevice(btAddr, address =>
      ZiRuzUdi.sensorMotionActiveLimitAdd(address, unit, ...limit(type, luxLimit, from, window)),
    ),
  );

/**
 * The group's id takes the place of address and unit; the rest of the rule is the same. It asks
 * for `ACK_TYPE_REMOTE` even though it goes to a group.
 */
export const sensorMotionActiveLimitGroupAdd = (
  group: ControlId,
  type: number,
  luxLimit: number,
  sensor: AddressText,
  ...window: Window
) =>
  ofSensor(sensor, from =>
    toGroup(group, id => ZiRuzUdi.sensorMotionActiveLimitAddGroup(id, ...limit(type, luxLimit, from, window))),
  );

/**
 * A rule is named by its sensor and `type`, so `type` has to be the number it was added with; the
 * hours and the lux limit aren't needed. Mind the order: here the sensor comes before `type`, in
 * the add commands after it.
 */
export const sensorMotionActiveLimitDel = (btAddr: AddressText, unit: number, sensor: AddressText, type: number) =>
  ofSensor(sensor, from =>
    toDevice(btAddr, address => ZiRuzUdi.sensorMotionActiveLimitDel(address, unit, from, type, ACK_TYPE_REMOTE)),
  );

/**
 * Takes a rule from the lamps of a group; again sensor and `type` together name it.
 */
export const sensorMotionActiveLimitGroupDel = (group: ControlId, sensor: AddressText, type: number) =>
  ofSensor(sensor, from =>
    toGroup(group, id => ZiRuzUdi.sensorMotionActiveLimitDelGroup(id, from, type, ACK_TYPE_REMOTE)),
  );

export const sensorMotionActiveLimitGet = (btAddr: AddressText, unit: number) =>
  toDevice(btAddr, address => ZiRuzUdi.sensorMotionActiveLimitGet(address, unit));

/** What day and night are for these rules. */
export const sensorMotionActiveLimitTime = (btAddr: AddressText, unit: number, ...times: SunTimes) =>
  toDevice(btAddr, address => ZiRuzUdi.dynamicDayNightSet(address, unit, ...ints(times), ACK_TYPE_REMOTE));

/**
 * The six times are minutes of the day in the order of `sunTimesOfYear`: sunrise and sunset of 1
 * January, then of 21 June, then of 21 December.
 */
export const sensorMotionActiveLimitGroupTime = (group: ControlId, ...times: SunTimes) =>
  toGroup(group, id => ZiRuzUdi.dynamicDayNightSetGroup(id, ...times, ACK_TYPE_REMOTE));

// The indicator of a presence sensor

export const getIndicatorLed = (btAddr: AddressText) => sendBrand(btAddr, [constant.INDICATOR_LED_GET]);
/**
 * The state travels as one byte, 1 or 0, behind the command's number.
 */
export const setIndicatorLed = (btAddr: AddressText, on: boolean) =>
  sendBrand(btAddr, [constant.INDICATOR_LED_SET, on ? 1 : 0]);
