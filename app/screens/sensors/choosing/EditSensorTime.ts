import { constant } from '../../../core/constant';
import { secondsText } from '../../../core/durationText';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import type { TextKey } from '../../../i18n/en';
import { OptionList } from '../../common/options/OptionList';
import { type Option, type OptionTable, optionsOf, timeWheels } from '../../common/options/optionTable';
import { luxText, offTimeText, SensorValue } from './sensorValues';

type Params = Routes['EditSensorTime'];

const { INTERVAL, OFF_TIME, LUX_LIMIT, STEP1_TIME, STEP2_TIME } = SensorValue;

const TITLES: Record<number, TextKey> = {
  [INTERVAL]: 'continue_time',
  [OFF_TIME]: 'off_time',
  [LUX_LIMIT]: 'photo_limit',
  [STEP1_TIME]: 'step1_time',
  [STEP2_TIME]: 'step2_time',
};

const MOST_LUX = 1200;
/** Lamps keep their times in 16 bits. */
const LONGEST_TIME = 0xffff;
const SHORTEST_STEP = 30;
/** A breath sensor needs so long to tell that nobody is there. */
const SHORTEST_BREATH = 60;

const isStep = (router: number) => router === STEP1_TIME || router === STEP2_TIME;

function presets({ router, pid, cid }: Params) {
  if (constant.THEME_UID === constant.SELF_THEME_UID) return [30, 60, 300];
  if (is.isPowerSensor(pid, cid)) return [10, 20, 30];
  if (router === LUX_LIMIT) return [0, 10, 20, 50, 100];
  if (isStep(router)) return [60, 90, 120];
  if (router === OFF_TIME && is.isZelto(pid, cid)) return [0, 60, 120, 300];
  return router === OFF_TIME && is.isZeltoSensorNew(pid, cid) ? [60, 120, 300] : [10, 20, 30];
}

function timeFault({ router, pid, cid }: Params, seconds: number) {
  if (seconds > LONGEST_TIME) return `${I18n.t('longest_time')}: ${secondsText(LONGEST_TIME)}`;
  if (isStep(router) && seconds < SHORTEST_STEP) return I18n.t('please_enter_time_tips2');
  const isTooShort = router === OFF_TIME && is.isZelto(pid, cid) && seconds > 0 && seconds < SHORTEST_BREATH;
  return isTooShort ? I18n.t('please_enter_time_tips1') : undefined;
}

/** Chooses one of a sensor's times, or its lux limit. Whoever listens takes it; nothing is sent from here. */
export class EditSensorTime extends OptionList<Params> {
  protected describe(): OptionTable {
    const { params } = this;
    const isOffTime = params.router === OFF_TIME;
    const list = { title: I18n.t(TITLES[params.router]), value: params.time };
    if (params.router === LUX_LIMIT) {
      return {
        ...list,
        picture: 'CONTROL_BRIGH_ICON_BRIGHT',
        options: optionsOf(presets(params), lux => (lux === 0 ? I18n.t('nothing') : luxText(lux))),
        custom: { kind: 'field', hint: I18n.t('please_enter_lux'), max: MOST_LUX },
      };
    }
    return {
      ...list,
      picture: 'CG_TIME_ICON',
      options: optionsOf(presets(params), offTimeText),
      custom: {
        kind: 'wheels',
        wheels: timeWheels(isOffTime ? 'hour' : 'minute'),
        text: seconds => (isOffTime && seconds === 0 ? I18n.t('never') : secondsText(seconds)),
      },
      faultOf: seconds => timeFault(params, seconds),
    };
  }

  protected answer({ value }: Option) {
    appEvents.emit('change_sensor_time', { router: this.params.router, time: value });
  }
}
