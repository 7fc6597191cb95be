/*
 * Holds the typed password and hands it to the caller at the button or at the keyboard's submit
 * key. The caller decides, and answers a wrong entry by passing `fault`, which shows only while
 * the field still holds the refused text.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { TextField } from '../../../components/controls/TextField';
import { ConfirmDialog } from '../../../components/dialogs/ConfirmDialog';
import { space } from '../../../components/look/style';
import { I18n } from '../../../core/I18n';

type Props = {
  title: string;
  placeholder: string;
  /** What was wrong with the last one. */
  fault?: string;
  onConfirm: (password: string) => void;
  onClose: () => void;
};

/** Asks for a password. It stays open until the caller takes it away. */
export function PasswordDialog({ title, placeholder, fault, onConfirm, onClose }: Props) {
  const [password, setPassword] = useState('');
  // After a refused 'abc' the fault disappears at 'abcd' and returns with 'abc'. Both texts start
  // empty, so a fault given at the opening shows at once.
  const [refused, setRefused] = useState('');
  const confirm = () => {
    setRefused(password);
    onConfirm(password);
  };
  return (
    <ConfirmDialog title={title} onConfirm={confirm} onClose={onClose}>
      <TextField
        label={I18n.t('add_home_txt4')}
        placeholder={placeholder}
        secret
        value={password}
        onChange={setPassword}
        onSubmitEditing={confirm}
        fault={password === refused ? fault : undefined}
        autoFocus
        style={styles.field}
      />
    </ConfirmDialog>
  );
}

const styles = StyleSheet.create({ field: { marginHorizontal: space.l, marginTop: space.s } });
