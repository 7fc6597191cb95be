/*
 * Holds what is typed into the two password fields and hands both texts to onConfirm, from the
 * button or from submitting either field. It judges nothing itself: the caller checks the entry
 * and returns a fault, which is shown at the field it names.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { TextField } from '../../components/controls/TextField';
import { ConfirmDialog } from '../../components/dialogs/ConfirmDialog';
import { space } from '../../components/look/style';
import { I18n } from '../../core/I18n';
import type { TextKey } from '../../i18n/en';
import type { PasswordFault } from './AppSetting';

type Props = { fault?: PasswordFault; onConfirm: (old: string, password: string) => void; onClose: () => void };

/** Asks for the administrator's password and for the one that is to replace it. */
export function ChangePasswordDialog({ fault, onConfirm, onClose }: Props) {
  // The texts are kept apart from the fault, so they are still there after a refusal.
  const [typed, setTyped] = useState({ old: '', new: '' });
  const confirm = () => onConfirm(typed.old, typed.new);
  // Called as a plain function, not used as a component: one defined in here would be new on each
  // drawing, and its input would lose the focus with every letter.
  const field = (name: PasswordFault['field'], label: TextKey) => (
    <TextField
      label={I18n.t(label).trim()}
      titled
      secret
      placeholder={I18n.t('please_input_pwd')}
      value={typed[name]}
      onChange={text => setTyped({ ...typed, [name]: text })}
      onSubmitEditing={confirm}
      fault={fault?.field === name ? I18n.t(fault.text) : undefined}
      autoFocus={name === 'old'}
      style={styles.field}
    />
  );
  return (
    <ConfirmDialog title={I18n.t('update_pwd')} onConfirm={confirm} onClose={onClose}>
      {field('old', 'initial_password')}
      {field('new', 'new_password')}
    </ConfirmDialog>
  );
}

const styles = StyleSheet.create({ field: { marginHorizontal: space.l, marginTop: space.s } });
