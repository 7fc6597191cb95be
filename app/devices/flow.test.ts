/*
 * Sends settings to the devices of a simulated home and reads them back, through the same
 * utilities in both directions. Messages go out through the utilities, the replies come in as mesh
 * events, `MeshUtil` turns vendor data into app events, and `answer` catches those. The home is
 * started and joined once for all tests, so what one test writes to a device is still there for
 * the next. The listeners are added before the start, so that the device list of the join isn't
 * missed.
 */
import { constant } from '../core/constant';
import { type AppEvents, appEvents } from '../core/events';
import type { ButtonTarget } from '../core/home/deviceTypes';
import { MeshUtil } from '../mesh/MeshUtil';
import { meshEvents } from '../platform/mesh';
import { mesh } from '../platform/mesh/simulated/testing';
import { GateWayUtil } from './GateWayUtil';
import { LightUtil } from './lamps/LightUtil';
import { PinUtil } from './lamps/PinUtil';
import { SensorUtil } from './SensorUtil';
import { SwitchUtil } from './SwitchUtil';
import { SensorModeConstant } from './sensorLink';

meshEvents.addListener('allDevices', devices => {
  constant.ALL_DEVICES = devices;
  MeshUtil.initALLDevicesData(devices);
});
// `answer` listens to app events alone, so without this link the vendor replies would never get to
// it.
meshEvents.addListener('onVendorDataReceived', MeshUtil.onVendorDataReceived);

beforeAll(async () => {
  mesh.start();
  await mesh.joinHome();
});

/** What a device answers, as the screens hear it. */
async function answer<Name extends keyof AppEvents>(name: Name, ask: () => void): Promise<AppEvents[Name] | undefined> {
  let heard: AppEvents[Name] | undefined;
  // Listening starts before the question is sent, so that an early reply isn't lost. If several
  // come, the last one counts; if none comes, the result is undefined.
  const subscription = appEvents.addListener(name, payload => {
    heard = payload;
  });
  ask();
  await mesh.answers();
  subscription.remove();
  return heard;
}

/**
 * A function, so that the address is looked up while a test runs, after the home has been joined.
 */
const lamp = (): ButtonTarget => ({
  controlId: mesh.addressOf('Spotlights'),
  index: 0,
  isGroup: false,
  apperanceType: constant.LIGHT_TYPE,
});

test('a panel keeps what its button was told', async () => {
  const panel = mesh.addressOf('Living room panel');
  const write = () => MeshUtil.buttonSetting(panel, [lamp()], 2, constant.BTN_FUNC_LEVEL_TOGGLE, 32750, true, false);
  expect(await answer('button_setting_status', write)).toMatchObject({ status: 0 });
  // Place 2 in `config` belongs to button 2. A missing reply gives undefined here, which isn't 0,
  // so silence fails the test too.
  expect((await answer('get_button_config', () => MeshUtil.getButtonSetting(panel)))?.config[2]).toBe(0);
  const reply = await answer('get_button_setting', () => MeshUtil.getSwitchButtonSetting(panel, 2));
  // Further fields may be present, but the lengths of the arrays must agree: one setting with one
  // target. The level was written as 32750 and is read as 50.
  expect(reply?.buttonSetting).toMatchObject([
    { btn: 2, func: constant.BTN_FUNC_LEVEL_TOGGLE, per: 50, controlData: [{ controlId: lamp().controlId, index: 0 }] },
  ]);
});

test('an older panel too', async () => {
  const panel = mesh.addressOf('Old panel');
  const write = () => MeshUtil.buttonSetting(panel, [lamp()], 1, constant.BTN_FUNC_ON, 3, false, false);
  // No separate question is needed here: the write itself brings the settings of all four buttons.
  // They are counted from 0, so button 1 is the second entry.
  const reply = await answer('get_button_settings', write);
  expect(reply?.buttonSettings).toHaveLength(4);
  expect(reply?.buttonSettings[1]).toMatchObject({ btn: 1, func: 7, controlData: [{ controlId: lamp().controlId }] });
});

