import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { glowLine } from '../../../components/colour/glow';
import { PictureButton } from '../../../components/controls/Button';
import { Knob } from '../../../components/controls/Switch';
import { Touch } from '../../../components/controls/Touch';
import { ValueSlider } from '../../../components/controls/ValueSlider';
import { palette } from '../../../components/look/palette';
import { space } from '../../../components/look/style';
import { I18n } from '../../../core/I18n';
import { percentText } from '../../../core/numberTexts';
import { CardHead, cardGround, cardName, cardStyles, type HeadProps } from './CardHead';
import { glowOf } from './LampDisc';

type Props = HeadProps & {
  isOn: boolean;
  /** Percent; missing while nobody knows it. */
  level?: number;
  onSwitch: () => void;
  onHold?: () => void;
  /** Without it the light can't be dimmed. */
  onDim?: (percent: number, isFinal: boolean) => void;
  onColours?: () => void;
  /** At the lower edge. */
  foot?: ReactNode;
};

/** A light, or several at once: switched by pressing it, with its brightness and the way to its colours below. */
export function LightCard({ isOn, level, onSwitch, onHold, onDim, onColours, foot, ...head }: Props) {
  const { name, isOffline } = head;
  const disc = { ...head, level };
  const glow = glowOf(disc);
  return (
    <View style={[cardStyles.card, cardGround(disc)]}>
      <Touch
        label={cardName(head)}
        role="switch"
        checked={isOn}
        onPress={onSwitch}
        onLongPress={onHold}
        style={cardStyles.head}
      >
        <CardHead {...disc}>{!isOffline && <Knob isOn={isOn} />}</CardHead>
      </Touch>
      {(onDim || onColours) && (
        <View style={[cardStyles.slider, styles.controls]}>
          <View style={styles.slider}>
            {onDim && (
              <ValueSlider
                label={`${name}, ${I18n.t('brightness')}`}
                value={level}
                disabled={isOffline}
                format={percentText}
                fill={glow ? glowLine(glow) : palette().track}
                onMove={percent => onDim(percent, false)}
                onRelease={percent => onDim(percent, true)}
              />
            )}
          </View>
          {onColours && (
            <PictureButton
              label={`${name}, ${I18n.t('colours')}`}
              picture="CONTROL_LAMP_ICON_RGB"
              onPress={onColours}
            />
          )}
        </View>
      )}
      {foot}
    </View>
  );
}

const styles = StyleSheet.create({
  // The touch areas reach up into the free edge of what stands above.
  controls: { flexDirection: 'row', marginTop: -space.s, paddingLeft: space.l, paddingRight: space.m },
  slider: { flex: 1 },
});
