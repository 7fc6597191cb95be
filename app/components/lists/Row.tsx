import { type ReactNode, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import type { PictureName } from '../../core/theme/pictures';
import { Touch, type TouchProps } from '../controls/Touch';
import { Label } from '../look/Label';
import { Picture } from '../look/Picture';
import { space } from '../look/style';
import { useShownWhenRefused } from '../page/refusals';

export type RowProps = Pick<TouchProps, 'label' | 'onPress' | 'onLongPress' | 'disabled'> & {
  /** A second, smaller line. */
  note?: string;
  /** Why the choice, or that there is none, was refused. It stands in the note's place, and the row comes into view. */
  fault?: string;
  /** The current choice, at the right end. */
  value?: string | number;
  /** A picture of the theme, or anything else as tall as a text. */
  picture?: PictureName | ReactNode;
  /** Takes the place of the arrow that tells that the row opens something. */
  right?: ReactNode;
};

const isPictureName = (picture: RowProps['picture']): picture is PictureName => typeof picture === 'string';

const isGiven = (text: string | number | undefined) => text !== undefined && text !== '';

/** What a screen reader says of a row. */
export const rowName = ({ label, value, note, fault }: RowProps) =>
  [label, fault ?? note, value].filter(isGiven).join(', ');

/** The inside of every row. The blanks keep its texts apart as words, for whoever works the app by voice. */
export function RowContent({ label, note, fault, value, picture, right }: RowProps) {
  const below = fault ?? note;
  return (
    <>
      {isPictureName(picture) ? <Picture name={picture} /> : picture}
      <View style={styles.texts}>
        <Label>{isGiven(below) || isGiven(value) ? `${label} ` : label}</Label>
        {isGiven(below) && (
          <Label kind="note" colour={fault ? 'warn' : 'muted'} role={fault ? 'alert' : undefined}>
            {isGiven(value) ? `${below} ` : below}
          </Label>
        )}
      </View>
      {isGiven(value) && (
        <Label colour="muted" style={styles.value}>
          {value}
        </Label>
      )}
      {right}
    </>
  );
}

/** One line of a list. With `onPress` it is a button and shows an arrow. */
export function Row(props: RowProps) {
  const { onPress, onLongPress, disabled, fault } = props;
  const touch = useRef<View>(null);
  useShownWhenRefused(touch, fault);
  if (!onPress && !onLongPress) {
    return (
      <View style={rowStyle}>
        <RowContent {...props} />
      </View>
    );
  }
  return (
    <Touch
      ref={touch}
      label={rowName(props)}
      onPress={onPress}
      onLongPress={onLongPress}
      disabled={disabled}
      style={rowStyle}
    >
      <RowContent {...props} right={props.right ?? <Picture name="ARROW_ICON_RIGHT" size={20} />} />
    </Touch>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.s,
    paddingHorizontal: space.l,
  },
  texts: { flex: 1, gap: 2 },
  value: { flexShrink: 1, maxWidth: '62%', textAlign: 'right' },
});

export const rowStyle = styles.row;
