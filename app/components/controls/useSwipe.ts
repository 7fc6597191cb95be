import { useRef } from 'react';
import { type GestureResponderEvent, Platform, type ViewProps, type ViewStyle } from 'react-native';

type Direction = 'left' | 'right' | 'up' | 'down';

/** A finger that has moved less far may still mean to press. */
const REACH = 16;

/** Props for a view that is swiped. Presses still reach what lies inside it. */
export function useSwipe(onSwipe: (direction: Direction) => void): ViewProps {
  const start = useRef({ x: 0, y: 0 }).current;
  const way = ({ nativeEvent }: GestureResponderEvent) => [nativeEvent.pageX - start.x, nativeEvent.pageY - start.y];
  const isDown = useRef(false);
  const follow = (event: GestureResponderEvent) => {
    const [dx, dy] = way(event);
    if (!isDown.current || Math.hypot(dx, dy) < REACH) return false;
    isDown.current = false;
    if (Math.abs(dx) >= Math.abs(dy)) onSwipe(dx < 0 ? 'left' : 'right');
    else onSwipe(dy < 0 ? 'up' : 'down');
    return true;
  };
  return {
    onStartShouldSetResponderCapture: ({ nativeEvent }) => {
      Object.assign(start, { x: nativeEvent.pageX, y: nativeEvent.pageY });
      isDown.current = true;
      return false;
    },
    onMoveShouldSetResponderCapture: follow,
    style: Platform.OS === 'web' && ({ touchAction: 'none' } as ViewStyle),
  };
}
