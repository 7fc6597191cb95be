import { ScrollView, StyleSheet, View } from 'react-native';
import { Progress } from '../../../components/controls/Progress';
import { DialogButtons } from '../../../components/dialogs/ConfirmDialog';
import { Dialog } from '../../../components/dialogs/Dialog';
import { Row } from '../../../components/lists/Row';
import { Label } from '../../../components/look/Label';
import { space } from '../../../components/look/style';
import type { ScanDataEntry } from '../../../core/home/deviceTypes';
import { I18n } from '../../../core/I18n';
import type { AddingHost } from '../AddingHost';
import type { ButtonProgress } from '../AddingPage';
import { deviceLook } from '../deviceLook';

const WakeHint = ({ isSensor = false }) => (
  <Label colour="muted" style={styles.hint}>
    {I18n.t(isSensor ? 'wake_sensor_hint' : 'wake_panel_hint')}
  </Label>
);

type FoundProps = { kind: AddingHost['kind']; found: readonly ScanDataEntry[]; onClose: () => void };

/** The battery devices that the home has just got to know. */
export const FoundBatteriesDialog = ({ kind, found, onClose }: FoundProps) => (
  <Dialog title={I18n.t('find')} onClose={onClose} atBottom>
    <WakeHint isSensor={kind === 'sensor'} />
    <ScrollView bounces={false} style={styles.found}>
      {found.map(device => {
        const look = deviceLook({ ...device, isLit: false }, kind);
        return <Row key={device.btAddr} label={look.kind} note={device.btAddr} picture={look.picture} />;
      })}
    </ScrollView>
    <DialogButtons cancel={false} onConfirm={onClose} onClose={onClose} />
  </Dialog>
);

type ProgressProps = { progress: ButtonProgress; onClose: () => void };

/** How far the buttons of a new panel are set up. */
export const PanelButtonsDialog = ({ progress, onClose }: ProgressProps) => {
  const { done, count, isSilent } = progress;
  return (
    <Dialog title={I18n.t('panel_buttons')} onClose={onClose} atBottom>
      <Progress label={I18n.t('panel_buttons')} value={done / count} />
      <View style={styles.place}>{isSilent && <WakeHint />}</View>
      <DialogButtons confirm={I18n.t('modal_txt3')} cancel={false} onConfirm={onClose} onClose={onClose} />
    </Dialog>
  );
};

const styles = StyleSheet.create({
  found: { flexGrow: 0, flexShrink: 1 },
  hint: { padding: space.l, textAlign: 'center' },
  /** So that the dialog doesn't jump. */
  place: { minHeight: 76 },
});
