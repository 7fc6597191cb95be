import { constant } from '../../../core/constant';
import { editNet } from '../../../core/home/homes';
import { defaultRooms } from '../../../core/home/rooms';
import { groupRow } from '../../../mesh/units/rows';
import { said } from '../../testing';
import { type ChooserTable, roomsBySort } from './chooserTable';
import { TargetChooser } from './TargetChooser';
import { choosing, furnish, namesOf, report } from './testing';

const [LIVING, BEDROOM, KITCHEN, PAIR] = [1, 2, 3, 160];
let units: ReturnType<typeof furnish>;

function open(table: ChooserTable = {}) {
  const chooser = new TargetChooser(table);
  chooser.refresh();
  return { chooser, ...choosing(chooser) };
}

const without = (name: string) => report(Object.values(units).filter(unit => unit.name !== name));

beforeEach(() => {
  units = furnish(
    {
      Sofa: [0, LIVING],
      Shelf: [0, LIVING],
      Left: [0, BEDROOM, PAIR],
      Right: [0, BEDROOM, PAIR],
      Passage: [0, BEDROOM, KITCHEN],
      Garage: [0],
      New: [],
      Blind: [32, 32 + LIVING],
    },
    { rooms: defaultRooms(['Living room', 'Bedroom', 'Kitchen']), groups: [{ groupId: PAIR, name: 'Pair', sort: 0 }] },
  );
  said();
});

describe('the list', () => {
  const living = { 'Living room': ['Sofa', 'Shelf'] };

  test.each<[string, ChooserTable, object]>([
    ['has each row in its first room', {}, { ...living, Bedroom: ['Pair', 'Passage'] }],
    ['or in each', { inEachRoom: true }, { ...living, Bedroom: ['Pair', 'Passage'], Kitchen: ['Passage'] }],
    ['can do without groups', { folds: () => false }, { ...living, Bedroom: ['Left', 'Right', 'Passage'] }],
    ['offers a group for any of its units', { offers: ({ name }) => name === 'Left' }, { Bedroom: ['Pair'] }],
    [
      'keeps rooms that are targets, though they have no rows',
      { lists: row => row.isGroup, roomTick: 'target' },
      { 'Living room': [], Bedroom: ['Pair'], Kitchen: [] },
    ],
    [
      'can list what is in no room',
      { listsHomeless: true, lists: ({ group }) => group.length < 2 },
      { 'Unallocated room device': ['Garage'], 'No config': ['New'] },
    ],
    [
      'can hold several kinds',
      { kinds: ['curtain', 'light'], inOneList: true, offers: ({ name }) => /Blind|Passage/.test(name) },
      { 'Living room': ['Blind'], Bedroom: ['Passage'] },
    ],
    ['can be flat', { parts: rows => [{ rows: rows.slice(0, 2) }] }, { '': ['Pair', 'Sofa'] }],
  ])('%s', (_, table, listed) => {
    expect(open(table).listed()).toEqual(listed);
  });

  test('follows the order that the user gave the rooms', () => {
    editNet(net => Object.assign(net.rooms.find(({ roomId }) => roomId === LIVING) ?? {}, { sort: 9 }));
    expect(Object.keys(open({ rooms: roomsBySort }).listed())).toEqual(['Bedroom', 'Living room']);
  });
});

