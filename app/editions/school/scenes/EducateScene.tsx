/*
 * Shows the classroom's scenes as tiles in a drawer, where a press starts a scene and a long press
 * edits it. The tiles are read once when the drawer opens and then live in its own state. The
 * button at the bottom swaps them for a sortable list of the same scenes, which writes the new
 * order back to that state and nowhere else.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '../../../components/controls/Button';
import { Dialog } from '../../../components/dialogs/Dialog';
import { Grid } from '../../../components/lists/Grid';
import { SortableList } from '../../../components/lists/SortableList';
import { hasFiles } from '../../../components/look/Picture';
import { space } from '../../../components/look/style';
import type { SceneEntry } from '../../../core/home/homeTypes';
import { I18n } from '../../../core/I18n';
import { HoldHint, SceneFace, SceneTile, TILE_HEIGHT } from '../../../screens/common/scenes/SceneTile';
import { sceneTiles } from './sceneOrder';

const COLUMNS = 2;

/** By scene id. The icons that the scenes have mean the school theme's own pictures; these drawings come closest. */
const DRAWINGS = [1, 8, 14, 4, 10, 5];

/**
 * With picture files the scene passes through unchanged. Without them a copy gets the drawing at
 * its id, so scene 2 gets icon 14, and an id above 5 keeps its own icon. The stored scene isn't
 * touched.
 */
const pictured = (scene: SceneEntry) =>
  hasFiles() ? scene : { ...scene, icon: DRAWINGS[scene.sceneId] ?? scene.icon };

type Props = { onStart: (scene: SceneEntry) => void; onEdit: (scene: SceneEntry) => void; onClose: () => void };

/** The drawer with the classroom's scenes. Another order of them lasts until it is closed. */
export function EducateScene({ onStart, onEdit, onClose }: Props) {
  // The initialiser runs at the first render only; reading the scenes on every render would undo
  // the user's sorting.
  const [scenes, setScenes] = useState(() => sceneTiles().map(pictured));
  // While this is true the tiles are bare faces, so dragging can't start or edit a scene.
  const [isSorting, setSorting] = useState(false);
  return (
    <Dialog title={I18n.t('scene_txt')} asDrawer onClose={onClose}>
      <View style={styles.hint}>
        <HoldHint />
      </View>
      {isSorting ? (
        <SortableList
          items={scenes}
          columns={COLUMNS}
          itemHeight={TILE_HEIGHT}
          keyOf={({ sceneId }) => String(sceneId)}
          nameOf={({ name }) => name}
          renderItem={scene => <SceneFace scene={scene} />}
          onSort={setScenes}
        />
      ) : (
        <ScrollView contentContainerStyle={styles.tiles}>
          <Grid columns={COLUMNS}>
            {scenes.map(scene => (
              <SceneTile key={scene.sceneId} scene={scene} onPress={onStart} onLongPress={onEdit} />
            ))}
          </Grid>
        </ScrollView>
      )}
      <Button
        kind={isSorting ? 'main' : 'plain'}
        label={I18n.t(isSorting ? 'add_home_txt1' : 'sort')}
        onPress={() => setSorting(!isSorting)}
        style={styles.sort}
      />
    </Dialog>
  );
}

const styles = StyleSheet.create({
  hint: { paddingHorizontal: space.l },
  tiles: { padding: space.l },
  sort: { margin: space.l },
});
