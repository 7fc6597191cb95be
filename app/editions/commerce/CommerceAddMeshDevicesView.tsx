/*
 * Draws the chooser with its Confirm button, and over it the dialog of units that failed; closing
 * that empties the list in the screen's state, not the choice.
 */
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import { ChooserPage } from '../../screens/common/targets/ChooserPage';
import { FailedDialog } from '../../screens/common/writes/FailedDialog';
import type { CommerceAddMeshDevices } from './CommerceAddMeshDevices';

export const CommerceAddMeshDevicesView = ({ screen, state }: ViewOf<CommerceAddMeshDevices>) => (
  <ChooserPage title={I18n.t('add_network_devices')} chooser={screen.chooser} onConfirm={screen.confirm}>
    <FailedDialog rows={state.failed} onClose={screen.closeFailed} />
  </ChooserPage>
);
