/*
 * Draws the scenes that the grid holds in its cell and sends touches back to it: the view keeps no
 * state of its own. A tap recalls a scene, and a long press asks the grid for its menu, which
 * appears once held is set. From there the user goes on to edit, rename, delete or sort, and
 * deletion waits for a second dialog, opened by doomed.
 */
import { ScrollView, StyleSheet } from 'react-native';
import { ActionSheet } from '../../../components/dialogs/ActionSheet';
import { DeleteDialog } from '../../../components/dialogs/DeleteDialog';
import { Grid } from '../../../components/lists/Grid';
import { SortableList } from '../../../components/lists/SortableList';
import { space } from '../../../components/look/style';
import { useCell } from '../../../components/page/useCell';
import type { SceneEntry } from '../../../core/home/homeTypes';
import { I18n } from '../../../core/I18n';
import { canDelete, type SceneGrid } from './SceneGrid';
import { HoldHint, SceneFace, SceneTile, TILE_HEIGHT } from './SceneTile';
import { isBuiltIn, sceneName } from './scenes';

type Props = { grid: SceneGrid; columns: number };

/** The tiles with their menu. It scrolls by itself; "Add", and "Done" while sorting, are the screen's to place. */
export function SceneGridView({ grid, columns }: Props) {
  const { scenes, isSorting, held, doomed } = useCell(grid.state);
  // Sorting replaces the tiles, the menu and the delete dialog. A new order goes through grid.sort
  // into the cell and comes back as items; it isn't stored before saveOrder.
  if (isSorting) {
    return (
      <SortableList
        items={scenes}
        columns={columns}
        itemHeight={TILE_HEIGHT}
        keyOf={({ sceneId }) => String(sceneId)}
        nameOf={sceneName}
        renderItem={scene => <SceneFace scene={scene} />}
        onSort={grid.sort}
      />
    );
  }
  return (
    <>
      <ScrollView contentContainerStyle={styles.content}>
        <HoldHint />
        <Grid columns={columns}>
          {scenes.map(scene => (
            <SceneTile
              key={scene.sceneId}
              scene={scene}
              onPress={grid.recall}
              onLongPress={isBuiltIn(scene) ? undefined : grid.hold}
            />
          ))}
        </Grid>
      </ScrollView>
      {held && <Menu grid={grid} scene={held} />}
      {doomed && <DeleteDialog what={doomed.name} onConfirm={() => grid.delete(doomed)} onClose={grid.close} />}
    </>
  );
}

/**
 * Gets only scenes that have passed grid.hold, so never "all on" or "all off", and only after the
 * check that the home may be changed.
 */
function Menu({ grid, scene }: { grid: SceneGrid; scene: SceneEntry }) {
  // Kept apart because it is spread into the actions only where canDelete allows it: a scene with
  // an id above SCENE_ALL_ON has a menu without it.
  const remove = { label: I18n.t('delete'), picture: 'ICON_DELETE', warns: true } as const;
  return (
    <ActionSheet
      title={scene.name}
      onClose={grid.close}
      actions={[
        { label: I18n.t('edit'), picture: 'ICON_BIANJI', onPress: () => grid.edit(scene) },
        { label: I18n.t('update_name'), picture: 'ICON_NAME', onPress: () => grid.rename(scene) },
        ...(canDelete(scene) ? [{ ...remove, onPress: () => grid.askToDelete(scene) }] : []),
        { label: I18n.t('sort'), picture: 'ICON_MOVE', onPress: grid.startSorting },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  content: { gap: space.l, padding: space.l },
});
