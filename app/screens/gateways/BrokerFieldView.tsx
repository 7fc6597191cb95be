import { TextField } from '../../components/controls/TextField';
import { I18n } from '../../core/I18n';
import type { TextKey } from '../../i18n/en';
import type { BrokerField } from './BrokerField';

export const BrokerFieldView = ({ broker, label, hint }: { broker: BrokerField; label: TextKey; hint: TextKey }) => (
  <TextField
    label={I18n.t(label)}
    titled
    placeholder={I18n.t(hint)}
    clearable
    literal
    keyboardType="url"
    value={broker.text}
    fault={broker.fault}
    onChange={broker.type}
  />
);
