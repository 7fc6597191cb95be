import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { PictureName } from '../../../core/theme/pictures';

/**
 * The keys of a grid, row by row. A number that stands in several cells is one larger key; "-" is a blank rocker and
 * "." is nothing.
 */
type Grid = readonly string[];

/** How a product looks on the wall or in the hand. */
export type Arrangement = {
  grid: Grid;
  /** In points. */
  size: [width: number, height: number];
  /** A plate on the wall unless told. */
  body?: 'stick' | 'disc';
  /** Where the keys stand when they carry their names and this needs another grid. */
  named?: Grid;
  /** What is printed on a key, where that isn't its number. */
  printed?: Record<number, string | { picture: PictureName }>;
  /** Keys that are circles. */
  round?: readonly number[];
};

const twoByTwo: Grid = ['1 3', '2 4'];
const threeByTwo: Grid = ['1 3 5', '2 4 6'];

const disc = (left: number, right: number): Arrangement => ({
  grid: ['. 4 .', `${left} . ${right}`, '. 2 .'],
  named: ['. 4 4 .', `${left} ${left} ${right} ${right}`, '. 2 2 .'],
  size: [216, 216],
  body: 'disc',
  printed: { 1: 'S1', 2: 'S2', 3: 'S3', 4: { picture: 'CONTROL_BRIGH_ICON_BRIGHT' } },
  round: [1, 2, 3, 4],
});

/** By the number of keys, and then by the name of the layout. */
const byCount: Record<number, (Record<string, Arrangement | undefined> & { usual: Arrangement }) | undefined> = {
  2: { usual: { grid: ['- -', '1 2'], named: ['1 2', '1 2'], size: [168, 168] } },
  3: { usual: { grid: ['- - -', '1 2 3'], named: ['1 2 3', '1 2 3'], size: [224, 168] } },
  4: {
    usual: { grid: twoByTwo, size: [168, 168] },
    [is.SWITCH4_LAYOUT1]: { grid: ['1 1', '2 3', '4 4'], named: twoByTwo, size: [124, 230], body: 'stick' },
    [is.SWITCH4_LAYOUT2]: { grid: ['1', '2', '3', '4'], named: twoByTwo, size: [200, 232] },
    [is.SWITCH4_LAYOUT3]: disc(3, 1),
    [is.SWITCH4_LAYOUT3V2]: disc(1, 3),
  },
  5: {
    usual: { grid: ['. . 1', '. . 2', '3 4 5'], size: [208, 208] },
    [is.SWITCH5_LEFT3_RIGHT2]: { grid: ['1 4', '1 4', '2 4', '2 5', '3 5', '3 5'], size: [208, 208] },
    [is.SWITCH5_LEFT2_RIGHT3]: { grid: ['1 3', '1 3', '1 4', '2 4', '2 5', '2 5'], size: [208, 208] },
  },
  6: {
    usual: { grid: threeByTwo, size: [224, 168] },
    [is.SWITCH6_LAYOUT1]: {
      grid: ['6 6 6 6 6 6', '6 6 6 6 6 6', '3 3 3 4 4 4', '1 1 5 5 2 2'],
      named: ['3 4 5', '1 2 6'],
      size: [168, 264],
      body: 'stick',
      printed: { 1: '3', 2: '4', 3: '1', 4: '2', 5: { picture: 'KEY_RHYTHM' }, 6: { picture: 'KEY_POWER' } },
      round: [5, 6],
    },
    [is.SWITCH6_LAYOUT2]: { grid: ['1 1', '2 2', '3 4', '5 6'], named: threeByTwo, size: [200, 232] },
    [is.SWITCH6_LAYOUT3]: {
      grid: ['. 1 .', '2 . 4', '. 3 .'],
      named: threeByTwo,
      size: [216, 216],
      body: 'disc',
      round: [1, 2, 3, 4],
    },
    [is.SWITCH6_LEFT3_RIGHT3]: { grid: ['1 4', '2 5', '3 6'], size: [184, 208] },
  },
  8: { usual: { grid: ['1 5', '2 6', '3 7', '4 8'], size: [208, 224] } },
  10: { usual: { grid: ['1 6', '2 7', '3 8', '4 9', '5 10'], size: [208, 272] } },
};

/** Its other six keys always drive its room. */
const elevenKeyRemote: Arrangement = {
  grid: ['. . 5', '. . 8', '9 10 11'],
  size: [208, 208],
  printed: { 5: '1', 8: '2', 9: '3', 10: '4', 11: '5' },
};

const robotRemote: Arrangement = { grid: ['1 2 3 4'], named: twoByTwo, size: [264, 160] };

/** Nothing for a number of keys that has no drawing. */
export function arrangementOf(pid: number, cid: number): Arrangement | undefined {
  const count = is.getSwitchButtons(pid, cid);
  if (count === 5 && is.isLowPowerButton11(pid, cid)) return elevenKeyRemote;
  const layouts = byCount[count];
  const own = layouts?.[is.getSwitchLayout(pid, cid)];
  return own ?? (count === 4 && is.isRobotRemote(pid, cid) ? robotRemote : layouts?.usual);
}

/** A key or a blank rocker, in shares of the grid's width and height. */
export type Place = { key?: number; left: number; top: number; width: number; height: number };

export function placesIn(grid: Grid): Place[] {
  const rows = grid.map(row => row.split(' '));
  const [width, height] = [1 / rows[0].length, 1 / rows.length];
  const places = new Map<string, Place>();
  for (const [y, row] of rows.entries()) {
    for (const [x, cell] of row.entries()) {
      if (cell === '.') continue;
      const id = cell === '-' ? `${x}/${y}` : cell;
      const first = places.get(id) ?? { key: Number(cell) || undefined, left: x * width, top: y * height };
      places.set(id, { ...first, width: (x + 1) * width - first.left, height: (y + 1) * height - first.top });
    }
  }
  return [...places.values()];
}
