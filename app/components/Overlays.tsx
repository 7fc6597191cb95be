import { LoadingOverlay } from './LoadingOverlay';
import { PermissionNotice } from './PermissionNotice';
import { Toast } from './Toast';

/** What lies above every screen. */
export const Overlays = () => (
  <>
    <LoadingOverlay />
    <PermissionNotice />
    <Toast />
  </>
);
