/*
 * Draws the scene grid with a header and footer that depend on whether it is being sorted. Sorting
 * swaps the sync action for one that saves the order, and hides the add button. Syncing is
 * confirmed in one dialog and followed in another, whose bar takes the share done: 3 of 4 gives
 * 0.75.
 */
import { Button } from '../../components/controls/Button';
import { Progress } from '../../components/controls/Progress';
import { ConfirmDialog } from '../../components/dialogs/ConfirmDialog';
import { Dialog } from '../../components/dialogs/Dialog';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { useCell } from '../../components/page/useCell';
import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import { countText } from '../../core/numberTexts';
import { SceneGridView } from '../common/scenes/SceneGridView';
import type { Scene } from './Scene';

export function SceneView({ screen, state: { isAskingToSync, sync } }: ViewOf<Scene>) {
  const { grid } = screen;
  const { isSorting } = useCell(grid.state);
  // `as const` keeps the type at `false`, where it would otherwise widen to boolean.
  const sorting = { onBack: false as const, right: I18n.t('add_home_txt1'), onRight: grid.saveOrder };
  // When the constant is false, spreading the result adds no props, so the header gets no sync
  // action.
  const syncing = constant.IS_PING_TYPE_NORMAL && { right: I18n.t('sync'), onRight: screen.askToSync };
  return (
    <Page
      title={I18n.t('scene_txt1')}
      {...(isSorting ? sorting : syncing)}
      scrolls={false}
      footer={!isSorting && <Button label={I18n.t('add')} onPress={grid.add} />}
    >
      <SceneGridView grid={grid} columns={4} />
      {isAskingToSync && <ConfirmDialog text={I18n.t('sync_scene')} onConfirm={screen.sync} onClose={screen.close} />}
      {sync && (
        <Dialog title={I18n.t('sync_scene_tips1')} onClose={screen.close}>
          <Progress label={I18n.t('sync')} value={sync.done / sync.count} text={countText(sync.done, sync.count)} />
        </Dialog>
      )}
    </Page>
  );
}
