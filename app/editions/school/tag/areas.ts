import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import type { RoomEntry } from '../../../core/home/homeTypes';

/** A room, or several that count as one. */
export type Area = { roomId: number; name: string; groups: number[] };

export type MergeRule =
  /** The room `target` takes in those called `absorbs`. They go in any case, and so do those called as in `drops`. */
  | { target: string; absorbs: string; drops: readonly string[] }
  /** The rooms with `word` in their name, and those called `also`, become one: `name`, or the word itself. */
  | { word: string; name?: string; also?: string };

/** A build for a site whose rooms run into each other names them here. They are applied in their order. */
const TAG_ROOM_MERGE_RULES: readonly MergeRule[] = [];

function merge(areas: readonly Area[], into: Area | undefined, isTaken: (area: Area) => boolean, name = into?.name) {
  const taken = areas.filter(area => area !== into && isTaken(area));
  const groups = [...new Set([...(into?.groups ?? []), ...taken.map(({ roomId }) => roomId)])];
  return areas
    .filter(area => !taken.includes(area))
    .map(area => (area === into ? { ...area, name: name ?? area.name, groups } : area));
}

function apply(areas: readonly Area[], rule: MergeRule): readonly Area[] {
  if ('target' in rule) {
    const target = areas.find(({ name }) => name === rule.target);
    return merge(areas, target, ({ name }) => name === rule.absorbs).filter(({ name }) => !rule.drops.includes(name));
  }
  const hasWord = ({ name }: Area) => name.includes(rule.word);
  const first = areas.find(hasWord);
  return first ? merge(areas, first, area => hasWord(area) || area.name === rule.also, rule.name ?? rule.word) : areas;
}

/** The rooms with lamps, in the user's order. */
export const areasOf = (rooms: readonly RoomEntry[], rules = TAG_ROOM_MERGE_RULES): readonly Area[] =>
  rules.reduce<readonly Area[]>(
    apply,
    rooms
      .filter(({ roomId }) => roomId > 0 && roomId < constant.LIGHT_GROUP_NUM)
      .sort(BleUtil.dataSort)
      .map(({ roomId, name }) => ({ roomId, name, groups: [roomId] })),
  );
