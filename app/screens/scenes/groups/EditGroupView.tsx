import type { ViewOf } from '../../../components/page/ScreenHost';
import { ChooserPage } from '../../common/targets/ChooserPage';
import { FailedDialog } from '../../common/writes/FailedDialog';
import type { EditGroup } from './EditGroup';

export const EditGroupView = ({ screen, state }: ViewOf<EditGroup>) => (
  <ChooserPage title={screen.params.name} chooser={screen.chooser} endsInBar onConfirm={screen.done}>
    <FailedDialog rows={state.failed} onClose={screen.closeFailed} />
  </ChooserPage>
);
