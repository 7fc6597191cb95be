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
  /** So many steps up, or down when negative; infinitely many lead to an end. */
  onStep: (steps: number) => void;
};

const PAGE = 10;

const stepsOf: Record<string, number | undefined> = {
  increment: 1,
  ArrowUp: 1,
  ArrowRight: 1,
  decrement: -1,
  ArrowDown: -1,
  ArrowLeft: -1,
  PageUp: PAGE,
  PageDown: -PAGE,
  End: Infinity,
  Home: -Infinity,
};

/** VoiceOver changes values only by the older name; `role` would hide it. */
const role: ViewProps = Platform.OS === 'ios' ? { accessibilityRole: 'adjustable' } : { role: 'slider' };

/** What makes a view a slider for screen readers and for the keyboard. */
export function adjustable({ label, value, min, max, text, disabled, onStep }: Adjustable): ViewProps {
  const step = (name: string) => {
    const steps = disabled ? undefined : stepsOf[name];
    if (steps) onStep(steps);
    return !!steps;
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
