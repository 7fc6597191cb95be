import { Platform, type ViewProps } from 'react-native';
import { keyboard } from '../page/keyboard';

type Adjustable = {
  label: string;
  value: number;
  min: number;
  max: number;
  /** How the value is read out. */
  text: string;
  disabled?: boolean;
  /** 1 for the next value, -1 for the one before. */
  onStep: (direction: 1 | -1) => void;
};

const directions: Record<string, 1 | -1 | undefined> = {
  increment: 1,
  ArrowUp: 1,
  ArrowRight: 1,
  decrement: -1,
  ArrowDown: -1,
  ArrowLeft: -1,
};

/** VoiceOver changes values only by the older name; `role` would hide it. */
const role: ViewProps = Platform.OS === 'ios' ? { accessibilityRole: 'adjustable' } : { role: 'slider' };

/** What makes a view a slider for screen readers and for the keyboard. */
export function adjustable({ label, value, min, max, text, disabled, onStep }: Adjustable): ViewProps {
  const step = (name: string) => {
    const direction = disabled ? undefined : directions[name];
    if (direction) onStep(direction);
    return !!direction;
  };
  return {
    accessible: true,
    ...role,
    'aria-label': label,
    'aria-valuemin': min,
    'aria-valuemax': max,
    'aria-valuenow': value,
    'aria-valuetext': text,
    'aria-disabled': disabled,
    tabIndex: disabled ? -1 : 0,
    accessibilityActions: [{ name: 'increment' }, { name: 'decrement' }],
    onAccessibilityAction: event => step(event.nativeEvent.actionName),
    ...keyboard(step),
  };
}
