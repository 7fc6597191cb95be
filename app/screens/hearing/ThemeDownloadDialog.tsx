import { StyleSheet, View } from 'react-native';
import { ProgressRing } from '../../components/controls/Progress';
import { DialogButtons } from '../../components/dialogs/ConfirmDialog';
import { Dialog } from '../../components/dialogs/Dialog';
import { space } from '../../components/look/style';
import { I18n } from '../../core/I18n';

/** How far the pictures of a theme have arrived, from 0 to 1. Closing it doesn't stop them. */
export function ThemeDownloadDialog({ progress, onClose }: { progress: number; onClose: () => void }) {
  const title = I18n.t('theme_download_tips1');
  return (
    <Dialog title={title} insists onClose={onClose}>
      <View style={styles.ring}>
        <ProgressRing label={title} value={progress} />
      </View>
      <DialogButtons confirm={I18n.t('close')} cancel={false} onConfirm={onClose} onClose={onClose} />
    </Dialog>
  );
}

const styles = StyleSheet.create({ ring: { padding: space.xl } });