describe('ticks', () => {
  test.each<[string, ChooserTable, string[], string[]]>([
    ['all rows make their room', {}, ['Sofa', 'Shelf', 'Pair'], ['Living room', 'Pair']],
    ['but not a room that is a target', { roomTick: 'target' }, ['Sofa', 'Shelf'], ['Sofa', 'Shelf']],
    ['a room stands for its rows', { roomTick: 'target' }, ['Sofa', 'Living room'], ['Living room']],
    ['a row unticks its room', { roomTick: 'target' }, ['Living room', 'Sofa'], ['Shelf']],
    ['or stands beside it', { roomTick: 'apart' }, ['Living room', 'Sofa'], ['Living room', 'Sofa']],
    ['the whole home stands alone', { allTick: 'target' }, ['Sofa', 'All devices'], ['All devices']],
    ['a row unticks it', { allTick: 'target' }, ['All devices', 'Sofa'], ['Shelf', 'Bedroom']],
    ['a room does too', { allTick: 'target' }, ['All devices', 'Bedroom'], ['Living room']],
    ['unticked, it leaves nothing', { allTick: 'target' }, ['Sofa', 'All devices', 'All devices'], []],
    ['it can be one among others', { allTick: 'apart' }, ['Sofa', 'All devices'], ['All devices', 'Sofa']],
    ['or only tick the rows', { allTick: 'rows' }, ['All devices'], ['Living room', 'Bedroom']],
    [
      'a room can clear the single units elsewhere',
      { roomTick: 'target', roomClears: 'units' },
      ['Pair', 'Passage', 'Living room'],
      ['Living room', 'Pair'],
    ],
    ['a row in two rooms counts once', { roomTick: 'target', inEachRoom: true }, ['Passage'], ['Passage']],
    [
      'a room that falls apart leaves out what is refused',
      { roomTick: 'target', refuses: ({ name }) => name === 'Shelf' && 'toast21' },
      ['Living room', 'Sofa'],
      [],
    ],
  ])('%s', (_, table, presses, targets) => {
    const { chooser, press } = open(table);
    press(...presses);
    expect(namesOf(chooser.targets)).toEqual(targets);
  });

  test('the whole home brings the units that have no row', () => {
    const { chooser, press } = open({ allTick: 'target' });
    press('All devices');
    expect(namesOf(chooser.unitsOf(chooser.chosen)).sort()).toEqual(
      ['Garage', 'Left', 'New', 'Passage', 'Right', 'Shelf', 'Sofa'].sort(),
    );
  });

  test('no report undoes a tick or an untick', () => {
    const { chooser, press } = open({ chosen: ({ group }) => group.includes(LIVING) });
    press('Sofa', 'Pair');
    report(Object.values(units));
    chooser.refresh();
    expect([chooser.chosen, chooser.added, chooser.removed].map(namesOf)).toEqual([
      ['Shelf', 'Pair'],
      ['Pair'],
      ['Sofa'],
    ]);
  });

  test('a target stays chosen while it is offline, in a group or in no room', () => {
    without('Sofa');
    const { chooser, press, listed } = open({ chosen: [units.Sofa, units.Left, units.Garage, units.New] });
    expect(listed()).toMatchObject({ 'Unallocated room device': ['Garage', 'New'] });
    expect(namesOf(chooser.chosen)).toEqual(['Garage', 'New', 'Sofa', 'Left']);
    press('Sofa');
    chooser.refresh();
    expect(chooser.removed).toMatchObject([{ name: 'Sofa', isLine: 0 }]);
  });

  test('targets that a device names late are ticked', () => {
    const { chooser, isTicked } = open({ roomTick: 'target' });
    chooser.preselect([{ controlId: `${PAIR}`, index: -1 }, groupRow(LIVING, '', false)]);
    expect([namesOf(chooser.targets), isTicked('Sofa')]).toEqual([['Living room', 'Pair'], true]);
  });
});

test('where lamps and curtains share rooms, a choice of curtains reaches no lamp', () => {
  constant.IS_THEME_COMMERCE = true;
  editNet(({ devices }) =>
    Object.assign(devices.find(({ name }) => name === 'Shelf') ?? {}, { apperanceType: 'curtain' }),
  );
  report(Object.values(units).map(unit => (unit.name === 'Shelf' ? { ...unit, apperanceType: 'curtain' } : unit)));
  const { chooser, press } = open({ kinds: ['curtain'], roomTick: 'target', allTick: 'apart' });
  const targets = () => chooser.targets.map(({ controlId }) => controlId);
  press('All devices');
  expect(targets()).toEqual([constant.LIGHT_GROUP_NUM, units.Shelf.controlId]);
  press('All devices', 'Living room');
  expect(targets()).toEqual([units.Shelf.controlId]);

  const scene = open({ kinds: ['light', 'curtain'], inOneList: true, allTick: 'target' }).chooser;
  scene.toggleAll(scene.shownLists[1]);
  expect(namesOf(scene.chosen)).toEqual(['Shelf', 'Blind']);
  constant.IS_THEME_COMMERCE = false;
});

test('refusals and limits are told', () => {
  const { chooser, press } = open({
    refuses: ({ isGroup }) => isGroup && 'toast21',
    limit: targets => targets.length > 1 && 'toast14',
  });
  press('Pair');
  expect([chooser.count, said()]).toEqual([0, expect.any(String)]);
  press('Sofa');
  expect(chooser.isValid()).toBe(true);
  press('Passage');
  expect([chooser.isValid(), said()]).toEqual([false, 'Beyond']);
});

test('one scene is chosen in a tab of its own, never a built-in one', () => {
  const scene = (sceneId: number) => ({ sceneId, name: `Scene ${sceneId}`, icon: 0, sort: 0 });
  editNet(net => Object.assign(net, { scene: [constant.SCENE_ALL_ON, 0, 1].map(scene) }));
  const { chooser } = open({ scenes: { chosen: 0 } });
  const { scenes } = chooser.listing.value;
  expect([chooser.isSceneTab, namesOf(scenes), chooser.scene?.sceneId]).toEqual([true, ['Scene 0', 'Scene 1'], 0]);
  chooser.toggleScene(scenes[1]);
  expect(chooser.scene?.sceneId).toBe(1);
});

test('curtains keep their rooms in a theme without a tab for them, and a key that drives such a room keeps it', () => {
  const tab = jest.replaceProperty(constant, 'IS_CURTAIN_TAB_SHOW', false);
  const { chooser, listed } = open({ kinds: ['curtain'], roomTick: 'target', chosen: [{ controlId: 32 + LIVING }] });
  tab.restore();
  expect([listed(), chooser.targets.map(({ controlId }) => controlId)]).toEqual([
    { 'Living room': ['Blind'] },
    [32 + LIVING],
  ]);
});
