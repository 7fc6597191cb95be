/*
 * Reads the present settings of one device into the screen's values. readOut first fills in the
 * version, then hear subscribes to the answers and ask sends the questions that suit the product.
 * Answers come back as events, not as results of the calls, so the two halves are tied only by the
 * event names and each answer sets its value on its own. Changes told later by the device arrive
 * along the same way.
 */
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import type { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { BLADES, CurtainUtil } from '../../../devices/CurtainUtil';
import { confirm, deviceWrite } from '../../../devices/confirmed';
import { LightUtil } from '../../../devices/lamps/LightUtil';
import { type Rgb, SwitchUtil } from '../../../devices/SwitchUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { findUnit } from '../../../mesh/units/lookups';
import { DONE, VALUE } from '../../../mesh/vendor/replyStatus';
import { meshEvents } from '../../../platform/mesh';
import type { Bytes } from '../../../platform/mesh/contract';
import type { DeviceValues } from '../../common/reading/DeviceValues';
import { followUnits } from '../../common/reading/followUnits';
import { hearDevice } from '../../common/reading/hearDevice';
import { versionOf } from '../../common/waking/Waking';
import { toKilohertz } from '../driver/FrequencySelect';
import { PowerActionUtil } from '../power/PowerActionUtil';

/**
 * What the rows are drawn from. A value is missing until it has been read or chosen, so readers
 * must expect undefined and not take it for off or 0.
 */
export type MoreValues = {
  /** Percent. */
  battery: number;
  version: string;
  // Panels
  isVibrating: boolean;
  isBacklightSensing: boolean;
  backlight: Rgb;
  isOrange: boolean;
  /** Of a curtain's blades after a power cut, in degrees. */
  angle: number;
  /** In kHz. */
  frequency: number;
  // Sensors
  isSensingDisabled: boolean;
  isIndicatorOn: boolean;
  /**
   * Comes from the list of devices through followUnits, not from an answer to a question.
   */
  isSensorOn: boolean;
  // A light that follows the sun
  isChasing: boolean;
  /** 0 while no chase runs. */
  chaseSpeed: number;
};

/**
 * Takes pid before cid, the order of product, so that product can be spread into it.
 */
export const isZeltoSensor = (pid: number, cid: number) => is.isZelto(pid, cid) || is.isZeltoSensorNew(pid, cid);

/**
 * Names just the parts of the screen used here. The screen's class imports readOut, and this shape
 * saves importing the class in return.
 */
type MoreScreen = Pick<Screen<Routes['SwitchAndSensorMoreSetting']>, 'params' | 'listen' | 'untilEnd'> & {
  values: DeviceValues<MoreValues>;
  product: readonly [pid: number, cid: number];
};

/**
 * The first byte names the topic and the second the status; other topics under the same event are
 * dropped. A readable chase mode updates the values silently. Everything else, including each
 * reply about the location, ends in a toast: success for DONE, otherwise the error text followed
 * by the status.
 */
function hearChase({ values }: MoreScreen, data: Bytes) {
  const [topic, status] = data;
  if (topic !== LightUtil.LOCATION_RET && topic !== LightUtil.DEMO_RET) return;
  const mode = topic === LightUtil.DEMO_RET && LightUtil.readChaseMode(data);
  if (mode) values.read({ isChasing: mode.isOn, chaseSpeed: mode.isOn ? mode.speed : 0 });
  else toastShort(status === DONE ? I18n.t('toast28') : `${I18n.t('switch_button_setting_error2')}${status}`);
}

function hear(screen: MoreScreen) {
  const { values } = screen;
  const { btAddr } = screen.params;
  // This event and the next one tell of any device, hence the comparison of addresses in both.
  screen.listen(meshEvents, 'onLowPowerDeviceFound', found => {
    if (found.btAddr === btAddr) values.read({ version: versionOf(found) });
  });
  screen.listen(appEvents, 'firmware_installed', image => {
    if (image.btAddr === btAddr) values.read({ version: image.newVersion });
  });
  hearDevice(screen, btAddr, meshEvents, {
    onBatteryStatus: ({ batteryPercent }) => values.read({ battery: batteryPercent }),
    onPowerupStateChanged: ({ data }) => values.read({ angle: CurtainUtil.readCurtainAngle(data) }),
    onSensorSettingChanged({ sensorProperty, onoff }) {
      // Other sensor properties come through the same event and must not touch this flag. The
      // sense is reversed: onoff 0 makes isSensingDisabled true.
      if (sensorProperty === constant.SENSOR_PROPERTY_MOTION) values.read({ isSensingDisabled: !onoff });
    },
  });
  hearDevice(screen, btAddr, appEvents, {
    // Only a reply with the status VALUE carries the state; with any other status the row keeps
    // what it had.
    get_indicator_led: ({ status, onOff }) => status === VALUE && values.read({ isIndicatorOn: onOff === 1 }),
    motion_duration: ({ duration }) => values.read({ isBacklightSensing: duration !== 0 }),
    switch_vibrate: ({ level }) => values.read({ isVibrating: level !== 0 }),
    sw_led_color: ({ data }) => values.read({ isOrange: SwitchUtil.readSwitchColor(data) }),
    light_chase_setting: ({ data }) => hearChase(screen, data),
    get_light_freq({ data }) {
      // An answer that can't be read gives undefined and leaves the earlier frequency in place.
      const hertz = LightUtil.readLightFreq(data);
      if (hertz !== undefined) values.read({ frequency: toKilohertz(hertz) });
    },
    switch_bg_rgb: ({ data }) => values.read({ backlight: SwitchUtil.readSwitchBgRGB(data) }),
  });
}

function ask(screen: MoreScreen) {
  const { params, product, values } = screen;
  const { btAddr, isLine, isMotionOnOff, isSensorOnOff } = params;
  if (isZeltoSensor(...product) && isLine) MeshUtil.getIndicatorLed(btAddr);
  if (is.isSulmaCurtain(...product)) PowerActionUtil.getPowerSetting(btAddr, BLADES);
  if (is.isSwitchBgColor(...product)) SwitchUtil.getSwitchColor(btAddr);
  // Until it is known, no single part of it can be changed
  if (is.isSwitchBgRGB(...product)) {
    // Unlike the other questions, this one goes through confirm, which is told the answer to
    // expect and is bound to the life of the screen.
    const question = deviceWrite(btAddr, () => SwitchUtil.getSwitchBgRGB(btAddr), 'switch_bg_rgb');
    confirm(question, { life: screen });
  }
  if (is.getPwmFreqs(...product).length > 0) LightUtil.getLightFreq(btAddr);
  if (is.isSwitchWithVibrateMotion(...product)) SwitchUtil.getSwitchVibrateMotion(btAddr);
  if (is.isLocation(...product)) LightUtil.getChaseMode(btAddr);
  SwitchUtil.getBattery(btAddr);

  // What the route already tells saves a question: isMotionOnOff false becomes isSensingDisabled
  // true. Otherwise a sensor is asked, and onSensorSettingChanged takes the answer.
  if (isMotionOnOff !== undefined && isSensorOnOff !== false) values.read({ isSensingDisabled: !isMotionOnOff });
  else if (is.isSensor(...product)) {
    MeshUtil.zeltoSensitivityGet(btAddr, constant.UNIT0, constant.SENSOR_PROPERTY_MOTION);
  }
}

/** Asks the device for what its kind has, and fills the screen from the answers. Nothing is written. */
export function readOut(screen: MoreScreen) {
  const { values, params, product } = screen;
  // A mains device may have been updated since the screen below was opened.
  values.read({ version: findUnit(params.btAddr, constant.UNIT0)?.version ?? params.version });
  // Listening comes before asking, so that no answer can arrive unheard.
  hear(screen);
  ask(screen);
  // For these sensors the on/off state follows the list of devices. If several rows carry the
  // address the last one counts; with none the state is undefined.
  if (!isZeltoSensor(...product)) return;
  followUnits(screen, 'devices', rows =>
    values.read({ isSensorOn: rows.findLast(({ controlId }) => controlId === params.btAddr)?.onOff }),
  );
}
