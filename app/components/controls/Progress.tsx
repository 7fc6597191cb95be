import { StyleSheet, View } from 'react-native';
import { Label } from '../look/Label';
import { palette } from '../look/palette';
import { radius, space } from '../look/style';

type Props = {
  label: string;
  /** 0 to 1. */
  value: number;
};

export function Progress({ label, value }: Props) {
  const { accent, track } = palette();
  const percent = Math.round(Math.min(Math.max(value, 0), 1) * 100);
  return (
    <View
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      style={styles.progress}
    >
      <View style={[styles.bar, { backgroundColor: track }]}>
        <View style={[styles.bar, { backgroundColor: accent, width: `${percent}%` }]} />
      </View>
      <Label kind="note" colour="muted" style={styles.number}>
        {percent}%
      </Label>
    </View>
  );
}

const styles = StyleSheet.create({
  progress: { gap: space.s, padding: space.l },
  bar: { height: 6, borderRadius: radius.round },
  number: { textAlign: 'center' },
});
