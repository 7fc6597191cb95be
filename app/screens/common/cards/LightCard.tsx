import { StyleSheet, View } from 'react-native';
import { PictureButton } from '../../../components/controls/Button';
import { Knob } from '../../../components/controls/Switch';
import { Touch } from '../../../components/controls/Touch';
import { ValueSlider } from '../../../components/controls/ValueSlider';
import { palette } from '../../../components/look/palette';
import { space } from '../../../components/look/style';
import { I18n } from '../../../core/I18n';
import { CardHead, cardName, cardStyles, type HeadProps } from './CardHead';

type Props = HeadProps & {
  isOn: boolean;
  /** Percent. */
  level: number;
  onSwitch: () => void;
  onHold?: () => void;
  /** Without it the light can't be dimmed. */
  onDim?: (percent: number, isFinal: boolean) => void;
  onColours?: () => void;
};

/** A light, or several at once: switched by pressing it, with its brightness and the way to its colours below. */
export function LightCard({ isOn, level, onSwitch, onHold, onDim, onColours, ...head }: Props) {
  const { name, isOffline } = head;
  // A lamp that was just switched on has yet to tell its level.
  const isDark = !isOn || (onDim !== undefined && level === 0);
  return (
    <View style={[cardStyles.card, { backgroundColor: palette().card }]}>
      <Touch
        label={cardName(head)}
        role="switch"
        checked={isOn}
        onPress={onSwitch}
        onLongPress={onHold}
        style={cardStyles.head}
      >
        <CardHead {...head}>{!isOffline && <Knob isOn={isOn} />}</CardHead>
      </Touch>
      {(onDim || onColours) && (
        <View style={[cardStyles.slider, styles.controls, isDark && styles.dark]}>
          <View style={styles.slider}>
            {onDim && (
              <ValueSlider
                label={`${name}, ${I18n.t('brightness_adjust')}`}
                value={level}
                format={percent => `${percent} %`}
                onMove={percent => onDim(percent, false)}
                onRelease={percent => onDim(percent, true)}
              />
            )}
          </View>
          {onColours && (
            <PictureButton
              label={`${name}, ${I18n.t('color_adjust')}`}
              picture="CONTROL_LAMP_ICON_RGB"
              onPress={onColours}
            />
          )}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // The touch areas reach up into the free edge of what stands above.
  controls: { flexDirection: 'row', marginTop: -space.s, paddingLeft: space.l, paddingRight: space.m },
  slider: { flex: 1 },
  dark: { opacity: 0.5 },
});
