import { ConfirmDialog } from '../../../components/dialogs/ConfirmDialog';
import { Row } from '../../../components/lists/Row';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { unitKey } from '../../../core/home/unitKey';
import { I18n } from '../../../core/I18n';
import type { TextKey } from '../../../i18n/en';
import { discOf, LampDisc } from '../cards/LampDisc';

type Props = {
  /** Nothing is shown without any. */
  rows: readonly ControlRow[];
  title?: TextKey;
  button?: TextKey;
  onClose: () => void;
  /** Where the button does more than the back key. */
  onButton?: () => void;
};

/** Lists the units that never confirmed what they were sent. */
export const FailedDialog = ({ rows, title = 'scene_fail', button = 'modal_txt3', onClose, onButton }: Props) =>
  rows.length > 0 && (
    <ConfirmDialog
      atBottom
      title={I18n.t(title)}
      confirm={I18n.t(button)}
      cancel={false}
      onConfirm={onButton ?? onClose}
      onClose={onClose}
    >
      {rows.map(row => (
        <Row key={unitKey(row)} label={row.name} picture={<LampDisc {...discOf(row)} />} />
      ))}
    </ConfirmDialog>
  );
