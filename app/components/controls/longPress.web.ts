import type { GestureResponderEvent } from 'react-native';

type MenuEvent = { defaultPrevented: boolean; preventDefault(): void };

/** For a mouse its right button, and for a keyboard its menu key, opens what a long press opens. */
export const longPress = (open: () => void) => ({
  onLongPress({ nativeEvent }: GestureResponderEvent) {
    open();
    // On laptops the finger that is lifted clicks at what has come under it.
    const isFinger = (nativeEvent as unknown as Event).type === 'touchstart';
    if (isFinger) document.addEventListener('touchend', event => event.preventDefault(), { once: true });
  },
  onContextMenu(event: MenuEvent) {
    // A finger has opened it already.
    if (event.defaultPrevented) return;
    event.preventDefault();
    open();
  },
});
