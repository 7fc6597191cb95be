import { memo, type ReactNode } from 'react';
import type { Palette } from '../../../components/look/palette';
import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { isOffline } from '../../../core/home/reach';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { CurtainIconUtil } from '../../../core/theme/CurtainIconUtil';
import type { Curtains } from '../../../devices/curtainControl';
import { hasColours, shownName } from '../openRow';
import { cardHeight } from './CardHead';
import { CurtainCard } from './CurtainCard';
import { discOf } from './LampDisc';
import { LightCard } from './LightCard';
import { LinkCard } from './LinkCard';

/** What happens when a row is used. */
export type RowActions = {
  switchLight: (row: ControlRow) => void;
  dimLight: (row: ControlRow, percent: number, isFinal: boolean) => void;
  openColours: (row: ControlRow) => void;
  openPanel: (row: ControlRow) => void;
  openSensor: (row: ControlRow) => void;
  moveCurtain: (curtains: Curtains, percent: number) => void;
  drawCurtain: (curtains: Curtains, isOpen: boolean) => void;
  stopCurtain: (curtains: Curtains) => void;
  /** Without these two a card has no button for blades, and no menu. */
  openBlades?: (row: ControlRow) => void;
  openMenu?: (row: ControlRow) => void;
};

const isPanel = ({ apperanceType }: ControlRow) => apperanceType === constant.SWITCH_TYPE;
const isSensor = ({ apperanceType }: ControlRow) => apperanceType === constant.SENSOR_TYPE;
export const isCurtain = ({ apperanceType }: ControlRow) => apperanceType === constant.CURTAIN_TYPE;
/** What is out of reach has no level to tell, unless a screen knows which one it is to have. */
export const levelOf = (row: Pick<ControlRow, 'isLine' | 'level'>) =>
  isOffline(row) && row.level === 0 ? undefined : row.level;
export const canDim = ({ isHsl, isCtl, isLevel }: ControlRow) => isHsl || isCtl || isLevel;

export const rowHeight = (row: ControlRow) =>
  cardHeight(isCurtain(row) || (!isPanel(row) && !isSensor(row) && (canDim(row) || hasColours(row))));

type Props = {
  row: ControlRow;
  actions: RowActions;
  /** At the lower edge of a lamp's or curtain's card. */
  foot?: ReactNode;
  /** These two have the row drawn again when the theme or the language changes. */
  colours: Palette;
  language: string;
};

/** One device or group of the list; it is drawn again only when its record is another one. */
export const DeviceRow = memo(({ row, actions, foot }: Props) => {
  const head = { name: shownName(row), ...discOf(row) };
  if (isPanel(row)) return <LinkCard {...head} onPress={() => actions.openPanel(row)} />;
  if (isSensor(row)) return <LinkCard {...head} onPress={() => actions.openSensor(row)} />;
  if (isCurtain(row)) return <CurtainRow foot={foot} row={row} actions={actions} />;
  return (
    <LightCard
      foot={foot}
      {...head}
      isOn={row.onOff}
      level={levelOf(row)}
      onSwitch={() => actions.switchLight(row)}
      onHold={actions.openMenu && (() => actions.openMenu?.(row))}
      onDim={canDim(row) ? (percent, isFinal) => actions.dimLight(row, percent, isFinal) : undefined}
      onColours={hasColours(row) ? () => actions.openColours(row) : undefined}
    />
  );
});
DeviceRow.displayName = 'DeviceRow';

function CurtainRow({ row, actions, foot }: Pick<Props, 'row' | 'actions' | 'foot'>) {
  const { isGroup, pid, cid } = row;
  const hasBlades = !isGroup && DeviceFunctionByPidCidUtil.isSulmaCurtain(pid, cid);
  const openBlades = actions.openBlades && (() => actions.openBlades?.(row));
  return (
    <CurtainCard
      foot={foot}
      name={shownName(row)}
      {...discOf(row)}
      pictures={[CurtainIconUtil.initOnImg(pid, cid), CurtainIconUtil.initOffImg(pid, cid)]}
      position={levelOf(row)}
      onMove={percent => actions.moveCurtain(row, percent)}
      onDraw={isOpen => actions.drawCurtain(row, isOpen)}
      onStop={() => actions.stopCurtain(row)}
      onPress={hasBlades || isOffline(row) ? openBlades : undefined}
      onHold={actions.openMenu && (() => actions.openMenu?.(row))}
      onBlades={hasBlades ? openBlades : undefined}
    />
  );
}
