/*
 * Chooses the one dialog to draw by the `kind` of `popup`, and draws nothing without one. The
 * popup carries the data that its dialog needs, such as the room or the units, and the switch
 * narrows the type so each case can read it. Answers go to `screen`, or to `arranging` for what
 * concerns the tiles in edit mode.
 */
import { ActionSheet } from '../../../components/dialogs/ActionSheet';
import { DeleteDialog } from '../../../components/dialogs/DeleteDialog';
import { NameDialog } from '../../../components/dialogs/NameDialog';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { constant } from '../../../core/constant';
import { I18n } from '../../../core/I18n';
import { FailedDialog } from '../../../screens/common/writes/FailedDialog';
import { CommerceControlView } from '../control/CommerceControlView';
import type { MainPage } from './MainPage';
import { SceneDrawer } from './SceneDrawer';

/** The page's own dialog that is open. */
export function Popups({ screen, state: { popup, typedName, ticked } }: ViewOf<MainPage>) {
  const { arranging, closePopup: onClose } = screen;
  // Shared by the names of new groups and new rooms. Closing goes through `closeNaming`, which
  // stores the typed text in `typedName` before it closes, so the next naming dialog starts with
  // it.
  const naming = {
    title: I18n.t('modal_txt7'),
    maxBytes: constant.GROUP_NAME_LENGTH,
    value: typedName,
    onClose: screen.closeNaming,
  };
  const roomNaming = { ...naming, placeholder: I18n.t('add_room_txt2') };
  switch (popup?.kind) {
    case 'menu':
      return <ActionSheet title={screen.room.name} actions={screen.menu()} onClose={onClose} />;
    case 'control':
      return <CommerceControlView sheet={popup.sheet} onClose={onClose} />;
    case 'scenes':
      return <SceneDrawer grid={screen.scenes} onAdd={screen.addScene} onClose={onClose} />;
    case 'newGroup':
      return (
        <NameDialog {...naming} placeholder={I18n.t('group')} onSave={name => arranging.makeGroup(name, popup.units)} />
      );
    case 'failed':
      return <FailedDialog rows={popup.rows} onClose={onClose} />;
    // Cancelling is more than closing here: it calls `keepOrder`, whereas `onClose` only closes
    // the popup.
    case 'deleteTiles':
      return (
        <DeleteDialog
          what={`${I18n.t('chosen_count')}: ${ticked?.size}`}
          onConfirm={arranging.deleteTicked}
          onCancel={arranging.keepOrder}
          onClose={onClose}
        />
      );
    case 'newRoom':
      return <NameDialog {...roomNaming} onSave={screen.makeRoom} />;
    case 'room': {
      // Returns a handler, not a result: `next('renameRoom')` does nothing until the press, which
      // then opens `{ kind: 'renameRoom', room }` with the same room.
      const next = (kind: 'renameRoom' | 'deleteRoom') => () => screen.open({ kind, room: popup.room });
      return (
        <ActionSheet
          title={popup.room.name}
          actions={[
            { label: I18n.t('edit'), picture: 'ICON_BIANJI', onPress: next('renameRoom') },
            { label: I18n.t('delete'), picture: 'ICON_DELETE', warns: true, onPress: next('deleteRoom') },
          ]}
          onClose={onClose}
        />
      );
    }
    // The props after the spread win: the field starts with the room's present name, and the plain
    // `onClose` keeps an abandoned rename out of `typedName`.
    case 'renameRoom':
      return (
        <NameDialog
          {...roomNaming}
          value={popup.room.name}
          onSave={name => screen.renameRoom(popup.room, name)}
          onClose={onClose}
        />
      );
    case 'deleteRoom':
      return <DeleteDialog what={popup.room.name} onConfirm={() => screen.deleteRoom(popup.room)} onClose={onClose} />;
    default:
      return null;
  }
}
