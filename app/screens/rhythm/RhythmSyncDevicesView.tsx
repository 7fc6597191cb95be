import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import { ChooserPage } from '../common/targets/ChooserPage';
import { FailedDialog } from '../common/writes/FailedDialog';
import type { RhythmSyncDevices } from './RhythmSyncDevices';

export const RhythmSyncDevicesView = ({ screen, state }: ViewOf<RhythmSyncDevices>) => (
  <ChooserPage title={I18n.t('rhythm_model_sync')} chooser={screen.chooser} onConfirm={screen.confirm}>
    <FailedDialog
      rows={state.failed}
      title="sync_fail"
      button="modal_txt2"
      onClose={screen.closeFailed}
      onButton={screen.finish}
    />
  </ChooserPage>
);
