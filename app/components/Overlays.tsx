import type { ReactNode } from 'react';
import { LoadingOverlay } from './LoadingOverlay';
import { PermissionNotice } from './PermissionNotice';
import { Toast } from './Toast';

/** The screens, and what lies above every one of them. */
export const Overlays = ({ children }: { children?: ReactNode }) => (
  <>
    <LoadingOverlay>{children}</LoadingOverlay>
    <PermissionNotice />
    <Toast />
  </>
);
