import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { PictureButton } from '../../../components/controls/Button';
import { Touch } from '../../../components/controls/Touch';
import { ValueSlider } from '../../../components/controls/ValueSlider';
import { space } from '../../../components/look/style';
import { I18n } from '../../../core/I18n';
import { percentText } from '../../../core/numberTexts';
import type { PictureName } from '../../../core/theme/pictures';
import type { TextKey } from '../../../i18n/en';
import { CardHead, cardGround, cardName, cardStyles, type HeadProps } from './CardHead';

type Props = HeadProps & {
  /** On the buttons that open and close it. */
  pictures: readonly [open: PictureName, close: PictureName];
  /** Percent; 100 is open. */
  position: number | undefined;
  onMove: (percent: number) => void;
  onDraw: (isOpen: boolean) => void;
  onStop: () => void;
  onPress?: () => void;
  onHold?: () => void;
  /** Only some curtains have blades that turn. */
  onBlades?: () => void;
  /** At the lower edge. */
  foot?: ReactNode;
};

/** A curtain, or several at once: its buttons beside the name, and its position below. */
export function CurtainCard(props: Props) {
  const { pictures, position, onMove, onDraw, onStop, onPress, onHold, onBlades, foot, ...head } = props;
  const { name, isOffline } = head;
  const headStyle = [cardStyles.head, styles.head, !isOffline && styles.besideButtons];
  const button = (label: TextKey, picture: PictureName, press: () => void) => (
    <PictureButton label={`${name}, ${I18n.t(label)}`} picture={picture} onPress={press} pulses />
  );
  return (
    <View style={[cardStyles.card, cardGround(head)]}>
      <View style={styles.top}>
        {onPress || onHold ? (
          <Touch label={cardName(head)} onPress={onPress} onLongPress={onHold} style={headStyle}>
            <CardHead {...head} />
          </Touch>
        ) : (
          <View style={headStyle}>
            <CardHead {...head} />
          </View>
        )}
        {!isOffline && (
          <View style={styles.buttons}>
            {button('button_setting12', pictures[0], () => onDraw(true))}
            {button('button_setting17', 'CONTROL_CURTAIN_ICON_STOP', onStop)}
            {button('button_setting13', pictures[1], () => onDraw(false))}
          </View>
        )}
      </View>
      <View style={[cardStyles.slider, styles.position]}>
        <View style={styles.slider}>
          <ValueSlider label={name} value={position} disabled={isOffline} format={percentText} onRelease={onMove} />
        </View>
        {onBlades && (
          <PictureButton label={`${name}, ${I18n.t('angle_control')}`} picture="CL_ICON_JD" onPress={onBlades} />
        )}
      </View>
      {foot}
    </View>
  );
}

const styles = StyleSheet.create({
  top: { flexDirection: 'row', alignItems: 'center' },
  head: { flex: 1 },
  // The buttons are wider than their pictures: on a narrow phone the name needs that room.
  besideButtons: { paddingRight: 0, marginRight: -space.s },
  buttons: { flexDirection: 'row', paddingRight: space.xs },
  position: { flexDirection: 'row', marginTop: -space.s, paddingLeft: space.l, paddingRight: space.m },
  slider: { flex: 1 },
});
