import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { PictureButton } from '../../components/controls/Button';
import { ValueSlider } from '../../components/controls/ValueSlider';
import { Label } from '../../components/look/Label';
import { hasFiles } from '../../components/look/Picture';
import { palette } from '../../components/look/palette';
import { space } from '../../components/look/style';
import { I18n } from '../../core/I18n';
import type { PictureName } from '../../core/theme/pictures';
import type { TextKey } from '../../i18n/en';
import { NumberEntry } from './NumberEntry';

export type StepPictures = readonly [down: PictureName, up: PictureName];

type Props = Omit<ComponentProps<typeof ValueSlider>, 'format' | 'header' | 'value'> & {
  /** Missing while nobody knows it: the steps wait for it. */
  value?: number;
  format: (value: number) => string;
  /** Stands before the figure where no title of a card says what it is. */
  title?: string;
  min: number;
  max: number;
  step?: number;
  /** What a screen reader calls the two steps. */
  stepNames?: readonly [down: TextKey, up: TextKey];
  stepPictures?: StepPictures;
  /** The greater the value, the smaller the figure. */
  falls?: boolean;
  /** What a field for typing the value in is called. */
  entry?: string;
  /** The value that a typed number means, where it is another one. */
  read?: (typed: number) => number;
  /** Where a typed value isn't treated like one of the slider. */
  onEnter?: (value: number) => void;
};

/** A value as a large figure, with a step either way, above its slider. */
export function SliderPanel({
  value,
  format,
  title,
  entry,
  read = Number,
  onEnter,
  stepNames = ['step_down', 'step_up'],
  stepPictures = ['CONTROL_OTC_ICON_LEFT', 'CONTROL_OTC_ICON_RIGHT'],
  falls = false,
  ...slider
}: Props) {
  const { min, max, step = 1, mirrored = false, disabled, onRelease } = slider;
  const { field } = palette();
  const enter = (typed: number) => {
    const next = read(typed);
    if (next >= min && next <= max) (onEnter ?? onRelease)(next);
  };
  const header = (shown: number, put: (value: number) => void, text: string) => {
    const stepButton = (next: number, name: TextKey, picture: PictureName) => (
      <PictureButton
        key={name}
        label={I18n.t(name)}
        picture={picture}
        disabled={disabled || value === undefined || next < min || next > max}
        onPress={() => put(next)}
        style={{ backgroundColor: field }}
      />
    );
    // Each stands at the side to which it moves the thumb.
    const isTurned = mirrored !== falls;
    // A theme's own pictures are arrows, which point to where the thumb goes.
    const [down, up] = mirrored && hasFiles() ? [stepPictures[1], stepPictures[0]] : stepPictures;
    const rise = falls ? -step : step;
    const buttons = [stepButton(shown - rise, stepNames[0], down), stepButton(shown + rise, stepNames[1], up)];
    return (
      <View style={styles.header}>
        {entry && !disabled ? (
          <NumberEntry label={entry} text={text} range={[min, max].map(format)} onEnter={enter} />
        ) : (
          <Label kind="figure" style={styles.figure}>
            {title ? `${title} ${text}` : text}
          </Label>
        )}
        {isTurned ? buttons.reverse() : buttons}
      </View>
    );
  };
  return (
    <View style={styles.panel}>
      <ValueSlider {...slider} value={value} format={format} header={header} />
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { paddingTop: space.m, paddingBottom: space.xs, paddingHorizontal: space.l },
  header: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  figure: { flex: 1 },
});
