import { StyleSheet, View } from 'react-native';
import { CircleView } from '../../../components/dial/CircleView';
import { radius, space } from '../../../components/look/style';
import { BleUtil } from '../../../core/ble/BleUtil';
import { I18n } from '../../../core/I18n';
import { degreesText } from '../../../core/numberTexts';
import { FINAL, MOVING } from '../../../screens/colour/lamp';

type Props = {
  /** In degrees. */
  hue: number;
  /** The lamp shows white light at present. */
  isIdle: boolean;
  onChange: (hue: number, type: number) => void;
};

// A dial counts clockwise from its bottom. The hues go the other way round, from red at the right.
const BOTTOM = 270;
const onDial = (hue: number) => (hue <= BOTTOM ? -hue : 360 - hue);
const hueOf = (value: number) => (360 - value) % 360;

const colourOf = (value: number) => BleUtil.hslToRgb((hueOf(value) / 360) * 65535);

/** The hues in full colour on a ring, and the chosen one in its middle. */
export const HueRingPicker = ({ hue, isIdle, onChange }: Props) => (
  <View style={[styles.ring, isIdle && styles.idle]}>
    <CircleView
      min={-BOTTOM}
      max={360 - BOTTOM}
      size={220}
      handles={[{ label: I18n.t('hue'), value: onDial(hue) }]}
      format={value => degreesText(hueOf(value))}
      colouring={() => colourOf}
      onMove={value => onChange(hueOf(value), MOVING)}
      onRelease={value => onChange(hueOf(value), FINAL)}
      renderCenterView={([value]) => <View style={[styles.disc, { backgroundColor: colourOf(value) }]} />}
    />
  </View>
);

const styles = StyleSheet.create({
  ring: { padding: space.m },
  idle: { opacity: 0.5 },
  disc: { width: 60, height: 60, borderRadius: radius.round },
});
