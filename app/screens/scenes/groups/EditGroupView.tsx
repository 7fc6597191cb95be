import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { ChooserPage } from '../../common/targets/ChooserPage';
import { FailedDialog } from '../../common/writes/FailedDialog';
import type { EditGroup } from './EditGroup';

export const EditGroupView = ({ screen, state }: ViewOf<EditGroup>) => (
  <ChooserPage
    title={screen.params.name}
    chooser={screen.chooser}
    action={I18n.t('add_home_txt1')}
    onConfirm={screen.done}
  >
    <FailedDialog rows={state.failed} onClose={screen.closeFailed} />
  </ChooserPage>
);
