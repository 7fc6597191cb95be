import { Text, type TextProps } from 'react-native';
import { type Palette, palette } from './palette';
import { type } from './style';

type Props = TextProps & {
  kind?: keyof typeof type;
  colour?: { [Name in keyof Palette]: Palette[Name] extends string ? Name : never }[keyof Palette];
};

/** A text in the app's type scale, whatever font size the phone is set to, and in the theme's colours. */
export function Label({ kind = 'body', colour = 'text', style, ...props }: Props) {
  return <Text allowFontScaling={false} {...props} style={[type[kind], { color: palette()[colour] }, style]} />;
}
