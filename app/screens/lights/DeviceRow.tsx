/*
 * Turns one row of the list into its card. Panels and sensors get a LinkCard that opens them;
 * other rows get a LightCard with a switch, a menu and, where the row allows it, dimming and
 * colours. What a press does is left to the actions handed in, and rowHeight gives the height of a
 * row without drawing it.
 */
import { memo } from 'react';
import { lampColour } from '../../components/lampColour';
import type { Palette } from '../../components/palette';
import { constant } from '../../core/constant';
import type { ControlRow } from '../../core/deviceTypes';
import { cardHeight } from './CardHead';
import { LightCard } from './LightCard';
import { LinkCard } from './LinkCard';
import { hasColours, shownName } from './openRow';
import { lampPicture, panelPicture } from './rowPicture';

/** What happens when a row is used. */
export type RowActions = {
  switchLight: (row: ControlRow) => void;
  dimLight: (row: ControlRow, percent: number, isFinal: boolean) => void;
  openColours: (row: ControlRow) => void;
  openPanel: (row: ControlRow) => void;
  openSensor: (row: ControlRow) => void;
  openMenu: (row: ControlRow) => void;
};

const isPanel = ({ apperanceType }: ControlRow) => apperanceType === constant.SWITCH_TYPE;
const isSensor = ({ apperanceType }: ControlRow) => apperanceType === constant.SENSOR_TYPE;
const canDim = ({ isHsl, isCtl, isLevel }: ControlRow) => isHsl || isCtl || isLevel;

/**
 * Has to follow the conditions of DeviceRow, or the list reckons with a wrong height. A light that
 * can dim or has colours takes 64 + 44 and the gap; a panel or sensor takes 64 and the gap.
 */
export const rowHeight = (row: ControlRow) =>
  cardHeight(!isPanel(row) && !isSensor(row) && (canDim(row) || hasColours(row)));

type Props = {
  row: ControlRow;
  /**
   * memo compares props by identity, so this must stay the same object between drawings; a new one
   * would draw every row again.
   */
  actions: RowActions;
  /** These two have the row drawn again when the theme or the language changes. */
  colours: Palette;
  language: string;
};

/** One device or group of the list; it is drawn again only when its record is another one. */
export const DeviceRow = memo(({ row, actions }: Props) => {
  // Only 0 counts as offline; an undefined isLine doesn't.
  const head = { name: shownName(row), isOffline: row.isLine === 0 };
  if (isPanel(row)) return <LinkCard {...head} picture={panelPicture(row)} onPress={() => actions.openPanel(row)} />;
  if (isSensor(row)) return <LinkCard {...head} picture={panelPicture(row)} onPress={() => actions.openSensor(row)} />;
  return (
    <LightCard
      {...head}
      picture={lampPicture(row)}
      light={row.onOff ? lampColour(row) : undefined}
      isOn={row.onOff}
      level={row.level}
      onSwitch={() => actions.switchLight(row)}
      onHold={() => actions.openMenu(row)}
      onDim={canDim(row) ? (percent, isFinal) => actions.dimLight(row, percent, isFinal) : undefined}
      onColours={hasColours(row) ? () => actions.openColours(row) : undefined}
    />
  );
});
// The arrow function inside memo has no name of its own for developer tools to show.
DeviceRow.displayName = 'DeviceRow';
