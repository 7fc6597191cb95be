import { createContext, useContext, useEffect, useRef } from 'react';
import { type GestureResponderEvent, Platform, type ViewProps, type ViewStyle } from 'react-native';

/** Given by whatever scrolls: keeps it still while a finger moves something on it. */
export const HoldPage = createContext<(isHeld: boolean) => void>(() => {});

/** For widgets that a finger moves. Only iPhones need it: browsers have `touch-action`, and Android listens to grants. */
export function useHoldPage(): (isHeld: boolean) => void {
  const hold = useContext(HoldPage);
  // The widget may be gone before the finger is.
  useEffect(() => () => hold(false), [hold]);
  return isHeld => Platform.OS === 'ios' && hold(isHeld);
}

type Point = { x: number; y: number };

type Handlers = {
  disabled?: boolean;
  onTouch: (point: Point) => void;
  onMove: (point: Point) => void;
  onLift: (point: Point) => void;
};

/**
 * Tells where a finger is on a view, from its touch to its lift, also when it leaves the view. What lies inside the view
 * must let touches through.
 */
export function useFinger({ disabled, onTouch, onMove, onLift }: Handlers): ViewProps {
  const holdPage = useHoldPage();
  const corner = useRef<Point>({ x: 0, y: 0 }).current;

  const place = ({ nativeEvent }: GestureResponderEvent) => ({
    x: nativeEvent.pageX - corner.x,
    y: nativeEvent.pageY - corner.y,
  });
  const lift = (event: GestureResponderEvent) => {
    holdPage(false);
    onLift(place(event));
  };
  return {
    onStartShouldSetResponder: () => !disabled,
    onResponderTerminationRequest: () => false,
    onResponderGrant: (event: GestureResponderEvent) => {
      corner.x = event.nativeEvent.pageX - event.nativeEvent.locationX;
      corner.y = event.nativeEvent.pageY - event.nativeEvent.locationY;
      holdPage(true);
      onTouch(place(event));
      // True keeps an Android list from scrolling.
      return true;
    },
    onResponderMove: event => onMove(place(event)),
    onResponderRelease: lift,
    onResponderTerminate: lift,
    style: Platform.OS === 'web' && (webTouch as ViewStyle),
  };
}

const webTouch = { touchAction: 'none', userSelect: 'none', cursor: 'pointer' };
