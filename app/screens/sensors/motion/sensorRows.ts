/*
 * Turns the present values of a motion sensor's screen into cards of rows, and picks the layout
 * for the kind of sensor. Rows read `values.now`; their choosers mostly hand a choice back through
 * `values.choose`, so it is kept on the screen until Save. `sensorRows` builds the value rows up
 * front and each layout takes the ones it needs. Its cases are tried in order and the first match
 * decides.
 */
import { constant } from '../../../core/constant';
import { isWholeHome } from '../../../core/home/rooms';
import { I18n } from '../../../core/I18n';
import { percentText } from '../../../core/numberTexts';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { SensorUtil } from '../../../devices/SensorUtil';
import { percentOf, type StepLight } from '../../common/sensing/sensorCodec';
import { card, type SettingCard, type SettingRow, valueRow } from '../../common/settings/settingRows';
import { roomName } from '../../common/writes/storedUnit';
import {
  delayText,
  distanceText,
  luxLimitText,
  luxText,
  offTimeText,
  plainSeconds,
  SensorValue,
} from '../choosing/sensorValues';
import { moreRow, periodRow, readingRow, sensitivityText } from '../rows';
import type { EditSensor } from './EditSensor';
import { drivesItsRoom } from './sensorSetting';

/**
 * Stands in for a room that isn't known yet. It also keeps `roomRow` right: with both room ids
 * undefined, a plain comparison would find them equal and show "configured".
 */
const NO_ROOM = -1;

function nameRow(screen: EditSensor): SettingRow {
  return {
    kind: 'name',
    label: 'name',
    placeholder: 'edit_name',
    text: screen.values.now.name ?? '',
    fault: screen.nameFault,
    type: screen.editing(name => screen.values.choose({ name })),
  };
}

/**
 * With a room-driving sensor the name is followed by whether the sensor itself reports that room.
 * If it reports 64 and the user picks 66, the row says "not_configured", since 66 is compared with
 * 64.
 */
function roomRow({ values, editing, navigation }: EditSensor) {
  const { roomId = NO_ROOM, controlIdSelf } = values.now;
  const name = roomName(roomId) ?? I18n.t('room0');
  const binding = I18n.t(roomId === controlIdSelf ? 'configured' : 'not_configured');
  const open = () =>
    navigation.navigate('RoomSelect', {
      roomId,
      apperanceType: drivesItsRoom() ? constant.LIGHT_TYPE : constant.SENSOR_TYPE,
      // The whole home is no room for a sensor, so that choice is dropped and the former room
      // stays.
      callback: chosen => isWholeHome(chosen) || values.choose({ roomId: chosen }),
    });
  return valueRow('room', drivesItsRoom() ? `${name}(${binding})` : name, editing(open));
}

/** The rows that show a value of the sensor and open its chooser. */
function valueRows({ values, editing, navigation, product: [pid, cid] }: EditSensor) {
  const { now } = values;
  // `router` tells the chooser which value it edits. No callback goes along here, unlike with the
  // other choosers.
  const time = (router: number, value?: number) =>
    editing(() => navigation.navigate('EditSensorTime', { router, time: value, pid, cid }));
  // `type` is also the key in the values: "delay" reads `now.delay` and stores `{ delay: value }`.
  // The names must therefore stay the same in both places.
  const step = (type: 'distance' | 'delay') =>
    editing(() =>
      navigation.navigate('ChooseSetting', {
        type,
        value: now[type],
        callback: value => values.choose({ [type]: value }),
      }),
    );
  // Level 0 is a real sensitivity, so an unknown one is passed as -1.
  const level = editing(() =>
    navigation.navigate('ModelSelect', {
      model: now.sensitivity ?? -1,
      cid,
      tag: 'EditSensor',
      callback: sensitivity => values.choose({ sensitivity }),
    }),
  );
  const { INTERVAL, OFF_TIME, LUX_LIMIT } = SensorValue;
  // The last three rows get no handler, as they are measurements and can't be set. Temperature and
  // humidity are rounded to one decimal: 21.46 shows as 21.5°C.
  return {
    sensitivity: readingRow('sensor_sensitivity', 'CG_LMD_ICON', now.sensitivity, sensitivityText, level),
    interval: readingRow('trigger_interval', 'CG_CFJG_ICON', now.interval, plainSeconds, time(INTERVAL, now.interval)),
    offTime: readingRow('auto_off', 'CGQ_ZDXM_ICON', now.offTime, offTimeText, time(OFF_TIME, now.offTime)),
    luxLimit: readingRow('illumination', 'CG_GZD_ICON', now.luxLimit, luxLimitText, time(LUX_LIMIT, now.luxLimit)),
    distance: readingRow('detection_distance', 'CG_LMD_ICON', now.distance, distanceText, step('distance')),
    delay: readingRow('departure_delay', 'CG_TIME_ICON', now.delay, delayText, step('delay')),
    lux: readingRow('current_illumination', 'CG_GZD_ICON', now.lux, luxText),
    temperature: readingRow('temperature_sensor', 'CG_GZD_ICON', now.temperature, value => `${value.toFixed(1)}°C`),
    humidity: readingRow('humidity_sensor', 'CG_GZD_ICON', now.humidity, value => `${value.toFixed(1)}%`),
  };
}

/** The cards above and below the targets, which only a sensor that can be given some shows. */
export function sensorRows(screen: EditSensor): { above: SettingCard[]; hasTargets: boolean; below: SettingCard[] } {
  const { product, values, sensor, navigation, isLine } = screen;
  const [pid, cid] = product;
  // What the sensor told on waking goes before the version passed to the page; an empty text
  // counts as not told.
  const version = screen.waking.version || (screen.params.version ?? '');
  const rows = valueRows(screen);
  const isClimate = is.isTemperatureHumiditySensor(...product);
  const hasRoom = drivesItsRoom() || isClimate || !constant.IS_THEME_COMMERCE;
  const head = card([nameRow(screen), hasRoom && roomRow(screen)]);
  const more = card([moreRow(navigation, { btAddr: sensor.btAddr, pid, cid, tag: 'EditSensor', isLine, version })]);
  const plain = (...cards: SettingCard[]) => ({ above: [head, ...cards], hasTargets: false, below: [more] });

  // This depends on the theme alone and not on the product, so it has to come before the product
  // checks. The action below is sent as soon as it is pressed and doesn't wait for Save.
  if (drivesItsRoom()) {
    const learn = () => SensorUtil.setSensoSelf(sensor.btAddr);
    return plain(
      card([rows.sensitivity, rows.offTime, rows.distance, rows.delay]),
      card([{ kind: 'action', label: 'identification_induction', press: learn }]),
    );
  }
  if (isClimate) return plain(card([rows.lux, rows.temperature, rows.humidity]));
  if (is.isW7RTC(...product)) return plain();

  return {
    above: [
      head,
      card([!is.isPowerSensor(...product) && rows.sensitivity, rows.interval, rows.offTime]),
      card(is.isZeltoSensor(...product) ? [rows.lux, rows.luxLimit] : []),
    ],
    hasTargets: true,
    below: [card([periodRow(values.now.period, period => values.choose({ period }))]), more],
  };
}

/** The level of a target; one that is only switched on has none. */
export function targetText(light?: StepLight) {
  // A record can hold a level though its function is only to switch, so both are checked. A level
  // of 0 or a missing light gives an empty text too.
  const hasLevel = light?.step1Level && light.func > constant.ZQ_PROFILE_FUNCTION_ID_ONOFF;
  return hasLevel ? percentText(percentOf(light.step1Level)) : '';
}
