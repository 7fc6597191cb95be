import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { type Rgb, SwitchUtil } from '../../../devices/SwitchUtil';

const DARK: Rgb = [0, 0, 0];

/** The colour behind all keys of a panel. The screen below hears the panel's answers. */
export class DazzlingLight extends Screen<Routes['DazzlingLight'], { colour: Rgb }> {
  state = { colour: this.params.colour ?? DARK };

  setChannel(channel: number, value: number) {
    const colour = this.state.colour.map((old, place) => (place === channel ? value : old)) as Rgb;
    this.setState({ colour });
    SwitchUtil.setSwitchBgRGB(this.params.btAddr, colour);
  }

  finish = () => {
    this.params.callback(this.state.colour);
    this.navigation.goBack();
  };
}
