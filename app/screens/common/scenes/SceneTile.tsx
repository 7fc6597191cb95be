/*
 * Draws a scene as an icon above its name, and the hint that stands over the tiles. The face is
 * separate from the tile so that the sorting list can show it without the tile's own touch
 * handlers and card background.
 */
import { StyleSheet, View } from 'react-native';
import { Touch } from '../../../components/controls/Touch';
import { Label } from '../../../components/look/Label';
import { Picture, SceneIcon } from '../../../components/look/Picture';
import { palette } from '../../../components/look/palette';
import { radius, space } from '../../../components/look/style';
import type { SceneEntry } from '../../../core/home/homeTypes';
import { I18n } from '../../../core/I18n';
import { sceneName } from './scenes';

/**
 * Also the itemHeight of the sorting list. For a tile it is only the least height, so a tile may
 * grow beyond it.
 */
export const TILE_HEIGHT = 96;

type Shown = Pick<SceneEntry, 'sceneId' | 'name' | 'icon'>;

/** What a tile shows. */
export const SceneFace = ({ scene }: { scene: Shown }) => (
  <View style={styles.face}>
    <SceneIcon icon={scene.icon} />
    <Label kind="note" numberOfLines={2} style={styles.name}>
      {sceneName(scene)}
    </Label>
  </View>
);

type Props<Scene> = { scene: Scene; onPress: (scene: Scene) => void; onLongPress?: (scene: Scene) => void };

/**
 * Generic so that the handlers get back the caller's whole scene, not just the three fields that
 * are drawn. Without onLongPress, Touch gets undefined instead of a handler that does nothing.
 */
export const SceneTile = <Scene extends Shown>({ scene, onPress, onLongPress }: Props<Scene>) => (
  <Touch
    label={sceneName(scene)}
    pulses
    onPress={() => onPress(scene)}
    onLongPress={onLongPress && (() => onLongPress(scene))}
    style={[styles.tile, { backgroundColor: palette().card }]}
  >
    <SceneFace scene={scene} />
  </Touch>
);

/** Stands above tiles that can be held. */
export const HoldHint = () => (
  <View style={styles.hint}>
    <Picture name="SCENE_ICON" size={20} />
    <Label kind="note" colour="muted" style={styles.hintText}>
      {I18n.t('scene_txt2')}
    </Label>
  </View>
);

const styles = StyleSheet.create({
  hint: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  hintText: { flex: 1 },
  tile: { flex: 1, minHeight: TILE_HEIGHT, borderRadius: radius.card },
  face: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: space.s, padding: space.xs },
  name: { maxWidth: '100%', textAlign: 'center' },
});
