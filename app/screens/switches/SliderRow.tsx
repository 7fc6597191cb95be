import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { ValueSlider } from '../../components/controls/ValueSlider';
import { Label } from '../../components/look/Label';
import { space } from '../../components/look/style';
import { UNKNOWN } from '../../core/numberTexts';

type Props = Omit<ComponentProps<typeof ValueSlider>, 'format' | 'header'> & { format: (value: number) => string };

/** A slider in a card, under its name and value. */
export const SliderRow = (slider: Props) => (
  <View style={styles.row}>
    <ValueSlider
      jumps
      {...slider}
      header={held => (
        <View style={styles.head}>
          <Label style={styles.label}>{slider.label}</Label>
          <Label colour="muted">{slider.value === undefined ? UNKNOWN : slider.format(held)}</Label>
        </View>
      )}
    />
  </View>
);

const styles = StyleSheet.create({
  row: { paddingTop: space.l, paddingHorizontal: space.l, paddingBottom: space.xs },
  head: { flexDirection: 'row', gap: space.m },
  label: { flex: 1 },
});
