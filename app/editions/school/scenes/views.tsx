/*
 * Lays out the scene editor and its lamp chooser on the shared pages. Both views only pass on what
 * their screen holds and send the user's actions back to its methods. The editor adds a dialog for
 * typing a level, which is there exactly as long as the screen's state has a typing entry.
 */
import { StyleSheet } from 'react-native';
import { TextField } from '../../../components/controls/TextField';
import { ConfirmDialog } from '../../../components/dialogs/ConfirmDialog';
import { space } from '../../../components/look/style';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { LivePage } from '../../../screens/common/live/LivePage';
import { ChooserPage } from '../../../screens/common/targets/ChooserPage';
import type { EducateSceneDetails } from './EducateSceneDetails';
import type { EducateSceneDevices } from './EducateSceneDevices';

export function EducateSceneDetailsView({ screen, state: { typing } }: ViewOf<EducateSceneDetails>) {
  // Serves as the field's label and begins the fault text. The dialog's button and the keyboard's
  // submit key both lead to confirmLevel, so the same check applies to either.
  const prompt = I18n.t('please_enter_Level');
  return (
    <LivePage title={screen.params.name} list={screen.list} onDone={screen.save} onChoose={screen.choose}>
      {typing && (
        <ConfirmDialog title={typing.row.name} onConfirm={screen.confirmLevel} onClose={screen.closeLevel}>
          <TextField
            label={prompt}
            titled
            unit="%"
            keyboardType="number-pad"
            value={typing.text}
            fault={typing.isRefused ? `${prompt} (0–100)` : undefined}
            onChange={screen.type}
            onSubmitEditing={screen.confirmLevel}
            autoFocus
            style={styles.field}
          />
        </ConfirmDialog>
      )}
    </LivePage>
  );
}

export const EducateSceneDevicesView = ({ screen }: ViewOf<EducateSceneDevices>) => (
  <ChooserPage title={screen.params.name} chooser={screen.chooser} onConfirm={screen.confirm} />
);

const styles = StyleSheet.create({ field: { marginHorizontal: space.l, marginTop: space.s } });
