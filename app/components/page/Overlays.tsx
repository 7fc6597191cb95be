import type { ReactNode } from 'react';
import { LoadingOverlay } from '../dialogs/LoadingOverlay';
import { Toast } from '../dialogs/Toast';
import { PermissionNotice } from './PermissionNotice';

/** The screens, and what lies above every one of them. */
export const Overlays = ({ children }: { children?: ReactNode }) => (
  <>
    <LoadingOverlay>{children}</LoadingOverlay>
    <PermissionNotice />
    <Toast />
  </>
);
