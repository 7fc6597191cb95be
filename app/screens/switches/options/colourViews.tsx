import { StyleSheet, View } from 'react-native';
import { Card } from '../../../components/lists/Card';
import { palette } from '../../../components/look/palette';
import { radius } from '../../../components/look/style';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { BleUtil } from '../../../core/ble/BleUtil';
import { I18n } from '../../../core/I18n';
import { degreesText } from '../../../core/numberTexts';
import type { Rgb } from '../../../devices/SwitchUtil';
import { steps } from '../../common/options/optionTable';
import { SliderRow } from '../SliderRow';
import type { DazzlingLight } from './DazzlingLight';
import { type LCSwitchColor, ofHue } from './LCSwitchColor';

const paint = (rgb: Rgb) => `#${BleUtil.byte2HexStr(rgb)}`;
const hueColour = (hue: number) => paint(ofHue(hue).rgb);

const MOST = 255;
const CHANNELS = { R: '#e5484d', G: '#30a46c', B: '#3e83f8' };

export const DazzlingLightView = ({ screen, state: { colour } }: ViewOf<DazzlingLight>) => (
  <Page title={I18n.t('dazzling_light')} right={I18n.t('add_home_txt1')} onRight={screen.finish}>
    <View style={[styles.sample, { backgroundColor: paint(colour), borderColor: palette().track }]} />
    <Card>
      {Object.entries(CHANNELS).map(([letter, fill], channel) => (
        <SliderRow
          key={letter}
          label={letter}
          value={colour[channel]}
          max={MOST}
          fill={fill}
          format={value => `${value} / ${MOST}`}
          onRelease={value => screen.setChannel(channel, value)}
        />
      ))}
    </Card>
  </Page>
);

const HUES = steps(0, 360, 60).map(hueColour);
const LABELS = { keys: 'button_rgb', backLight: 'backlight_color' } as const;

export const LCSwitchColorView = ({ screen }: ViewOf<LCSwitchColor>) => (
  <Page
    title={I18n.t('indicator_led_on_off')}
    right={I18n.t('add_home_txt1')}
    onRight={() => screen.navigation.goBack()}
  >
    <Card note={screen.values.now.keys ? undefined : I18n.t('keys_waiting')}>
      {(['keys', 'backLight'] as const).map(which => {
        const colour = screen.values.now[which];
        return (
          <SliderRow
            key={which}
            label={I18n.t(LABELS[which])}
            value={colour?.hue}
            disabled={!colour}
            max={360}
            colours={HUES}
            thumb={hue => (colour?.hue === hue ? paint(colour.rgb) : hueColour(hue))}
            format={degreesText}
            onRelease={hue => screen.setHue(which, hue)}
          />
        );
      })}
    </Card>
  </Page>
);

const styles = StyleSheet.create({
  sample: { height: 96, borderWidth: 1, borderRadius: radius.card },
});
