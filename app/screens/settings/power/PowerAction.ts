/*
 * Lets the user pick what a lamp does when power returns, or type in its rated power, depending on
 * params.type. describe makes the table for either case, pick fetches a light for the custom
 * choice, and answer writes the result. Only after a successful write is the caller told and a
 * copy to other lamps offered. The custom light lives in one field that all three share.
 */
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import type { LampResult, LightParameter, PowerOnState } from '../../../core/screen/routeTypes';
import { OptionList } from '../../common/options/OptionList';
import { type Option, type OptionTable, optionsOf } from '../../common/options/optionTable';
import { PowerActionType, powerOnText } from './PowerActionUtil';
import { setPowerOn } from './powerOnWrites';
import { MOST_WATTS, setRatedPower } from './ratedPower';

const { RESTORE, OFF, ON, CUSTOM } = PowerActionType;

/** Of a colour and a white light the one that was set last counts; the other is -1. */
function stateOf({ level = 0, hue = -1, saturation = 0, temperature = -1, deltaUv = 0 }: LampResult): PowerOnState {
  // An example: level 40 with temperature 30000 and no hue becomes a white state that is on. Hue
  // is tested against -1 because 0 is a real hue, and a hue wins if both are given.
  const dimmed = { isLevel: true, level, onOff: level !== 0 };
  if (hue !== -1) return { ...dimmed, isHsl: true, hue, saturation };
  return temperature === -1 ? dimmed : { ...dimmed, isCtl: true, temperature, deltaUv };
}

/** Sets what a lamp does when the power comes back, or its rated power; then offers to copy that to others. */
export class PowerAction extends OptionList<Routes['PowerAction']> {
  /**
   * Stays undefined until the colour screen returns a light.
   */
  private custom?: PowerOnState;

  protected describe(): OptionTable {
    const { params } = this;
    if (params.type === 'power') {
      const title = I18n.t('power_txt');
      const field = { kind: 'field', label: title, hint: I18n.t('power_txt1'), unit: 'W', max: MOST_WATTS } as const;
      return { title, options: [], value: params.power, custom: field, stays: true };
    }
    // The custom choice is offered only to products that can be dimmed.
    const types = [RESTORE, OFF, ON, ...(is.isLevel(params.pid, params.cid) ? [CUSTOM] : [])];
    return {
      title: I18n.t('power_on_default_action'),
      options: optionsOf(types, powerActionType => powerOnText({ powerActionType, settingInfo: this.custom })),
      value: params.powerActionType,
      // Custom counts as faulty without a light or with level 0, which would be read back from the
      // lamp as off.
      faultOf: type => (type === CUSTOM && !this.custom?.level ? I18n.t('power_on_default_action_tips4') : undefined),
      stays: true,
    };
  }

  pick(type: number) {
    super.pick(type);
    if (type !== CUSTOM) return;
    const { controlId, index: unitIndex, name, pid, cid } = this.params;
    this.navigation.navigate('ColorControl', {
      controlId,
      unitIndex,
      name,
      isGroup: false,
      router: 'PowerAction',
      isHsl: is.isHsl(pid, cid),
      callback: light => {
        this.custom = stateOf(light);
        // The option's text was worked out when the table was made, so the table is made again to
        // show the new light.
        this.setState({ table: this.describe() });
      },
    });
  }

  protected async answer({ value }: Option) {
    const { params } = this;
    const { controlId, index } = params;
    if (params.type === 'power') {
      if (!(await setRatedPower(this, [params], value))) return;
      params.callback(value);
      this.offerCopy({ controlId, index, router: 'PowerAction', type: 'power', power: value });
      return;
    }
    // The light goes along only with the custom choice; one fetched earlier is left out when
    // another action is picked.
    const powerOn = { powerActionType: value, settingInfo: value === CUSTOM ? this.custom : undefined };
    if (!(await setPowerOn(this, [params], powerOn))) return;
    params.callback(powerOn);
    this.offerCopy({ controlId, index, router: 'PowerAction', type: 'powerAction', ...powerOn });
  }

  private offerCopy(parameter: LightParameter) {
    this.copyOffer.open(() => this.navigation.replace('SyncLightSetting', parameter));
  }
}
