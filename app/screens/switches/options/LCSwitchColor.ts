/*
 * Keeps the two colours of a panel as shared values and sends a hue change to it as one message.
 * Answers fill the values; a change is built from them, handed to the live changes with its write,
 * and judged by the second byte of the answer. The listener is in place before the first question
 * goes out.
 */
import { hslToRgbValue, rgbToHsl } from '../../../core/ble/colours';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { confirm, deviceWrite, verdictOf } from '../../../devices/confirmed';
import { type Rgb, SwitchUtil } from '../../../devices/SwitchUtil';
import { DONE } from '../../../mesh/vendor/replyStatus';
import { DeviceValues } from '../../common/reading/DeviceValues';
import { hearDevice } from '../../common/reading/hearDevice';
import { LiveChanges } from '../../common/writes/LiveChanges';

/** The hue is in degrees. It can't stand for the colour: white has none. */
type Colour = { hue: number; rgb: Rgb };
export type Colours = { keys: Colour; backLight: Colour };

const FULL = 65535;

const ofRgb = (rgb: Rgb): Colour => ({ hue: rgbToHsl(...rgb), rgb });

/**
 * Full saturation at half lightness gives the pure hue, so white or a pale colour can't come from
 * here. A hue of 120 is passed on as 120 / 360 * 65535 = 21845 and yields green.
 */
export function ofHue(hue: number): Colour {
  const { r, g, b } = hslToRgbValue((hue / 360) * FULL, FULL, FULL / 2);
  return { hue, rgb: [r, g, b] };
}

/** The colours of a panel's keys and of its back-light, which it takes only together. */
export class LCSwitchColor extends Screen<Routes['LCSwitchColor']> {
  state = {};

  readonly values = new DeviceValues<Colours>(this);
  private readonly changes = new LiveChanges(this.values);

  mounted() {
    const { btAddr } = this.params;
    hearDevice(this, btAddr, appEvents, {
      switch_lc_rgb: ({ data }) => {
        const colours = SwitchUtil.readLCSwitchRGB(data);
        if (colours) this.values.read({ keys: ofRgb(colours.keys), backLight: ofRgb(colours.backLight) });
        else if (data[1] === DONE) toastShort(I18n.t('toast28'));
      },
    });
    confirm(
      deviceWrite(btAddr, () => SwitchUtil.getLCSwitchBgRGB(btAddr), 'switch_lc_rgb'),
      { life: this },
    );
  }

  setHue(which: keyof Colours, hue: number) {
    const { keys, backLight } = this.values.now;
    // One message carries both colours, so nothing is sent until both are known: changing one must
    // repeat the other as it is.
    if (!keys || !backLight) return;
    const colours = { keys, backLight, [which]: ofHue(hue) };
    const { btAddr } = this.params;
    const send = () => SwitchUtil.setLCSwitchRGB(btAddr, colours.keys.rgb, colours.backLight.rgb);
    this.changes.make(
      colours,
      deviceWrite(btAddr, send, 'switch_lc_rgb', ({ data }) => verdictOf(data[1])),
    );
  }
}
