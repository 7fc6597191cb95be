/*
 * Two dialogs for devices that run on batteries: one lists those just found, the other shows how
 * far a panel's set-up has come. Both get their data from the adding state and keep none
 * themselves. They share the hint on waking a device, as one that sleeps doesn't answer.
 */
import { StyleSheet, View } from 'react-native';
import { DialogButtons } from '../../components/ConfirmDialog';
import { Dialog } from '../../components/Dialog';
import { Label } from '../../components/Label';
import { Progress } from '../../components/Progress';
import { Row } from '../../components/Row';
import { space } from '../../components/style';
import type { ScanDataEntry } from '../../core/deviceTypes';
import { I18n } from '../../core/I18n';
import type { ButtonProgress } from './AddingPage';

const WakeHint = () => (
  <Label colour="muted" style={styles.hint}>
    {`${I18n.t('remote_tips1')}\n${I18n.t('remote_tips2')}`}
  </Label>
);

/**
 * BatterySearch stores a device before it adds it to `found`, so there is nothing left to confirm
 * and both ways out simply close.
 */
type FoundProps = { found: readonly ScanDataEntry[]; onClose: () => void };

/** The battery devices that the home has just got to know. */
export const FoundBatteriesDialog = ({ found, onClose }: FoundProps) => (
  <Dialog title={I18n.t('find')} onClose={onClose} atBottom>
    <WakeHint />
    {found.map(({ btAddr }) => (
      <Row key={btAddr} label={btAddr} />
    ))}
    <DialogButtons cancel={false} onConfirm={onClose} onClose={onClose} />
  </Dialog>
);

type ProgressProps = { progress: ButtonProgress; onClose: () => void };

/** How far the buttons of a new panel are set up. */
export const PanelButtonsDialog = ({ progress, onClose }: ProgressProps) => {
  // The bar takes a fraction: 2 done of a `count` of 4 gives 0.5. `count` has to be above zero for
  // that.
  const { done, count, isSilent } = progress;
  // The hint's place is drawn even while the panel answers; only the text within it comes and goes
  // with `isSilent`.
  return (
    <Dialog title={I18n.t('panel_buttons')} onClose={onClose} atBottom>
      <Progress label={I18n.t('panel_buttons')} value={done / count} />
      <View style={styles.place}>{isSilent && <WakeHint />}</View>
      <DialogButtons confirm={I18n.t('modal_txt3')} cancel={false} onConfirm={onClose} onClose={onClose} />
    </Dialog>
  );
};

const styles = StyleSheet.create({
  hint: { padding: space.l, textAlign: 'center' },
  /** So that the dialog doesn't jump. */
  place: { minHeight: 76 },
});
