import type { ViewOf } from '../../../components/page/ScreenHost';
import { ChooserPage } from '../../common/targets/ChooserPage';
import { FailedDialog } from '../../common/writes/FailedDialog';
import type { RoomSetting } from './RoomSetting';

export const RoomSettingView = ({ screen, state }: ViewOf<RoomSetting>) => (
  <ChooserPage title={screen.params.roomName} chooser={screen.chooser} onConfirm={screen.confirm}>
    <FailedDialog rows={state.failed} onClose={screen.closeFailures} />
  </ChooserPage>
);
