import { Touch } from '../controls/Touch';
import { RowContent, type RowProps, rowName, rowStyle } from './Row';
import { Tick } from './Tick';

type Props = Omit<RowProps, 'right' | 'onPress'> & {
  checked: boolean;
  /** Only one row of the list can be checked. */
  single?: boolean;
  onPress: () => void;
};

/** A row that is chosen by pressing it. */
export const CheckRow = ({ checked, single, onPress, onLongPress, disabled, ...content }: Props) => (
  <Touch
    label={rowName(content)}
    role={single ? 'radio' : 'checkbox'}
    checked={checked}
    disabled={disabled}
    onPress={onPress}
    onLongPress={onLongPress}
    style={rowStyle}
  >
    <RowContent {...content} right={<Tick checked={checked} single={single} />} />
  </Touch>
);
