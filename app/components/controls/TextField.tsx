import { useRef, useState } from 'react';
import { Platform, StyleSheet, TextInput, type TextInputProps, type TextStyle, View } from 'react-native';
import { I18n } from '../../core/I18n';
import { useKeepsDialogOpen } from '../dialogs/Dialog';
import { Label } from '../look/Label';
import { palette } from '../look/palette';
import { radius, space, touchSize, type } from '../look/style';
import { useShownWhenRefused } from '../page/refusals';
import { PictureButton } from './Button';

type Props = Pick<
  TextInputProps,
  'value' | 'placeholder' | 'keyboardType' | 'maxLength' | 'autoFocus' | 'onSubmitEditing' | 'style'
> & {
  label: string;
  /** The label stands above the field, where forms have more than one. */
  titled?: boolean;
  onChange: (text: string) => void;
  /** A password: hidden until its eye is pressed. */
  secret?: boolean;
  /** An account or an address: the keyboard neither capitalises nor corrects it. */
  literal?: boolean;
  /** A button empties the field and puts the cursor into it. */
  clearable?: boolean;
  /** What that button leaves in the field. */
  cleared?: string;
  /** A text too long for one line takes two; the return key still ends typing. */
  wraps?: boolean;
  /** Stands behind the text, such as a unit. */
  unit?: string;
  /** Below the field: what there is to know. */
  note?: string;
  /** Why the entry was refused. It stands in the note's place, and the field comes into view. */
  fault?: string;
};

export function TextField({
  label,
  titled,
  onChange,
  secret,
  literal,
  clearable,
  cleared = '',
  wraps,
  unit,
  note,
  fault,
  style,
  ...input
}: Props) {
  const entry = useRef<TextInput>(null);
  const [isHidden, setHidden] = useState(secret);
  const [isFocused, setFocused] = useState(false);
  useKeepsDialogOpen();
  useShownWhenRefused(entry, fault);
  const { text, muted, field, accent, warn } = palette();
  const border = fault ? warn : isFocused ? accent : 'transparent';
  return (
    <View style={[styles.field, style]}>
      {titled && (
        <Label kind="note" colour="muted" aria-hidden style={styles.text}>
          {label}
        </Label>
      )}
      <View style={[styles.box, { backgroundColor: field, borderColor: border }]}>
        <TextInput
          {...input}
          {...(wraps && twoLines)}
          ref={entry}
          allowFontScaling={false}
          aria-label={label}
          accessibilityHint={fault}
          placeholder={input.placeholder ?? label}
          placeholderTextColor={muted}
          selectionColor={accent}
          secureTextEntry={isHidden}
          autoCapitalize={secret || literal ? 'none' : 'sentences'}
          autoCorrect={!secret && !literal}
          // Without it an iPhone's keyboard of digits has no key that ends typing.
          returnKeyType="done"
          onChangeText={onChange}
          onFocus={() => setFocused(true)}
          onBlur={() => setFocused(false)}
          style={[
            type.body,
            styles.input,
            wraps && styles.wrapped,
            { color: text },
            Platform.OS === 'web' && (inBrowser as TextStyle),
          ]}
        />
        {!!unit && <Label colour="muted">{unit}</Label>}
        {clearable && !!input.value && (
          <PictureButton
            label={I18n.t('clear_text')}
            picture="DELETE_ICON"
            size={20}
            style={styles.button}
            onPress={() => {
              onChange(cleared);
              entry.current?.focus();
            }}
          />
        )}
        {secret && (
          <PictureButton
            label={I18n.t('show_password')}
            picture={isHidden ? 'ICON_SECRECY' : 'ICON_DISPLAY'}
            style={styles.button}
            onPress={() => setHidden(!isHidden)}
          />
        )}
      </View>
      {!!(fault || note) && (
        <Label kind="note" colour={fault ? 'warn' : 'muted'} role={fault ? 'alert' : undefined} style={styles.text}>
          {fault || note}
        </Label>
      )}
    </View>
  );
}

// Browsers know only the older name for what the return key does.
const twoLines = { multiline: true, numberOfLines: 2, submitBehavior: 'blurAndSubmit', blurOnSubmit: true } as const;

// The whole box shows the focus, and comes into view with its title.
const inBrowser = { outlineStyle: 'none', scrollMarginTop: touchSize };

const styles = StyleSheet.create({
  field: { gap: space.xs },
  wrapped: { paddingVertical: space.m, textAlignVertical: 'top' },
  text: { paddingHorizontal: space.m },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    borderWidth: 1,
    borderRadius: radius.small,
    paddingHorizontal: space.m,
  },
  // Its touch area takes the box's inner edge, and leaves the text that much more.
  button: { marginRight: -space.m },
  // A browser gives fields a width of their own, and Android an inner edge.
  input: { flex: 1, minWidth: 0, minHeight: touchSize, padding: 0, lineHeight: undefined },
});
