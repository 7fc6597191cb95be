/*
 * Holds both ends of one drawer: the handle that stays at the left edge of the page, and the
 * drawer with the grid of scenes that it opens. They don't know each other; the handle only calls
 * `onOpen`, and the page then has the drawer drawn as one of its popups.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '../../../components/controls/Button';
import { Touch } from '../../../components/controls/Touch';
import { useSwipe } from '../../../components/controls/useSwipe';
import { Dialog } from '../../../components/dialogs/Dialog';
import { Picture } from '../../../components/look/Picture';
import { palette } from '../../../components/look/palette';
import { radius, space } from '../../../components/look/style';
import { useCell } from '../../../components/page/useCell';
import { I18n } from '../../../core/I18n';
import type { SceneGrid } from '../../../screens/common/scenes/SceneGrid';
import { SceneGridView } from '../../../screens/common/scenes/SceneGridView';

type Props = { grid: SceneGrid; onAdd: () => void; onClose: () => void };

/** The scenes of the home, at the left edge. */
export function SceneDrawer({ grid, onAdd, onClose }: Props) {
  // Read from the grid's own state, not the page's: while the scenes are being sorted, the one
  // button below them saves the order instead of adding a scene.
  const { isSorting } = useCell(grid.state);
  return (
    <Dialog title={I18n.t('page1_txt2')} asDrawer onClose={onClose}>
      <View style={styles.scenes}>
        <SceneGridView grid={grid} columns={2} />
      </View>
      <Button
        label={I18n.t(isSorting ? 'add_home_txt1' : 'add')}
        onPress={isSorting ? grid.saveOrder : onAdd}
        style={styles.button}
      />
    </Dialog>
  );
}

/** What is left to see of the closed drawer: it is pulled or pressed. */
export function SceneHandle({ onOpen }: { onOpen: () => void }) {
  // Swipes in other directions do nothing; the handle is at the left edge, so pulling it out means
  // moving right.
  const swipe = useSwipe(direction => direction === 'right' && onOpen());
  const { accent, onAccent } = palette();
  // `style` after the spread replaces the one in `swipe`, so `swipe.style` has to be listed again
  // or it would be lost.
  return (
    <View {...swipe} style={[styles.place, swipe.style]}>
      <Touch
        label={I18n.t('page1_txt2')}
        onPress={onOpen}
        hitSlop={space.m}
        style={[styles.handle, { backgroundColor: accent }]}
      >
        <Picture name="ICON_ZK_RIGHT" colour={onAccent} />
      </Touch>
    </View>
  );
}

const styles = StyleSheet.create({
  scenes: { flex: 1 },
  button: { margin: space.l },
  place: { position: 'absolute', left: 0, top: '33%' },
  handle: {
    width: 28,
    height: 64,
    alignItems: 'center',
    justifyContent: 'center',
    borderTopRightRadius: radius.card,
    borderBottomRightRadius: radius.card,
  },
});
