import { constant } from '../../../core/constant';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { joinFurnishedHome, said } from '../../../screens/testing';
import { open, wait } from '../testing';
import { areasOf } from './areas';
import { locate } from './locate';
import { Tag } from './Tag';

const rooms = (...names: string[]) => names.map((name, roomId) => ({ roomId, name, groups: [], sort: roomId }));

test('a search marks the room of the lamps that hear the tag, and another may follow', async () => {
  jest.useFakeTimers();
  const home = joinFurnishedHome();
  const screen = open(Tag, undefined);
  for (let search = 0; search < 2; search++) {
    screen.start();
    screen.start();
    expect([said(), screen.state.found]).toEqual(['Querying', undefined]);
    await wait(7000);
    expect(screen.state.found?.name).toBe('Living room');
  }
  home.end();
});

test('lamps count that report only after the search has begun', async () => {
  jest.useFakeTimers();
  const home = joinFurnishedHome();
  Object.assign(constant, { ALL_DEVICES: [], ALL_DEVICES_UNITS: [] });
  const screen = open(Tag, undefined);
  screen.start();
  MeshUtil.getAllDevices();
  await wait(7000);
  expect(screen.state.found?.name).toBe('Living room');
  home.end();
});

test('rooms are merged by their names', () => {
  const areas = areasOf(rooms('All', 'Hall', 'Porch', 'Attic', 'Lab 1', 'Test', 'Lab 2', 'Gym A', 'Gym B', 'Shed'), [
    { target: 'Hall', absorbs: 'Porch', drops: ['Attic'] },
    { target: 'Yard', absorbs: 'Shed', drops: [] },
    { word: 'Lab', name: 'Science', also: 'Test' },
    { word: 'Gym' },
  ]);
  expect(areas.map(({ name, groups }) => [name, groups])).toEqual([
    ['Hall', [1, 2]],
    ['Science', [4, 5, 6]],
    ['Gym', [7, 8]],
  ]);
});

/** A report is a device's name, its room, and how many seconds ago it came. */
test.each<[string, [string, number, number][], string | undefined]>([
  [
    'the room with the most reports',
    [
      ['a', 1, 0],
      ['a', 1, 0],
      ['b', 2, 0],
      ['c', 2, 0],
      ['d', 2, 0],
    ],
    'Two',
  ],
  [
    'the first of equal rooms',
    [
      ['b', 2, 0],
      ['a', 1, 0],
    ],
    'One',
  ],
  [
    'fresh reports alone',
    [
      ['a', 1, 5],
      ['a', 1, 6],
      ['b', 2, 4],
    ],
    'Two',
  ],
  [
    'no room where a device outside them hears it best',
    [
      ['a', 9, 0],
      ['a', 9, 0],
      ['b', 2, 0],
    ],
    undefined,
  ],
  ['no room without a report', [], undefined],
])('it goes by %s', (_, reports, name) => {
  const records = reports.map(([controlId, room, age]) => ({ controlId, group: [0, room, 160], time: -1000 * age }));
  expect(locate(areasOf(rooms('All', 'One', 'Two')), records, 0)?.name).toBe(name);
});
