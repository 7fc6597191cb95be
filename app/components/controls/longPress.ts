/** Props for what a long press opens. */
export const longPress = (open: () => void) => ({ onLongPress: () => open() });
