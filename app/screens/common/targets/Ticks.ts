import type { ControlRow } from '../../../core/home/deviceTypes';
import { isWholeHome } from '../../../core/home/rooms';
import { unitKey } from '../../../core/home/unitKey';
import type { ChooserTable } from './chooserTable';
import { type KindList, listedRows, type Section } from './sections';
import { distinct, idKey, isUserGroup } from './targets';

/**
 * The ticks of a chooser: keys of units, groups and rooms. They are kept apart from the rows, which come anew with
 * every report. A row also counts as ticked while its room or the whole home stands for it.
 */
export class Ticks {
  readonly keys: Set<string>;

  constructor(
    private readonly table: ChooserTable,
    keys: Iterable<string> = [],
  ) {
    this.keys = new Set(keys);
  }

  /** Every tick asks for the keys of all rows: each is put together once. */
  private readonly rowKeys = new WeakMap<ControlRow, string>();

  keyOf(row: ControlRow) {
    let key = this.rowKeys.get(row);
    if (key === undefined) {
      key = (this.table.keyOf ?? unitKey)(row);
      this.rowKeys.set(row, key);
    }
    return key;
  }

  private get roomTick() {
    return this.table.roomTick ?? 'rows';
  }

  private has = (target: ControlRow | undefined) => target !== undefined && this.keys.has(unitKey(target));

  /** The whole home stands for everything in the list. */
  private isAllTaken = ({ all }: KindList) => this.table.allTick === 'target' && this.has(all);

  /** The ticked rooms that stand for a row. */
  private roomsOver(row: ControlRow) {
    if (this.roomTick === 'apart') return [];
    return row.group.filter(id => !isUserGroup(id) && !isWholeHome(id) && this.keys.has(idKey(id)));
  }

  hasRow(row: ControlRow, list: KindList) {
    return this.keys.has(this.keyOf(row)) || this.isAllTaken(list) || this.roomsOver(row).length > 0;
  }

  hasSection({ room, rows }: Section, list: KindList) {
    if (this.has(room) || this.isAllTaken(list)) return true;
    return (!room || this.roomTick === 'rows') && rows.length > 0 && rows.every(row => this.hasRow(row, list));
  }

  hasAll(list: KindList) {
    if (this.table.allTick !== 'rows') return this.has(list.all);
    return list.sections.every(({ rows }) => rows.every(row => this.hasRow(row, list)));
  }

  private mark(rows: readonly ControlRow[], isOn: boolean) {
    for (const row of rows) {
      if (!isOn) this.keys.delete(this.keyOf(row));
      else if (!this.table.refuses?.(row)) this.keys.add(this.keyOf(row));
    }
  }

  /** Something of the whole home is unticked: the rest stays, room by room. */
  private splitAll(list: KindList) {
    if (!list.all || !this.isAllTaken(list)) return;
    this.keys.delete(unitKey(list.all));
    for (const section of list.sections) this.markSection(section, true);
  }

  private markSection({ room, rows }: Section, isOn: boolean) {
    const isTarget = room !== undefined && this.roomTick !== 'rows';
    if (room && isOn && isTarget) this.keys.add(unitKey(room));
    else if (room) this.keys.delete(unitKey(room));
    if (!isTarget || this.roomTick === 'target') this.mark(rows, isOn && !isTarget);
  }

  private clearSingleRows(list: KindList, but?: Section) {
    const { roomClears } = this.table;
    if (!roomClears) return;
    const rows = list.sections.flatMap(section => (section === but ? [] : section.rows));
    this.mark(roomClears === 'units' ? rows.filter(({ isGroup }) => !isGroup) : rows, false);
  }

  setRow(row: ControlRow, list: KindList, isOn: boolean) {
    if (isOn && row.isGroup && this.table.oneGroup) {
      this.mark(
        listedRows(list).filter(({ isGroup }) => isGroup),
        false,
      );
    }
    if (!isOn) {
      this.splitAll(list);
      for (const key of this.roomsOver(row).map(idKey)) {
        this.keys.delete(key);
        this.mark(list.sections.find(({ id }) => id === key)?.rows ?? [], true);
      }
    }
    this.mark([row], isOn);
  }

  setSection(section: Section, list: KindList, isOn: boolean) {
    if (!isOn) this.splitAll(list);
    if (section.room) this.clearSingleRows(list, section);
    this.markSection(section, isOn);
  }

  setAll(list: KindList, isOn: boolean) {
    const { allTick } = this.table;
    if (allTick === 'apart') this.clearSingleRows(list);
    else for (const section of list.sections) this.markSection(section, isOn && allTick === 'rows');
    if (!list.all || allTick === 'rows') return;
    if (isOn) this.keys.add(unitKey(list.all));
    else this.keys.delete(unitKey(list.all));
  }

  /** The ticked units and groups, also those that a room or the whole home stands for. */
  rows(list: KindList): ControlRow[] {
    const listed = listedRows(list).filter(row => this.hasRow(row, list));
    const all = this.isAllTaken(list) ? [...listed, ...list.unlisted] : listed;
    return this.table.inEachRoom ? distinct(all) : all;
  }

  /** The same in as few targets as can be: the whole home, rooms, and the rows that none of them stands for. */
  targets(list: KindList): ControlRow[] {
    const all = this.has(list.all) ? [...list.allTargets] : [];
    if (this.isAllTaken(list)) return all;
    const rest = list.sections.flatMap(section => {
      const room = section.room && this.hasSection(section, list) ? [section.room] : [];
      if (room.length > 0 && this.roomTick !== 'apart') return room;
      const isSingle = (row: ControlRow) => this.keys.has(this.keyOf(row)) && this.roomsOver(row).length === 0;
      return [...room, ...section.rows.filter(isSingle)];
    });
    return distinct([...all, ...rest]);
  }
}
