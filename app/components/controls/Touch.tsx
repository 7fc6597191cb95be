import type { ReactNode } from 'react';
import { Platform, Pressable, type Role, type StyleProp, type ViewStyle } from 'react-native';
import { longPress } from './longPress';

export type TouchProps = {
  /** What a screen reader says, and what tests look for. */
  label: string;
  onPress?: () => void;
  onLongPress?: () => void;
  disabled?: boolean;
  role?: Role;
  /** For check boxes, switches and radio buttons. */
  checked?: boolean;
  /** For tabs. */
  selected?: boolean;
  /** Widens the area that reacts, in points on each side. */
  hitSlop?: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** In a browser a long press would select the text. */
const unselectable = Platform.OS === 'web' && ({ userSelect: 'none' } as ViewStyle);

/** Whatever can be pressed: it has a role and a name, and answers to the finger. */
export function Touch({ label, role = 'button', checked, selected, onLongPress, style, ...props }: TouchProps) {
  const { disabled } = props;
  return (
    <Pressable
      {...props}
      {...(onLongPress && longPress(onLongPress))}
      role={role}
      aria-label={label}
      aria-checked={checked}
      aria-selected={selected}
      style={({ pressed }) => [style, unselectable, { opacity: disabled ? 0.4 : pressed ? 0.6 : 1 }]}
    />
  );
}
