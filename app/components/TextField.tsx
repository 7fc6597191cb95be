/*
 * Draws a text input in a coloured box, with an optional unit behind it and, for a password, an
 * eye that shows or hides the text. The text itself belongs to the caller, who passes `value` and
 * hears of edits through onChange; only the hiding is kept here.
 */
import { useState } from 'react';
import { StyleSheet, TextInput, type TextInputProps, View } from 'react-native';
import { I18n } from '../core/I18n';
import { PictureButton } from './Button';
import { Label } from './Label';
import { palette } from './palette';
import { radius, space, touchSize, type } from './style';

type Props = Pick<
  TextInputProps,
  'value' | 'placeholder' | 'keyboardType' | 'maxLength' | 'autoFocus' | 'onSubmitEditing' | 'style'
> & {
  /** Names the field; it stands above it unless `placeholder` does. */
  label: string;
  onChange: (text: string) => void;
  /** A password: hidden until its eye is pressed. */
  secret?: boolean;
  /** Stands behind the text, such as a unit. */
  unit?: string;
};

/**
 * `style` is taken out because it applies to the box, not the input. The rest is spread first, so
 * the field's own settings win over it.
 */
export function TextField({ label, onChange, secret, unit, style, ...input }: Props) {
  // `secret` gives only the starting state; a later change of it doesn't hide or show the text.
  const [isHidden, setHidden] = useState(secret);
  const { text, muted, field, accent } = palette();
  return (
    <View style={[styles.box, { backgroundColor: field }, style]}>
      <TextInput
        {...input}
        aria-label={label}
        placeholder={input.placeholder ?? label}
        placeholderTextColor={muted}
        selectionColor={accent}
        secureTextEntry={isHidden}
        autoCapitalize={secret ? 'none' : 'sentences'}
        onChangeText={onChange}
        style={[type.body, styles.input, { color: text }]}
      />
      {unit && <Label colour="muted">{unit}</Label>}
      {secret && (
        <PictureButton
          label={I18n.t('show_password')}
          picture={isHidden ? 'ICON_SECRECY' : 'ICON_DISPLAY'}
          onPress={() => setHidden(!isHidden)}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', borderRadius: radius.small, paddingHorizontal: space.m },
  input: { flex: 1, minHeight: touchSize, lineHeight: undefined, outlineWidth: 0 },
});
