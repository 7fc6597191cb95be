/*
 * Builds the cards that only lamps and their drivers have: dimming, driver hardware and power.
 * Each reads `values.now`, so a choice shows before it is saved, and the screens it opens hand
 * their result back through a callback. Those callbacks use `values.choose` for what Save has to
 * send, and `values.read` for wiring, which is already with the driver by then. The product in use
 * decides which rows there are, not the model that is merely chosen.
 */
import { constant } from '../../../core/constant';
import { durationText } from '../../../core/durationText';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { TextKey } from '../../../i18n/en';
import { textOf } from '../../common/reading/DeviceValues';
import { card, type SettingRow, valueRow } from '../../common/settings/settingRows';
import { currentText } from '../driver/CurrentSelect';
import { isWiredByChannel, readWiring, wiringNames } from '../driver/wiring';
import { lightModelName } from '../models';
import { powerOnText } from '../power/PowerActionUtil';
import { keepsPower } from '../power/ratedPower';
import type { DeviceSetting } from './DeviceSetting';

/** A lamp has no default to fall back on: its 0 is no time at all. */
const fadeText = (ms: number) => durationText(ms || 1);

/**
 * The fade time is offered for groups too, while the maximum is for a single lamp outside the
 * orvine edition.
 */
export function dimmingCard({ params, state, values, range, navigation, product, isOrvine }: DeviceSetting) {
  if (!state.subject.isLevel) return card([]);
  const { maxBrightness, transitionTime } = values.now;
  const editFade = () =>
    navigation.navigate('EditTime', {
      title: I18n.t('switch_light_time'),
      transitionTime,
      tag: 'DeviceSetting',
      // Only kept here; Save sends it.
      callback: ms => values.choose({ transitionTime: ms }),
    });
  return card([
    !params.isUpdateGroup &&
      !isOrvine && {
        kind: 'level',
        label: 'max_brightness',
        percent: maxBrightness,
        min: 1,
        isDisabled: !range.isKnown,
        // The lamp follows the finger through `preview`, and `choose` keeps the value for Save.
        // The slider starts at 1, so a maximum of 0, which would leave the lamp dark, can't be
        // set.
        set(percent, isFinal) {
          range.preview(percent, isFinal);
          values.choose({ maxBrightness: percent });
        },
      },
    !is.isFadeDuration(...product) && valueRow('switch_light_time', textOf(transitionTime, fadeText), editFade),
  ]);
}

/** The wiring that was read is that of the product in use, not of one that is only chosen. */
function wiringRows({ values, navigation, btAddr, unit, product: [pid, cid] }: DeviceSetting): SettingRow[] {
  // `pid` comes from the model that was read, so the two differ only while another model is
  // chosen. With 10 read and 12 chosen, `pid` is 10 and `model` is 12, and the wiring rows go
  // away.
  const { footPositionData = [], model = pid } = values.now;
  const wiring = { pins: footPositionData, isWhite: is.isOnlyCtl(pid, cid) };
  const names = wiringNames(wiring);
  // No names means that the pins haven't been read or don't fit, so there is nothing to choose
  // from. The product must also be purely tunable white or purely dimmable.
  if (model !== pid || names.length === 0 || !(wiring.isWhite || is.isOnlyLevel(pid, cid))) return [];

  const row = (label: TextKey, isCool: boolean) =>
    valueRow(
      label,
      textOf(readWiring(wiring, isCool), choice => names[choice]),
      () =>
        navigation.navigate('PinSetting', {
          controlId: btAddr,
          index: unit,
          pid,
          cid,
          footPositionData,
          isCool,
          // The driver is asked again once it has taken it
          callback: pins => values.read({ footPositionData: pins }),
        }),
    );
  // Where each channel is wired by itself there is a row for cool and one for warm. Otherwise one
  // row stands for the whole wiring, and is read and set as the cool one.
  return isWiredByChannel(wiring)
    ? [row('cool_wiring', true), row('warm_color_wiring', false)]
    : [row('wiring_mode', true)];
}

export function driverCard(screen: DeviceSetting) {
  const { values, navigation, btAddr, unit, product } = screen;
  const [pid, cid] = product;
  // Until a model is read or chosen, the listed product stands in for it.
  const { model = pid, current, minBrightness, maxBrightness } = values.now;
  const chooseModel = () =>
    navigation.navigate('ModelSelect', {
      model,
      cid,
      tag: 'DeviceSetting',
      callback: chosen => values.choose({ model: chosen }),
    });
  // The current is picked for the product in use, so `pid` is passed and not `model`. The
  // brightness bounds go along as they stand now, with unsaved choices.
  const chooseCurrent = () =>
    navigation.navigate('CurrentSelect', {
      controlId: btAddr,
      index: unit,
      pid,
      cid,
      current,
      minBrightness,
      maxBrightness,
      // Choosing a current also changes what `values.now.current` gives to the reckoning of the
      // range.
      callback: chosen => values.choose({ current: chosen }),
    });
  return card([
    is.isLightChangePid(pid, cid) && valueRow('model_select', lightModelName(model, cid), chooseModel),
    ...wiringRows(screen),
    is.isCurrent(pid, cid) && valueRow('current_model_select', textOf(current, currentText), chooseCurrent),
  ]);
}

/**
 * An energy store loses only the row for what happens at power-on; whether the wattage shows is up
 * to `keepsPower` alone.
 */
export function powerCard(screen: DeviceSetting, isEnergyStore: boolean) {
  const { params, values, navigation, btAddr, unit, product } = screen;
  if (params.isUpdateGroup || params.updateApperanceType !== constant.LIGHT_TYPE) return card([]);
  const [pid, cid] = product;
  const { powerOn, power } = values.now;
  const lamp = { controlId: btAddr, index: unit, name: values.now.name ?? '', pid, cid };
  const choosePowerOn = () =>
    navigation.navigate('PowerAction', {
      ...lamp,
      type: 'powerAction',
      powerActionType: powerOn?.powerActionType,
      callback: chosen => values.choose({ powerOn: chosen }),
    });
  const choosePower = () =>
    navigation.navigate('PowerAction', {
      ...lamp,
      type: 'power',
      power,
      callback: watts => values.choose({ power: watts }),
    });
  // A power of 60 reads "60W".
  const powerText = textOf(power, watts => `${watts}W`);
  return card([
    !is.isFyrDal(pid, cid) &&
      !isEnergyStore &&
      valueRow('power_on_default_action', textOf(powerOn, powerOnText), choosePowerOn),
    keepsPower(pid, cid) && valueRow('power_txt', powerText, choosePower),
  ]);
}
