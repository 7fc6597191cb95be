import { LoadingOverlay } from './LoadingOverlay';
import { Toast } from './Toast';

/** What lies above every screen. */
export const Overlays = () => (
  <>
    <LoadingOverlay />
    <Toast />
  </>
);
