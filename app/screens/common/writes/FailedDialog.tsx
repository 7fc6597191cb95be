import { ConfirmDialog } from '../../../components/dialogs/ConfirmDialog';
import { Row } from '../../../components/lists/Row';
import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { unitKey } from '../../../core/home/unitKey';
import { I18n } from '../../../core/I18n';
import type { TextKey } from '../../../i18n/en';
import { curtainPicture, lampPicture, panelPicture } from '../cards/rowPicture';

const OPEN = 100;

function pictureOf(row: ControlRow) {
  if (row.apperanceType === constant.CURTAIN_TYPE) return curtainPicture({ ...row, level: OPEN });
  const isPanel = row.apperanceType === constant.SWITCH_TYPE || row.apperanceType === constant.SENSOR_TYPE;
  return isPanel ? panelPicture(row) : lampPicture(row);
}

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
        <Row key={unitKey(row)} label={row.name} picture={pictureOf(row)} />
      ))}
    </ConfirmDialog>
  );
