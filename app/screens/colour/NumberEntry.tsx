import { useState } from 'react';
import { Platform, StyleSheet, TextInput, type TextStyle } from 'react-native';
import { palette } from '../../components/look/palette';
import { touchSize, type } from '../../components/look/style';

type Props = {
  label: string;
  /** The value as it is shown. */
  text: string;
  /** The least and the greatest value as they are shown. */
  range: readonly string[];
  onEnter: (typed: number) => void;
};

/** A large figure that can be typed over. What is no number changes nothing. */
export function NumberEntry({ label, text, range, onEnter }: Props) {
  const [typed, setTyped] = useState<string>();
  const { text: colour, muted } = palette();
  const enter = () => {
    setTyped(undefined);
    const value = Number.parseInt(typed ?? '', 10);
    if (!Number.isNaN(value)) onEnter(value);
  };
  return (
    <TextInput
      allowFontScaling={false}
      aria-label={label}
      value={typed ?? text}
      placeholder={range.map(end => Number.parseInt(end, 10)).join('-')}
      placeholderTextColor={muted}
      keyboardType="numeric"
      returnKeyType="done"
      onFocus={() => setTyped('')}
      onChangeText={setTyped}
      onBlur={enter}
      style={[type.figure, styles.figure, { color: colour }, Platform.OS === 'web' && (noOutline as TextStyle)]}
    />
  );
}

const noOutline = { outlineStyle: 'none' };

const styles = StyleSheet.create({
  figure: { flex: 1, minWidth: 0, minHeight: touchSize, padding: 0, lineHeight: undefined },
});
