/*
 * Builds the rows for one device out of its product ids, its route parameters and the values read
 * so far. moreRows calls one builder per group of rows; a builder puts false where a row doesn't
 * apply and passes the list to card. Presses lead to another screen or a dialog, or send something
 * to the device. Screens that edit a value hand the result back through a callback into
 * values.choose, so the row shows it without a new reading.
 */
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { I18n } from '../../../core/I18n';
import { countText, percentText } from '../../../core/numberTexts';
import { getApperance } from '../../../core/products/catalogue';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { CurtainUtil } from '../../../devices/CurtainUtil';
import { heldWrite, type Write } from '../../../devices/confirmed';
import { SensorUtil } from '../../../devices/SensorUtil';
import { SwitchUtil } from '../../../devices/SwitchUtil';
import type { TextKey } from '../../../i18n/en';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { isReachable } from '../../common/guards';
import { textOf } from '../../common/reading/DeviceValues';
import { sensorExchange } from '../../common/sensing/lampSensorWrites';
import { brandWrite } from '../../common/settings/brandWrites';
import { card, linkRow, type SettingCard, switchRow, valueRow } from '../../common/settings/settingRows';
import { angleText } from '../curtains/AngleSetting';
import { frequencyText } from '../driver/FrequencySelect';
import { isZeltoSensor, type MoreValues } from './readout';
import type { SwitchAndSensorMoreSetting as More } from './SwitchAndSensorMoreSetting';

const { UNIT0, SENSOR_PROPERTY_MOTION } = constant;

/**
 * Both the number of places on the speed wheel and the top of the speed text, so the speeds
 * offered run from 1 to 5.
 */
export const FASTEST_CHASE = 5;

/** A device that hasn't told its version can't be reached. */
const isSilent = ({ values }: More) => !values.now.version || isDemo();

/**
 * The address and the two product ids, which is what the screens opened from here take to find the
 * device; the other route parameters stay behind.
 */
const deviceOf = ({ params: { btAddr, pid, cid } }: More) => ({ btAddr, pid, cid });

/**
 * The names in MoreValues whose value is a boolean: isVibrating passes, while battery and version
 * turn into never and drop out. This lets toggles accept a flag only where on and off make sense.
 */
type Flag = { [Name in keyof MoreValues]: MoreValues[Name] extends boolean ? Name : never }[keyof MoreValues];

/** A switch that is sent, and shown, at once. */
const toggles =
  ({ values, params, changes }: More) =>
  (label: TextKey, flag: Flag, writeOf: (btAddr: string, on: boolean) => Write, isDisabled?: boolean) =>
    switchRow(label, values.now[flag], on => changes.make({ [flag]: on }, writeOf(params.btAddr, on)), isDisabled);

/**
 * Vibration and backlight sensing are asked with the same question, getSwitchVibrateMotion, and
 * differ in the name of the answer. Here it is switch_vibrate, in which any level but 0 means on,
 * the same reading that readout.ts uses.
 */
const vibrationWrite = (btAddr: string, on: boolean) =>
  heldWrite(btAddr, on, {
    tell: () => SwitchUtil.setSwitchVibrate(btAddr, on),
    ask: () => SwitchUtil.getSwitchVibrateMotion(btAddr),
    answer: 'switch_vibrate',
    read: ({ level }) => level !== 0,
  });

/**
 * Takes the motion_duration answer to the shared question: a duration of 0 means off, any other
 * means on. Waiting for switch_vibrate here would judge this switch by the vibration level.
 */
const backlightSensingWrite = (btAddr: string, on: boolean) =>
  heldWrite(btAddr, on, {
    tell: () => SwitchUtil.setSwitchMotion(btAddr, on),
    ask: () => SwitchUtil.getSwitchVibrateMotion(btAddr),
    answer: 'motion_duration',
    read: ({ duration }) => duration !== 0,
  });

/**
 * The row says "disabled" while the sensor's property says "on", so the value is turned round for
 * the answer: switching the row on expects onoff 0. The command itself takes isDisabled as it is.
 */
const blindnessWrite = (btAddr: string, isDisabled: boolean) =>
  sensorExchange({ btAddr, unitIndex: UNIT0 }, SENSOR_PROPERTY_MOTION, { onoff: Number(!isDisabled) }, () =>
    SensorUtil.sensorMotionSettingOnOff(btAddr, UNIT0, isDisabled),
  );

