/*
 * Asks a motion sensor for its settings and passes the answers to the values and targets of its
 * screen. The way of asking depends on the kind: a battery sensor is asked through `waking`, a
 * climate sensor is polled, and others are asked only when online. The targets that the sensor
 * names go to `targets`, which asks the lamps itself. Where the sensor drives its room instead,
 * the room and its off time are read here.
 */
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import type { Screen } from '../../../core/screen/Screen';
import { SensorUtil } from '../../../devices/SensorUtil';
import { roomDrivenBy } from '../../../devices/sensorLink';
import { UmbrixSwitchBtnConfig } from '../../../mesh/buttons/UmbrixSwitchBtnConfig';
import { DeviceFunctionUtil } from '../../../mesh/DeviceFunctionUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import { hearDevice } from '../../common/reading/hearDevice';
import { readControlTarget, word } from '../../common/sensing/sensorCodec';
import { featuresOf, versionOf, type Waking } from '../../common/waking/Waking';
import { hearSensing } from '../answers';
import { entryOf } from '../sensorRecord';
import type { MotionSensor } from './SensorTargets';
import { drivesItsRoom } from './sensorSetting';

const { SENSOR_PROPERTY_LUMINANCE, UNIT0 } = constant;

const CLIMATE_RETRY_MS = 3000;
const CLIMATE_PAUSE_MS = 1000;

type SensorScreen = MotionSensor &
  Pick<Screen<Routes['EditSensor']>, 'params' | 'navigation' | 'listen' | 'after'> & { waking: Waking };

/** Asks a sensor for all that its screen shows, in the way of its kind, and takes the answers. */
export function readOut(screen: SensorScreen) {
  const { btAddr, unitIndex } = screen.sensor;
  hearSettings(screen);
  // An empty list is read too, so that the targets count as known and can be chosen.
  if (isDemo()) screen.targets.readStored(entryOf(screen.sensor)?.controlIds ?? []);
  if (is.isZeltoSensor(...screen.product)) MeshUtil.getCurrentLux(btAddr, UNIT0);

  if (is.isPowerSensor(...screen.product)) wake(screen);
  else if (is.isTemperatureHumiditySensor(...screen.product)) pollClimate(screen);
  else if (screen.params.isLine === 1) {
    MeshUtil.getSensorSetting(btAddr, unitIndex);
    if (drivesItsRoom()) SensorUtil.getSensorLumSelf(btAddr, unitIndex);
  }
  if (drivesItsRoom()) readRoom(screen);
}

function hearSettings(screen: SensorScreen) {
  const { sensor, values, targets, waking } = screen;
  hearSensing(screen, sensor.btAddr, told => values.read(told));
  hearDevice(screen, sensor.btAddr, appEvents, {
    get_sensor_setting: reply => {
      targets.hasLink = SensorUtil.initSensorSetting(reply).controlData.length > 0;
    },
  });
  hearDevice(screen, sensor.btAddr, meshEvents, {
    onClientControlTargetStatus(answer) {
      waking.answered();
      // `readOut` doesn't ask a battery sensor for this, as it may be asleep; its answer here
      // shows that it is listening.
      if (drivesItsRoom() && is.isPowerSensor(...screen.product)) SensorUtil.getSensorLumSelf(sensor.btAddr, UNIT0);
      const driven = readControlTarget(answer);
      // A Save asks again, when not all of its new targets may have been set up
      const isSaving = targets.asRead && targets.asChosen;
      // `hasNew` and `lamps` compare the choice with `asRead`, so a late answer must not replace
      // that list while a choice stands.
      if (driven && !drivesItsRoom() && !isSaving) targets.read(driven);
    },
    onSensorSettingChanged({ sensorProperty, sensitivity }) {
      if (sensorProperty !== SENSOR_PROPERTY_LUMINANCE) return;
      // Two values share one number, the distance in the high byte and the delay in the low one:
      // 0x031E gives distance 3 and delay 30.
      values.read({ distance: sensitivity >> 8, delay: sensitivity & 0xff });
    },
  });
}

/** Only when it wakes is it known whether a battery sensor is of the newer kind, which has a screen of its own. */
function wake(screen: SensorScreen) {
  const { sensor, waking, navigation, params } = screen;
  waking.start(sensor.btAddr, 'sensor', {
    ask: () => MeshUtil.getSensorSetting(sensor.btAddr, UNIT0),
    onFound(report) {
      if (!featuresOf(report).includes(DeviceFunctionUtil.ONE_CMD_MULTI_DEVICES)) return;
      waking.handOver();
      const version = versionOf(report);
      // It has just answered, hence `isLine: 1`. The callback is empty because `EditSensor` calls
      // the real one when it unmounts.
      navigation.replace('EditSensorNew', { ...sensor, name: params.name, isLine: 1, version, callback() {} });
    },
  });
}

function pollClimate(screen: SensorScreen) {
  const { btAddr } = screen.sensor;
  let cancel = () => {};
  // Replaces the pending timer, so that no two run side by side. Without an answer the questions
  // go out 3 s apart; one asked at 0 s and answered at 0.4 s is followed by the next at 1.4 s.
  const askAfter = (ms: number) => {
    cancel();
    cancel = screen.after(ms, ask);
  };
  function ask() {
    SensorUtil.getSensorTempHumidity(btAddr);
    askAfter(CLIMATE_RETRY_MS);
  }
  hearDevice(screen, btAddr, appEvents, {
    sensor_temp_humidity_setting({ data }) {
      askAfter(CLIMATE_PAUSE_MS);
      screen.values.read(SensorUtil.readTempHumidity(data));
    },
  });
  ask();
}

/** The off time is that of the lamps in the room that the sensor drives; until one has told it, the sensor's own. */
function readRoom(screen: SensorScreen) {
  const { sensor, values } = screen;
  // A function, because the room becomes known only after the listener below is set up; until
  // then, or when it is 0, the id is -1.
  const room = () => ({ controlId: values.asRead.controlIdSelf || -1, isGroup: true });
  // Makes the order of answers irrelevant: if the sensor tells 30 and a lamp 60, the off time ends
  // as 60 whichever comes first.
  let hasLampAnswered = false;
  hearDevice(screen, sensor.btAddr, appEvents, {
    get_orvine_sensor({ opcode, data }) {
      // A single byte is the status of a write.
      if (word(opcode) !== UmbrixSwitchBtnConfig.BTN_FUNC_RET || data.length === 1) return;
      const controlIdSelf = roomDrivenBy(data);
      values.read({ controlIdSelf: controlIdSelf ?? 0 });
      if (controlIdSelf !== undefined) MeshUtil.getSensorGroupTimeAndLevelSetting(controlIdSelf);
    },
  });
  hearDevice(screen, sensor.btAddr, meshEvents, {
    onSensorMotionStepSettingChanged: ({ step1Time }) => hasLampAnswered || values.read({ offTime: step1Time }),
  });
  hearDevice(screen, room, meshEvents, {
    onSensorMotionStepSettingChanged({ step1Time }, btAddr) {
      // The first lamp decides. The sensor's own answer must not count as a lamp's, or it would
      // shut out the real ones.
      if (hasLampAnswered || btAddr === sensor.btAddr) return;
      hasLampAnswered = true;
      values.read({ offTime: step1Time });
    },
  });
  MeshUtil.getSensorTimeAndLevelSetting(sensor.btAddr, sensor.unitIndex);
  SensorUtil.getSensorSettingNew(sensor.btAddr);
}
