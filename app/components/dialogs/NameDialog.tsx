import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { nameFault } from '../../core/ble/names';
import { I18n } from '../../core/I18n';
import { TextField } from '../controls/TextField';
import { space } from '../look/style';
import { ConfirmDialog } from './ConfirmDialog';

type Props = {
  title: string;
  /** The name so far. */
  value?: string;
  placeholder?: string;
  /** The most that a device can store, in bytes of UTF-8. Without it any text is a name. */
  maxBytes?: number;
  /** Called with a name that may be stored; what is wrong with a bad one stands at the field. */
  onSave: (name: string) => void;
  /** Told what was typed, for a caller that offers it again. */
  onClose: (name: string) => void;
};

export function NameDialog({ title, value = '', placeholder, maxBytes, onSave, onClose }: Props) {
  const [name, setName] = useState(value);
  const [isRefused, setRefused] = useState(false);
  const fault = maxBytes === undefined ? undefined : nameFault(name, maxBytes);
  const save = () => {
    if (fault) setRefused(true);
    else onSave(name);
  };
  return (
    <ConfirmDialog title={title} onConfirm={save} onClose={() => onClose(name)}>
      <TextField
        label={placeholder ?? I18n.t('add_home_txt2')}
        value={name}
        onChange={setName}
        onSubmitEditing={save}
        fault={isRefused ? fault : undefined}
        autoFocus
        style={styles.field}
      />
    </ConfirmDialog>
  );
}

const styles = StyleSheet.create({ field: { marginHorizontal: space.l, marginTop: space.s } });
