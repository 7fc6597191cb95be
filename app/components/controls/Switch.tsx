import { useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { UNKNOWN } from '../../core/numberTexts';
import { RowContent, type RowProps, rowName, rowStyle } from '../lists/Row';
import { glide } from '../look/glide';
import { mix, palette } from '../look/palette';
import { radius } from '../look/style';
import { Touch, type TouchProps } from './Touch';

const TRAVEL = 20;

/** The picture of a switch, for whatever is pressed around it. */
export function Knob({ isOn }: { isOn: boolean }) {
  const { accent, onAccent, text, popup } = palette();
  const [place] = useState(() => new Animated.Value(isOn ? TRAVEL : 0));
  const wasOn = useRef(isOn);
  useEffect(() => {
    if (wasOn.current === isOn) return;
    wasOn.current = isOn;
    glide(place, isOn ? TRAVEL : 0);
  }, [isOn, place]);
  return (
    <View style={[styles.track, { backgroundColor: isOn ? accent : mix(text, popup, 0.3) }]}>
      <Animated.View
        style={[styles.knob, { backgroundColor: isOn ? onAccent : '#ffffff', transform: [{ translateX: place }] }]}
      />
    </View>
  );
}

type Props = Pick<TouchProps, 'label' | 'disabled'> &
  Omit<RowProps, 'value' | 'right'> & { value: boolean | undefined; onChange: (value: boolean) => void };

/**
 * A row that is switched by pressing it anywhere. A dash beside the switch says that its value isn't known; once it is,
 * the knob is drawn anew in its place, since nothing has been switched.
 */
export const SwitchRow = ({ value, onChange, disabled, ...content }: Props) => (
  <Touch
    label={rowName(content)}
    role="switch"
    checked={!!value}
    disabled={disabled}
    onPress={() => onChange(!value)}
    style={rowStyle}
  >
    <RowContent
      {...content}
      value={value === undefined ? UNKNOWN : undefined}
      right={<Knob key={typeof value} isOn={!!value} />}
    />
  </Touch>
);

const styles = StyleSheet.create({
  track: { width: 48, height: 28, padding: 4, borderRadius: radius.round },
  knob: { width: 20, height: 20, borderRadius: radius.round },
});
