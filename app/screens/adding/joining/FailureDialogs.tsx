import { ConfirmDialog } from '../../../components/dialogs/ConfirmDialog';
import { I18n } from '../../../core/I18n';
import type { TextKey } from '../../../i18n/en';

type Closes = { onClose: () => void };

export const AddFailedDialog = ({ reason, onSearch, onClose }: Closes & { reason: TextKey; onSearch: () => void }) => (
  <ConfirmDialog text={I18n.t(reason)} confirm={I18n.t('search_again')} onConfirm={onSearch} onClose={onClose} />
);

/** The device has turned out to be of a kind that isn't added here. */
export const WrongKindDialog = ({ text, onClose }: Closes & { text: string }) => (
  <ConfirmDialog text={text} confirm={I18n.t('close')} cancel={false} onConfirm={onClose} onClose={onClose} />
);
