import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import type { NetEntry, UnitKind } from '../../../core/home/homeTypes';
import { isWholeHome } from '../../../core/home/rooms';
import { unitKey } from '../../../core/home/unitKey';
import { I18n } from '../../../core/I18n';
import { wholeHome } from '../../../mesh/units/units';
import { type ChooserTable, HOMELESS, roomsById } from './chooserTable';
import { absentUnits, controlUnits, foldGroups, idKey, isUserGroup, panelLoads, roomKindOf, roomRow } from './targets';

export type Section = {
  /** Tells it from the others of its list. */
  id: string;
  name?: string;
  /**
   * The room as a target; the rows without a room and the parts of a flat list have none. Nor have curtains in a room of
   * lamps, where the commerce edition puts them: the lamps would go with them.
   */
  room?: ControlRow;
  /** Its heading can be ticked. */
  hasTick: boolean;
  rows: readonly ControlRow[];
};

/** All that is offered of one kind. */
export type KindList = {
  kind: UnitKind;
  /** The whole home as a target, where the chooser has "All devices" and there is anything in it. */
  all?: ControlRow;
  /** What that target takes: itself, and whatever of its kind it doesn't reach. */
  allTargets: readonly ControlRow[];
  sections: readonly Section[];
  /** The rows that no section holds. */
  unlisted: readonly ControlRow[];
};

export type Offer = { units: readonly ControlRow[]; lists: readonly KindList[] };

/** The keys of targets that must not vanish from the list. */
type Kept = {
  /** What is ticked, or was at the start: also when it is offline, or the load of a panel. */
  ticked: ReadonlySet<string>;
  /** What was given by name: also when it is in a group or in no room. */
  named: ReadonlySet<string>;
};

const { CURTAIN_TYPE } = constant;

const isAmongLamps = (roomId: number) => roomId < constant.LIGHT_GROUP_NUM;

function offeredUnits(net: NetEntry, table: ChooserTable, { ticked }: Kept) {
  const all = (table.units ?? controlUnits)(net);
  const offered = table.offers ? all.filter(table.offers) : all;
  if (ticked.size === 0) return offered;

  const absent = [...absentUnits(net), ...panelLoads(net)].filter(
    unit => ticked.has(unitKey(unit)) || unit.group.some(id => isUserGroup(id) && ticked.has(idKey(id))),
  );
  if (absent.length === 0) return offered;
  const known = new Set(all.map(unitKey));
  return [...offered, ...absent.filter(unit => !known.has(unitKey(unit)))];
}

function offeredRows(net: NetEntry, units: readonly ControlRow[], table: ChooserTable, { named }: Kept) {
  const rows = foldGroups(net, units, table);
  const inGroups = units.filter(unit => unit.group.some(isUserGroup) && named.has(unitKey(unit)));
  const all = inGroups.length === 0 ? rows : [...new Set([...rows, ...inGroups])];
  const listed = table.lists ? all.filter(table.lists) : all;
  return table.order ? listed.sort(table.order) : listed;
}

type Placing = { net: NetEntry; table: ChooserTable; kept: Kept; kind: UnitKind; units: readonly ControlRow[] };

function byRooms(rows: readonly ControlRow[], { net, table, kept, kind, units }: Placing) {
  const rooms = (table.rooms ?? roomsById)(net, kind)
    .map(({ roomId, name }) => ({ roomId: Number(roomId), name, rows: [] as ControlRow[] }))
    .filter(({ roomId }) => !isWholeHome(roomId));
  const homeless: ControlRow[] = [];
  const unlisted: ControlRow[] = [];
  for (const row of rows) {
    const own = rooms.filter(({ roomId }) => row.group.includes(roomId));
    for (const room of table.inEachRoom ? own : own.slice(0, 1)) room.rows.push(row);
    if (own.length > 0) continue;
    const isListed = table.listsHomeless || kept.named.has(unitKey(row));
    (isListed ? homeless : unlisted).push(row);
  }

  const isTarget = (table.roomTick ?? 'rows') !== 'rows';
  // The load of a panel is in no group at all, but nobody has to configure it.
  const isNew = ({ group }: ControlRow) => !!table.listsHomeless && group.length === 0;
  const { homelessUnder = row => (isNew(row) ? 'not_configured' : 'devices_no_rooms') } = table;
  const loose = (id: (typeof HOMELESS)[number]): Section => ({
    id: `${kind}/${id}`,
    name: I18n.t(id),
    hasTick: !isTarget,
    rows: homeless.filter(row => homelessUnder(row) === id),
  });
  const sections = [
    ...HOMELESS.map(loose).filter(section => section.rows.length > 0),
    ...rooms.flatMap(({ roomId, name, rows }): Section[] => {
      const members = units.filter(({ group }) => group.includes(roomId));
      const isShown = rows.length > 0 || (isTarget && (members.length > 0 || kept.named.has(idKey(roomId))));
      const room = kind === CURTAIN_TYPE && isAmongLamps(roomId) ? undefined : roomRow(roomId, name, kind, members);
      return isShown ? [{ id: idKey(roomId), name, room, hasTick: true, rows }] : [];
    }),
  ];
  return { sections, unlisted };
}

function byParts(rows: readonly ControlRow[], parts: NonNullable<ChooserTable['parts']>) {
  const sections = parts(rows)
    .map(
      ({ caption, rows }, at): Section => ({
        id: `part/${at}`,
        name: caption && I18n.t(caption),
        hasTick: false,
        rows,
      }),
    )
    .filter(section => section.rows.length > 0);
  return { sections, unlisted: [] };
}

/** Curtains among the lamps don't hear "All devices" of the curtains. */
function withStrays(all: ControlRow, rows: readonly ControlRow[]) {
  const strays = all.apperanceType === CURTAIN_TYPE ? rows.filter(({ group }) => group.some(isAmongLamps)) : [];
  return strays.length > 0 && strays.length === rows.length ? strays : [all, ...strays];
}

/** What a chooser lists in a network. */
export function listOffer(net: NetEntry, table: ChooserTable, kept: Kept): Offer {
  const { kinds = [constant.LIGHT_TYPE], parts, allTick, allLabel = 'room0' } = table;
  const allUnits = offeredUnits(net, table, kept);
  const allRows = offeredRows(net, allUnits, table, kept);

  // A flat list knows no kinds.
  const lists = (parts ? kinds.slice(0, 1) : kinds).map((kind): KindList => {
    const ofKind = (rows: readonly ControlRow[]) =>
      parts || table.mixesKinds ? rows : rows.filter(row => roomKindOf(row) === kind);
    const [units, rows] = [ofKind(allUnits), ofKind(allRows)];
    const { sections, unlisted } = parts ? byParts(rows, parts) : byRooms(rows, { net, table, kept, kind, units });
    const id = wholeHome(kind);
    const hasAll =
      allTick === 'rows' ? sections.length > 0 : allTick && (units.length > 0 || kept.named.has(idKey(id)));
    const all = hasAll ? roomRow(id, I18n.t(allLabel), kind, units) : undefined;
    return { kind, all, allTargets: all ? withStrays(all, rows) : [], sections, unlisted };
  });
  return { units: allUnits, lists };
}

export const listedRows = ({ sections }: KindList) => sections.flatMap(({ rows }) => rows);
