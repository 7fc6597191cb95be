import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import { ChooserPage } from '../common/targets/ChooserPage';
import { FailedDialog } from '../common/writes/FailedDialog';
import type { DevicesSceneQuick } from './DevicesSceneQuick';

export function DevicesSceneQuickView({ screen, state }: ViewOf<DevicesSceneQuick>) {
  const { params } = screen;
  return (
    <ChooserPage
      title={params.type === 0 ? I18n.t('devices_scene_quick_txt1') : params.name}
      chooser={screen.chooser}
      onConfirm={screen.confirm}
    >
      <FailedDialog rows={state.failed} button="modal_txt2" onButton={screen.finish} onClose={screen.closeFailed} />
    </ChooserPage>
  );
}
