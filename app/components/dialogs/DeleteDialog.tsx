import { I18n } from '../../core/I18n';
import { ConfirmDialog } from './ConfirmDialog';

type Props = {
  /** Its name, or how many. */
  what?: string;
  /** "Are you sure you want to delete?" when absent. */
  question?: string;
  onConfirm: () => void;
  onCancel?: () => void;
  onClose: () => void;
};

/** Asks before something is deleted for good, and says what. */
export const DeleteDialog = ({ what, question = I18n.t('modal_txt1'), ...buttons }: Props) => (
  <ConfirmDialog {...buttons} title={question} text={what} warns />
);
