/*
 * Shows the wall switch as a panel of keys, each of which starts its scene through the caller's
 * handler. The keys come from the current classroom's scenes, so a scene without a button has none
 * here. The dialog keeps no state and reads them again at each render.
 */
import { StyleSheet, View } from 'react-native';
import { Touch } from '../../../components/controls/Touch';
import { Dialog } from '../../../components/dialogs/Dialog';
import { Grid } from '../../../components/lists/Grid';
import { Label } from '../../../components/look/Label';
import { palette } from '../../../components/look/palette';
import { radius, space } from '../../../components/look/style';
import type { SceneEntry } from '../../../core/home/homeTypes';
import { I18n } from '../../../core/I18n';
import { sceneKeys } from './sceneOrder';

const COLUMNS = 3;

type Props = { onStart: (scene: SceneEntry) => void; onClose: () => void };

/** The six buttons as they lie on the wall: they count down each column. */
export function WallSwitchDialog({ onStart, onClose }: Props) {
  // The grid fills row by row, so even buttons must come before odd ones: 0, 2, 4 above 1, 3, 5.
  // The sort is stable and thus keeps the ascending order that sceneKeys gives within each row.
  const rowByRow = sceneKeys().sort((a, b) => (a.button % 2) - (b.button % 2));
  return (
    <Dialog title={I18n.t('educate_wall_switch')} onClose={onClose} atBottom>
      <View style={styles.panel}>
        <Grid columns={COLUMNS}>
          {rowByRow.map(({ button, scene }) => (
            <Touch
              key={button}
              label={scene.name}
              pulses
              onPress={() => onStart(scene)}
              style={[styles.key, { backgroundColor: palette().field }]}
            >
              <Label kind="note" style={styles.name}>
                {scene.name}
              </Label>
            </Touch>
          ))}
        </Grid>
      </View>
    </Dialog>
  );
}

const styles = StyleSheet.create({
  panel: { padding: space.l, paddingTop: space.s },
  key: { minHeight: 104, justifyContent: 'center', padding: space.xs, borderRadius: radius.small },
  name: { textAlign: 'center' },
});
