/*
 * Sets a ValueSlider between two pictures and hands it all other props; jumps comes before them,
 * so a caller can still turn it off.
 */
import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { Picture } from '../look/Picture';
import { space } from '../look/style';
import { ValueSlider } from './ValueSlider';

/**
 * Taken from Picture itself, so that both accept the same names.
 */
type PictureName = ComponentProps<typeof Picture>['name'];

type Props = ComponentProps<typeof ValueSlider> & { least: PictureName; most: PictureName };

/** A slider on a card, between pictures of its two ends. */
export const SliderRow = ({ least, most, ...slider }: Props) => (
  <View style={styles.row}>
    <Picture name={least} />
    <View style={styles.slider}>
      <ValueSlider jumps {...slider} />
    </View>
    <Picture name={most} />
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, padding: space.l },
  slider: { flex: 1 },
});