const indicatorWrite = (btAddr: string, on: boolean) =>
  brandWrite(btAddr, 42, () => MeshUtil.setIndicatorLed(btAddr, on));

/** A command as to a lamp: the list of devices tells what became of it. */
const sensorSwitch = (btAddr: string, on: boolean) => ({
  send: () => MeshUtil.zeltoSensorOnOff(btAddr, constant.UNIT0, on),
});

const keyColourText = (isOrange: boolean) => I18n.t(isOrange ? 'orange' : 'white');

/**
 * Any device whose apperanceType isn't SWITCH_TYPE gets an empty card before a single product
 * check is made.
 */
function panelCard(screen: More) {
  const { params, product, values, navigation } = screen;
  if (params.apperanceType !== constant.SWITCH_TYPE) return card([]);
  const { btAddr } = params;
  const { backlight, isOrange } = values.now;
  const toggle = toggles(screen);
  // isReachable is asked at the press, not when the row is drawn; if it gives false, no screen
  // opens.
  const openLock = () => isReachable(params) && navigation.navigate('LockSetting', deviceOf(screen));
  // The colour screen starts from the present colour, so without one the press does nothing. The
  // row is disabled by the same test and has no swatch until then; a backlight of 255, 0, 10 gives
  // the swatch rgb(255,0,10).
  const chooseBacklight = () =>
    backlight &&
    navigation.navigate('DazzlingLight', {
      btAddr,
      colour: backlight,
      callback: colour => values.choose({ backlight: colour }),
    });
  const keyColour = textOf(isOrange, keyColourText);
  const chooseKeyColour = () =>
    navigation.navigate('SwitchBgColor', {
      btAddr,
      isOrange,
      callback: chosen => values.choose({ isOrange: chosen }),
    });
  const openColours = () => navigation.navigate('LCSwitchColor', { btAddr });
  // One check serves both rows, as a single question to the panel brings both values.
  const vibrates = is.isSwitchWithVibrateMotion(...product);
  return card([
    !is.isPowerSwitch(...product) && linkRow('lock_switch_setting', openLock),
    vibrates && toggle('panel_vibration', 'isVibrating', vibrationWrite),
    vibrates && toggle('backlight_sensing', 'isBacklightSensing', backlightSensingWrite),
    is.isSwitchBgRGB(...product) && {
      kind: 'value',
      label: 'dazzling_light',
      swatch: backlight && `rgb(${backlight.join()})`,
      isDisabled: !backlight,
      press: chooseBacklight,
    },
    is.isSwitchBgColor(...product) && valueRow('backlight_color', keyColour, chooseKeyColour, isSilent(screen)),
    is.isLCSwitch(...product) && linkRow('indicator_led_on_off', openColours, isSilent(screen)),
  ]);
}

export const directionText = (isReversed: boolean) => I18n.t(isReversed ? 'reverse' : 'default');

/**
 * Direction, blade angle and stroke are decided apart from each other, so a curtain may show
 * several of these rows or none.
 */
function curtainCard(screen: More) {
  const { params, product, values, state, navigation } = screen;
  const { btAddr, pid, cid } = params;
  const { angle } = values.now;
  // With IS_THEME_IMAGE_LOCAL the catalogue's appearance decides, otherwise the product check.
  // Mind the order: getApperance takes cid first, whereas the checks on product take pid first.
  const hasDirection = constant.IS_THEME_IMAGE_LOCAL
    ? getApperance(cid, pid) === constant.APPEARANCE_MOTORIZED_CURTAINS
    : is.isCurtain1(...product);
  // The angle may still be undefined here if the curtain hasn't answered; it is passed on as it
  // is.
  const chooseAngle = () =>
    navigation.navigate('AngleSetting', { btAddr, angle, callback: degrees => values.choose({ angle: degrees }) });
  const openStroke = () => navigation.navigate('StrokeSetting', deviceOf(screen));
  return card([
    hasDirection && valueRow('direction', directionText(state.isReversed), () => screen.open('direction'), isDemo()),
    is.isSulmaCurtain(...product) && valueRow('default_angle', textOf(angle, angleText), chooseAngle),
    is.isCurtainRollerShutter(...product) && linkRow('stroke_setting', openStroke, isDemo()),
  ]);
}