test('a sensor keeps what it drives', async () => {
  const sensor = mesh.addressOf('Motion sensor');
  const target = { ...lamp(), isLevel: true, onOff: true, level: 50 };
  SensorUtil.sensorLinkDeviceNew(sensor, [target], SensorModeConstant.SENSOR_MODE_EXIT, 30);
  // The link is written outside `answer`, so the exchange has to be over before the sensor is
  // asked what it holds.
  await mesh.answers();
  const reply = await answer('get_sensor_setting', () => SensorUtil.getSensorSettingNew(sensor));
  expect(reply && SensorUtil.initSensorSetting(reply)).toMatchObject({
    mode: SensorModeConstant.SENSOR_MODE_EXIT,
    controlData: [{ controlId: target.controlId, level: 50, step1Time: 30 }],
  });
});

test('settings of every kind are kept and read back', async () => {
  const panel = mesh.addressOf('Living room panel');
  // Writes go out without a wait between them. The question that follows relies on the device
  // having dealt with them first.
  SwitchUtil.setLockTime(panel, 22, 0, 6, 30);
  SwitchUtil.setSwitchColor(panel, true);
  const lock = await answer('switch_lock_time', () => SwitchUtil.getLockTime(panel));
  expect(lock && SwitchUtil.readLockTime(lock.data)).toEqual([22, 0, 6, 30]);
  const keys = await answer('sw_led_color', () => SwitchUtil.getSwitchColor(panel));
  expect(keys && SwitchUtil.readSwitchColor(keys.data)).toBe(true);

  const driver = mesh.addressOf('Spotlights');
  LightUtil.setLightFreq(driver, 2000);
  LightUtil.setLightPower(driver, [18]);
  const frequency = await answer('get_light_freq', () => LightUtil.getLightFreq(driver));
  expect(frequency && LightUtil.readLightFreq(frequency.data)).toBe(2000);
  const power = await answer('light_power_setting', () => LightUtil.getLightPower(driver));
  expect(power && LightUtil.readLightPower(power.data, 0)).toBe(18);
  const pins = await answer('light_pin_status', () => PinUtil.getPin(driver));
  // Either number of pins will do. Without a reply the length is undefined, which isn't in the
  // list.
  expect([4, 10]).toContain(pins && PinUtil.readPin(pins.data)?.length);

  const radar = mesh.addressOf('Radar sensor');
  const before = await answer('septum_sensor_setting', () => SensorUtil.getSeptumSensor(radar));
  const settings = before && SensorUtil.readSeptumSensor(before.data);
  expect(settings).toBeDefined();
  // The whole record is written, so the present settings are read first and only the range is
  // changed. The comparison below then also shows that the other fields came through unchanged.
  if (settings) SensorUtil.setSeptumSensor(radar, { ...settings, detectionRange: 410 });
  const after = await answer('septum_sensor_setting', () => SensorUtil.getSeptumSensor(radar));
  expect(after && SensorUtil.readSeptumSensor(after.data)).toEqual({ ...settings, detectionRange: 410 });

  const climate = await answer('sensor_temp_humidity_setting', () =>
    SensorUtil.getSensorTempHumidity(mesh.addressOf('Climate sensor')),
  );
  // If nothing can be read, both values become 0. Both ranges leave out 0, so a silent sensor
  // fails the check instead of passing it.
  const { humidity, temperature } = SensorUtil.readTempHumidity(climate?.data ?? []) ?? { humidity: 0, temperature: 0 };
  expect([humidity > 0 && humidity <= 100, temperature > 0 && temperature < 40]).toEqual([true, true]);

  const gateway = mesh.addressOf('Wi Fi gateway');
  GateWayUtil.setWifiServer(gateway, 'broker.local', '1883', 2);
  const server = await answer('gate_way_setting', () => GateWayUtil.getWifiServer(gateway));
  expect(server && GateWayUtil.readWifiServer(server.data)).toEqual({ host: 'broker.local', port: '1883', type: 2 });
});
