/*
 * Draws the one dialog that the adding state names, or nothing. It subscribes to that state by
 * itself, so the page beneath needn't redraw when a device is found. Buttons call back into the
 * parts of `adding`, which change the state and so bring up the next dialog.
 */
import { useSyncExternalStore } from 'react';
import { ActionSheet } from '../../components/dialogs/ActionSheet';
import { ConfirmDialog } from '../../components/dialogs/ConfirmDialog';
import { DeleteDialog } from '../../components/dialogs/DeleteDialog';
import { I18n } from '../../core/I18n';
import type { Adding } from './Adding';
import { FoundBatteriesDialog, PanelButtonsDialog } from './battery/BatteryDialogs';
import { addedText } from './joining/AddAll';
import { AddFailedDialog, WrongKindDialog } from './joining/FailureDialogs';
import { NamingDialog } from './naming/NamingDialog';
import { ScanTipsUtil } from './ScanTipsUtil';
import { SearchDialog } from './search/SearchDialog';

/** The dialog that is open. */
export function AddingDialogs({ adding }: { adding: Adding }) {
  // The state object itself is the snapshot, and React compares it by identity: a change has to
  // replace the object, since altering it in place would draw nothing.
  const { dialog } = useSyncExternalStore(adding.watch, () => adding.state);
  const { close } = adding;
  switch (dialog?.kind) {
    case 'menu':
      return <ActionSheet title={adding.host.room().name} actions={adding.menu(dialog.isRoomEmpty)} onClose={close} />;
    // The state of this kind is the fields of `Search` plus `kind`, so it can be handed on whole.
    // Naming and button progress work alike.
    case 'search':
      return <SearchDialog adding={adding} search={dialog} />;
    case 'failed':
      // Searching again keeps the way of the failed attempt, so a relay search doesn't turn into a
      // nearby one.
      return (
        <AddFailedDialog
          reason={dialog.reason}
          onSearch={() => adding.search.start(adding.search.way)}
          onClose={close}
        />
      );
    case 'otherPage':
      return <WrongKindDialog text={ScanTipsUtil.initModalTxt(dialog.apperance)} onClose={close} />;
    // Confirming names the added devices one after another; closing leaves them in the network
    // without going through the names.
    case 'allAdded':
      return (
        <ConfirmDialog
          title={I18n.t('toast18')}
          text={addedText(dialog.devices.length)}
          confirm={I18n.t('name_devices')}
          onConfirm={() => adding.naming.startAll(dialog.devices)}
          onClose={close}
        />
      );
    case 'naming':
      return <NamingDialog adding={adding} naming={dialog} />;
    case 'buttons':
      return <PanelButtonsDialog progress={dialog} onClose={close} />;
    case 'batteries':
      return <FoundBatteriesDialog kind={adding.host.kind} found={dialog.found} onClose={close} />;
    case 'row':
      return <ActionSheet title={dialog.row.name} actions={adding.row.actions(dialog.row)} onClose={close} />;
    // Has the same fields as `row`, but deletes only once the user confirms.
    case 'delete':
      return <DeleteDialog what={dialog.row.name} onConfirm={() => adding.row.delete(dialog.row)} onClose={close} />;
    default:
      return null;
  }
}