function sensorCard(screen: More) {
  const { params, product, values } = screen;
  const toggle = toggles(screen);
  // A parameter of false hides the row only until a value is known. In that case ask puts the
  // question to the sensor, and its answer sets isSensingDisabled, which brings the row up. An
  // undefined parameter counts as having the setting.
  const hasSensing = params.isSensorOnOff !== false || values.now.isSensingDisabled !== undefined;
  return card([
    is.isSensor(...product) && hasSensing && toggle('disable_sensing', 'isSensingDisabled', blindnessWrite),
    isZeltoSensor(...product) && toggle('indicator_led_on_off', 'isIndicatorOn', indicatorWrite),
    isZeltoSensor(...product) && toggle('zelto_sensor_on_off', 'isSensorOn', sensorSwitch, isDemo()),
  ]);
}

/**
 * The frequency row depends on the product having PWM frequencies to choose from, the sun rows on
 * the product and IS_THEME_IMAGE_LOCAL together.
 */
function lampCard(screen: More) {
  const { product, values, navigation } = screen;
  const { frequency, isChasing, chaseSpeed } = values.now;
  const followsSun = is.isLocation(...product) && constant.IS_THEME_IMAGE_LOCAL;
  const chooseFrequency = () =>
    navigation.navigate('FrequencySelect', {
      ...deviceOf(screen),
      frequency,
      callback: kilohertz => values.choose({ frequency: kilohertz }),
    });
  // Speed 0 has a text of its own. It shows after switchChase has turned the switch on without
  // sending anything, and stays until a speed is chosen. Without a known or chosen chase the speed
  // row is absent altogether.
  const speedText = chaseSpeed ? countText(chaseSpeed, FASTEST_CHASE) : I18n.t('toast9');
  return card([
    is.getPwmFreqs(...product).length > 0 && valueRow('frequency', textOf(frequency, frequencyText), chooseFrequency),
    followsSun && { kind: 'action', label: 'location_configuration', isDisabled: isDemo(), press: screen.sendLocation },
    followsSun && switchRow('chase_mode', isChasing, screen.switchChase, isDemo()),
    followsSun && !!isChasing && valueRow('chase_speed', speedText, () => screen.open('chaseSpeed')),
  ]);
}

/**
 * While the device is silent the version row gets no press handler, so the firmware screen can't
 * be opened without a version to hand it. The address and the product ids come from the route and
 * need no answer.
 */
function factCard(screen: More) {
  const { params, product, values, navigation } = screen;
  const { btAddr, pid, cid } = params;
  const { version = '' } = values.now;
  const openStatus = () => navigation.navigate('DeviceOperationalStatus', deviceOf(screen));
  const openFirmware = () => navigation.navigate('Firmware', { ...deviceOf(screen), version });
  return card([
    is.isPower(...product) && linkRow('operational_status', openStatus, isSilent(screen)),
    valueRow('current_version', version, isSilent(screen) ? undefined : openFirmware),
    valueRow('firmware_information', `${cid} ${pid}`),
    valueRow('address', btAddr),
  ]);
}

/**
 * Clearing the stroke is sent at the press, while deleting goes through askToDelete, which opens a
 * dialog first. Both are disabled in demo mode.
 */
function warningCard({ params, product, canBeDeleted, askToDelete }: More) {
  const learnsStroke =
    (is.isCurtain1(...product) || is.isSulmaCurtain(...product)) && !is.isCurtainNoWithClearStroke(...product);
  // The const assertion keeps kind as the literal 'action'; widened to string, the spread rows
  // would no longer fit the row types.
  const warning = { kind: 'action', warns: true, isDisabled: isDemo() } as const;
  return card([
    learnsStroke && { ...warning, label: 'clear_stroke', press: () => CurtainUtil.clearCurtainStroke(params.btAddr) },
    canBeDeleted && { ...warning, label: 'delete', press: askToDelete },
  ]);
}

/** The rows of the screen as they are now. */
export function moreRows(screen: More): SettingCard[] {
  // Compared with undefined rather than tested for truth, so an empty battery still shows as 0
  // while one that never reported has no row. The order of the list below is the order of the
  // cards.
  const { battery } = screen.values.now;
  return [
    card([battery !== undefined && valueRow('current_battery_level', percentText(battery))]),
    panelCard(screen),
    curtainCard(screen),
    sensorCard(screen),
    lampCard(screen),
    factCard(screen),
    warningCard(screen),
  ];
}
