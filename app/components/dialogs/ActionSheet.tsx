/*
 * Shows a list of actions in a Dialog at the lower edge, with a last row that only closes it. The
 * sheet keeps no state: the caller draws it and takes it away in `onClose`, and what an action
 * does is left to its own `onPress`.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { I18n } from '../../core/I18n';
import type { PictureName } from '../../core/theme/pictures';
import { Touch } from '../controls/Touch';
import { Label } from '../look/Label';
import { Picture } from '../look/Picture';
import { palette } from '../look/palette';
import { space } from '../look/style';
import { Dialog } from './Dialog';

export type Action = {
  /**
   * Also the key of its row, so no two actions of one sheet may share it.
   */
  label: string;
  picture?: PictureName;
  /** The action can't be undone. */
  warns?: boolean;
  onPress: () => void;
};

type Props = { title: string; actions: Action[]; onClose: () => void };

/** A menu at the lower edge. It closes before the chosen action runs, so that the action can open a dialog. */
export function ActionSheet({ title, actions, onClose }: Props) {
  const { warn, text, line } = palette();
  // One picture is enough to give every row the picture's column, so that the labels stay in line.
  const hasPictures = actions.some(({ picture }) => picture);
  return (
    <Dialog title={title} onClose={onClose} atBottom>
      <ScrollView role="menu" aria-label={title} bounces={false} style={styles.list}>
        {actions.map(action => (
          <Touch
            key={action.label}
            label={action.label}
            role="menuitem"
            style={styles.action}
            onPress={() => {
              // If both calls set the same state of the caller, the later one wins. In the other
              // order, closing would take away the dialog that the action has just opened.
              onClose();
              action.onPress();
            }}
          >
            {hasPictures && (
              <View style={styles.picture}>
                {action.picture && <Picture name={action.picture} colour={action.warns ? warn : text} />}
              </View>
            )}
            <Label colour={action.warns ? 'warn' : 'text'} style={styles.text}>
              {action.label}
            </Label>
          </Touch>
        ))}
        <Touch
          label={I18n.t('modal_txt3')}
          role="menuitem"
          style={[styles.action, styles.cancel, { borderColor: line }]}
          onPress={onClose}
        >
          <Label colour="muted">{I18n.t('modal_txt3')}</Label>
        </Touch>
      </ScrollView>
    </Dialog>
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 0 },
  action: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.xl },
  cancel: { justifyContent: 'center', marginTop: space.s, borderTopWidth: StyleSheet.hairlineWidth },
  picture: { width: 24 },
  text: { flex: 1 },
});
