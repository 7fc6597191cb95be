import { BleUtil } from '../../../core/ble/BleUtil';
import type { ControlRow } from '../../../core/home/deviceTypes';
import type { NetEntry, RoomEntry, UnitKind } from '../../../core/home/homeTypes';
import { roomsOfKind } from '../../../core/home/rooms';
import type { TextKey } from '../../../i18n/en';
import type { Folding, TargetRef } from './targets';

/** The text that tells the user why not; nothing when all is well. */
type Refusal = TextKey | false | undefined;

/** The captions of rows without a room, in their order. */
export const HOMELESS = ['devices_no_rooms', 'not_configured', 'room0'] as const;

/** What a screen says about its chooser. Whatever it leaves out is as in a plain choice of lamps by rooms. */
export type ChooserTable = Folding & {
  // What is listed

  /** Where the units come from; `controlUnits` unless told. */
  units?: (net: NetEntry) => readonly ControlRow[];
  /** Which of them are offered, on their own or through their group. */
  offers?: (unit: ControlRow) => boolean;
  /** Which rows are listed, once groups stand for their units. */
  lists?: (row: ControlRow) => boolean;
  order?: (a: ControlRow, b: ControlRow) => number;

  // Where it is listed

  /** A tab for each; lamps unless told. */
  kinds?: readonly UnitKind[];
  /** The kinds follow each other in one list. */
  inOneList?: boolean;
  /** Units of every kind stand together, in the rooms of the first. */
  mixesKinds?: boolean;
  /** A last tab, in which one scene is chosen in place of targets. It opens first when a scene is chosen already. */
  scenes?: { chosen?: number };
  /** The rooms of a kind in their order; `roomsById` unless told. */
  rooms?: (net: NetEntry, kind: UnitKind) => readonly RoomEntry[];
  /** A row stands in each of its rooms, not only in the first. */
  inEachRoom?: boolean;
  /** Rows without a room are listed before the rooms. Otherwise they are reached only through "All devices". */
  listsHomeless?: boolean;
  /** The caption under which such a row stands; unless told, by whether it is in any group at all. */
  homelessUnder?: (row: ControlRow) => (typeof HOMELESS)[number];
  /** In place of rooms: one flat list, or several under captions. */
  parts?: (rows: readonly ControlRow[]) => readonly { caption?: TextKey; rows: readonly ControlRow[] }[];

  // What a tick means

  /**
   * - `rows`, unless told: a room's tick is that of all its rows.
   * - `target`: the room is itself the target, and stands for its rows.
   * - `apart`: the room is a target, and has nothing to do with the ticks of its rows.
   */
  roomTick?: 'rows' | 'target' | 'apart';
  /**
   * Without it there is no "All devices".
   * - `rows`: its tick is that of all listed rows.
   * - `target`: the whole home is itself the target, and stands for everything of its kind.
   * - `apart`: one target among others.
   */
  allTick?: 'rows' | 'target' | 'apart';
  /** In place of "All devices". */
  allLabel?: TextKey;
  /** Pressing a room takes the ticks from the single rows, or only from the single units, of the other rooms. */
  roomClears?: 'rows' | 'units';
  /** Ticking a group unticks every other group. */
  oneGroup?: boolean;
  /** Rows with the same key are ticked together. */
  keyOf?: (row: ControlRow) => string;

  /**
   * What is ticked at first: units, groups and rooms by name, which keep a row also while they are offline, in a group
   * or in no room; or the rows that a test picks when they first appear.
   */
  chosen?: readonly TargetRef[] | ((row: ControlRow) => boolean);

  // What is refused

  /** Asked before a row or a room is ticked. */
  refuses?: (row: ControlRow) => Refusal;
  /** Asked of the whole choice at the end. */
  limit?: (targets: readonly ControlRow[]) => Refusal;
  /** The choice must not be empty. */
  needsChoice?: boolean;

  /** What a press on a row's picture does in place of switching it; false: nothing. */
  identify?: ((row: ControlRow) => void) | false;
};

/** Units may still be in rooms that another theme, or another phone's, has for their kind. */
function roomsHolding(net: NetEntry, kind: UnitKind) {
  const usual = roomsOfKind(net, kind);
  const held = new Set(net.devices.filter(unit => unit.apperanceType === kind).flatMap(({ group }) => group));
  return [...usual, ...net.rooms.filter(room => held.has(Number(room.roomId)) && !usual.includes(room))];
}

export const roomsById = (net: NetEntry, kind: UnitKind) => roomsHolding(net, kind).sort((a, b) => a.roomId - b.roomId);

/** As the user has sorted them. */
export const roomsBySort = (net: NetEntry, kind: UnitKind) => roomsHolding(net, kind).sort(BleUtil.dataSort);

/** The same rooms, one of them at the top. */
export const withFirst = (rooms: readonly RoomEntry[], roomId: number | undefined) => [
  ...rooms.filter(room => room.roomId === roomId),
  ...rooms.filter(room => room.roomId !== roomId),
];

export const byName = (a: ControlRow, b: ControlRow) => (a.name < b.name ? -1 : Number(a.name > b.name));
