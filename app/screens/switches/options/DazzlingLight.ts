import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { confirm, heldWrite } from '../../../devices/confirmed';
import { type Rgb, SwitchUtil } from '../../../devices/SwitchUtil';
import { writeAndTell } from '../../common/writes/writeAll';

/** The colour behind all keys of a panel. The panel shows it while it is chosen. */
export class DazzlingLight extends Screen<Routes['DazzlingLight'], { colour: Rgb }> {
  state: { colour: Rgb } = { colour: this.params.colour };

  /** The colour is being saved, or has been. */
  private isKept = false;

  unmounted() {
    if (!this.isKept && this.state.colour !== this.params.colour) confirm(this.writeOf(this.params.colour));
  }

  setChannel(channel: number, value: number) {
    const colour = this.state.colour.map((old, place) => (place === channel ? value : old)) as Rgb;
    this.setState({ colour });
    SwitchUtil.setSwitchBgRGB(this.params.btAddr, colour);
  }

  finish = async () => {
    const { colour } = this.state;
    this.isKept = true;
    this.isKept = await writeAndTell(this, [this.writeOf(colour)]);
    if (!this.isKept) return;
    this.params.callback(colour);
    this.navigation.goBack();
  };

  /** The answers to what was shown before don't tell one colour from another: the panel is asked what it has. */
  private writeOf(colour: Rgb) {
    const { btAddr } = this.params;
    return heldWrite(btAddr, colour, {
      tell: () => SwitchUtil.setSwitchBgRGB(btAddr, colour),
      ask: () => SwitchUtil.getSwitchBgRGB(btAddr),
      answer: 'switch_bg_rgb',
      read: ({ data }) => SwitchUtil.readSwitchBgRGB(data),
    });
  }
}
