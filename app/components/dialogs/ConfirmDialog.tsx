import { ScrollView, StyleSheet, View } from 'react-native';
import { I18n } from '../../core/I18n';
import { Button } from '../controls/Button';
import { Label } from '../look/Label';
import { space } from '../look/style';
import { Dialog, type DialogProps } from './Dialog';

type ButtonsProps = {
  /** "Confirm" when absent. */
  confirm?: string;
  /** "Cancel" when absent; false leaves the button out. */
  cancel?: string | false;
  /** The action can't be undone. */
  warns?: boolean;
  disabled?: boolean;
  onConfirm: () => void;
  /** Where the second button is an answer, and not just a way out. */
  onCancel?: () => void;
  onClose: () => void;
};

/** The lower end of a dialog. */
export const DialogButtons = ({
  confirm,
  cancel,
  warns,
  disabled,
  onConfirm,
  onClose,
  onCancel = onClose,
}: ButtonsProps) => (
  <View style={styles.buttons}>
    {cancel !== false && (
      <Button kind="plain" label={cancel ?? I18n.t('modal_txt3')} onPress={onCancel} style={styles.button} />
    )}
    <Button
      kind={warns ? 'warn' : 'main'}
      label={confirm ?? I18n.t('modal_txt2')}
      disabled={disabled}
      onPress={onConfirm}
      style={styles.button}
    />
  </View>
);

/** Asks before something happens. The caller takes it away in `onConfirm` as in `onClose`. */
export const ConfirmDialog = ({
  title,
  text,
  atBottom,
  insists,
  children,
  ...buttons
}: DialogProps & ButtonsProps & { title?: string; text?: string }) => (
  <Dialog title={title} label={title ?? text ?? ''} atBottom={atBottom} insists={insists} onClose={buttons.onClose}>
    <ScrollView style={styles.body} bounces={false} keyboardShouldPersistTaps="handled">
      {!!text && <Label style={[styles.text, !title && styles.first]}>{text}</Label>}
      {children}
    </ScrollView>
    <DialogButtons {...buttons} />
  </Dialog>
);

const styles = StyleSheet.create({
  body: { flexGrow: 0, flexShrink: 1 },
  text: { paddingHorizontal: space.l, paddingVertical: space.m, textAlign: 'center' },
  first: { paddingTop: space.xl },
  buttons: { flexDirection: 'row', gap: space.m, padding: space.l },
  button: { flex: 1 },
});
