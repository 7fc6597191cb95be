import type { ReactNode } from 'react';
import { DialogLayer } from '../dialogs/DialogLayer';
import { LoadingOverlay } from '../dialogs/LoadingOverlay';
import { Toast } from '../dialogs/Toast';
import { PermissionNotice } from './PermissionNotice';
import { StoreNotice } from './StoreNotice';

/** The screens, and what lies above every one of them. */
export const Overlays = ({ children }: { children?: ReactNode }) => (
  <>
    <LoadingOverlay>
      <DialogLayer isTop>
        {children}
        <StoreNotice />
      </DialogLayer>
    </LoadingOverlay>
    <PermissionNotice />
    <Toast />
  </>
);
