/*
 * Lays out buttons or radio options in cells of equal width that wrap into rows. A choice without
 * `isChecked` is a button that pulses, and one with true or false is a radio option; one such
 * option is enough to make the whole grid a radio group. The grid keeps no state: a press only
 * reports the key, and the caller hands in new choices to show what came of it.
 */
import { StyleSheet, View } from 'react-native';
import type { PictureName } from '../../core/theme/pictures';
import { Touch } from '../controls/Touch';
import { Label } from '../look/Label';
import { Picture } from '../look/Picture';
import { palette } from '../look/palette';
import { radius, space, touchSize } from '../look/style';

type GridChoice = {
  /**
   * Also the React key of the cell, so it has to be unique within the grid.
   */
  key: number;
  name: string;
  /** Missing where none stays chosen. */
  isChecked?: boolean;
  /** Of a button: what it has started is running. */
  isRunning?: boolean;
  picture?: PictureName;
  /** Shown beside the name. */
  colour?: string;
};

type Props = {
  choices: readonly GridChoice[];
  /**
   * Each cell takes 100 / columns percent: with 4 columns that is 25%, and a fifth choice starts
   * the second row.
   */
  columns: number;
  onPress: (key: number) => void;
  onLongPress?: (key: number) => void;
};

/** Short choices side by side. */
export function ChoiceGrid({ choices, columns, onPress, onLongPress }: Props) {
  const { field, accent } = palette();
  return (
    <View
      role={choices.some(({ isChecked }) => isChecked !== undefined) ? 'radiogroup' : undefined}
      style={styles.grid}
    >
      {choices.map(({ key, name, isChecked, isRunning, picture, colour }) => (
        <View key={key} style={[styles.cell, { width: `${100 / columns}%` }]}>
          <Touch
            label={name}
            role={isChecked === undefined ? 'button' : 'radio'}
            checked={isChecked ?? isRunning}
            pulses={isChecked === undefined}
            onPress={() => onPress(key)}
            onLongPress={onLongPress && (() => onLongPress(key))}
            style={[
              styles.choice,
              { backgroundColor: isChecked ? accent : field },
              isRunning && { boxShadow: `inset 0 0 0 2px ${accent}` },
            ]}
          >
            {picture && <Picture name={picture} />}
            {colour && <View style={[styles.colour, { backgroundColor: colour }]} />}
            <Label kind="note" colour={isChecked ? 'onAccent' : 'text'} style={styles.name}>
              {name}
            </Label>
          </Touch>
        </View>
      ))}
    </View>
  );
}

/**
 * The space between choices is padding inside the cells. A gap on the grid would come on top of
 * widths that already make up 100%, and the last cell of a row would wrap.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', padding: space.m },
  cell: { padding: space.xs },
  choice: {
    flexGrow: 1,
    minHeight: touchSize,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    paddingVertical: space.s,
    paddingHorizontal: space.xs,
    borderRadius: radius.small,
  },
  colour: { width: 24, height: 24, borderRadius: radius.round, borderWidth: 1, borderColor: '#ffffff' },
  name: { textAlign: 'center' },
});
