/*
 * Shows the chooser for batch deletion and, once its choice is confirmed, a dialog with the number
 * chosen. Confirming the page only asks; the deletion starts from the dialog, and delete closes
 * that dialog itself.
 */
import { DeleteDialog } from '../../components/dialogs/DeleteDialog';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import { ChooserPage } from '../common/targets/ChooserPage';
import type { DeleteDevices } from './DeleteDevices';

export const DeleteDevicesView = ({ screen, state: { isAsking } }: ViewOf<DeleteDevices>) => (
  <ChooserPage title={I18n.t('batch_deletion')} chooser={screen.chooser} warns onConfirm={screen.ask}>
    {isAsking && (
      <DeleteDialog
        what={`${I18n.t('chosen_count')}: ${screen.chooser.count}`}
        onConfirm={() => screen.delete()}
        onClose={screen.close}
      />
    )}
  </ChooserPage>
);
