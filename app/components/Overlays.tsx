/** What lies above every screen: toasts and the loading overlay. */
export const Overlays = () => null;
