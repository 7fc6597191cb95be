import { type ReactNode, type Ref, useState } from 'react';
import { Platform, Pressable, type Role, type StyleProp, StyleSheet, type View, type ViewStyle } from 'react-native';
import { longPress } from './longPress';
import { Pulse } from './Pulse';
import { checkedAs, touchKeys } from './touchKeys';

export type TouchProps = {
  ref?: Ref<View>;
  /** What a screen reader says, and what tests look for. */
  label: string;
  onPress?: () => void;
  onLongPress?: () => void;
  disabled?: boolean;
  role?: Role;
  /** For check boxes, switches, radio buttons, and buttons that stay down. */
  checked?: boolean;
  /** For tabs. */
  selected?: boolean;
  /** Widens the area that reacts, in points on each side. */
  hitSlop?: number;
  /** What it does happens elsewhere, as with a scene: it lights up to say that it was pressed. */
  pulses?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** In a browser a long press would select the text. */
const unselectable = Platform.OS === 'web' && ({ userSelect: 'none' } as ViewStyle);

/** Whatever can be pressed: it has a role and a name, and answers to the finger. */
export function Touch(touch: TouchProps) {
  const { label, role = 'button', checked, selected, pulses, onPress, onLongPress, style, children, ...props } = touch;
  const [presses, setPresses] = useState(0);
  const pressAndPulse = () => {
    setPresses(presses + 1);
    onPress?.();
  };
  return (
    <Pressable
      {...props}
      {...(onLongPress && longPress(onLongPress))}
      {...touchKeys(role)}
      {...checkedAs(role, checked)}
      role={role}
      aria-label={label}
      aria-selected={selected}
      onPress={pulses ? pressAndPulse : onPress}
      style={({ pressed }) => [style, unselectable, { opacity: props.disabled ? 0.4 : pressed ? 0.6 : 1 }]}
    >
      {presses > 0 && <Pulse key={presses} borderRadius={StyleSheet.flatten(style)?.borderRadius} />}
      {children}
    </Pressable>
  );
}
