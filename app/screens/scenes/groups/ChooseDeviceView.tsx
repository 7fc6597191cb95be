import { NameDialog } from '../../../components/dialogs/NameDialog';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { constant } from '../../../core/constant';
import { I18n } from '../../../core/I18n';
import { ChooserPage } from '../../common/targets/ChooserPage';
import { FailedDialog } from '../../common/writes/FailedDialog';
import type { ChooseDevice } from './ChooseDevice';

export const ChooseDeviceView = ({ screen, state }: ViewOf<ChooseDevice>) => (
  <ChooserPage title={screen.params.name} chooser={screen.chooser} onConfirm={screen.confirm}>
    {state.isNaming && (
      <NameDialog
        title={I18n.t('modal_txt7')}
        placeholder={I18n.t('modal_txt7')}
        value={state.groupName}
        maxBytes={constant.GROUP_NAME_LENGTH}
        onSave={screen.create}
        onClose={screen.stopNaming}
      />
    )}
    <FailedDialog rows={state.failed} onClose={screen.closeFailed} />
  </ChooserPage>
);
