import { NameDialog } from '../../../components/dialogs/NameDialog';
import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { I18n } from '../../../core/I18n';
import { ChooserPage } from '../targets/ChooserPage';
import type { TargetChooser } from '../targets/TargetChooser';
import { FailedDialog } from './FailedDialog';

export type NewGroupState = {
  isNaming: boolean;
  /** What was typed last, also when it was cancelled. */
  groupName: string;
  failed: readonly ControlRow[];
};

type Props = {
  title: string;
  state: NewGroupState;
  screen: {
    chooser: TargetChooser;
    confirm(): void;
    create(name: string): void;
    stopNaming(typed: string): void;
    closeFailed(): void;
  };
};

/** The page of the screens that gather units into a group: it asks for a name, and tells who didn't join. */
export const NewGroupPage = ({ title, screen, state }: Props) => (
  <ChooserPage title={title} chooser={screen.chooser} onConfirm={screen.confirm}>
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
