/*
 * Checks how a classroom's scene is edited, from the page through the editor and chooser to the
 * stored scenes and the simulated lamps. The helpers drive the screens by their own methods and
 * read the route parameters from the last navigation call, so each must follow the step that
 * navigates. Time passes only through wait, which lets the simulated devices answer.
 */
import { constant } from '../../../core/constant';
import { currentNet } from '../../../core/home/homes';
import { schoolScenes } from '../../../core/stored';
import { DemoHomeUtil } from '../../../devices/DemoHomeUtil';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { NETWORKS } from '../../../platform/mesh/simulated/startingWorld';
import { said } from '../../../screens/testing';
import { enterClassroom } from '../classroom';
import type { MainEducatePage } from '../home/MainEducatePage';
import { levels, open, openClassroom, openSchool, sceneCalled, stack, wait } from '../testing';
import { EducateSceneDetails } from './EducateSceneDetails';
import { EducateSceneDevices } from './EducateSceneDevices';

/**
 * The levels by place: the blackboard's three lamps are off and the room's nine are full.
 * Classroom1 stands at place 3, hence Classroom2 at 4.
 */
const SELF_STUDY = [0, 0, 0, ...Array(9).fill(100)];

async function edit(page: MainEducatePage) {
  page.editScene(sceneCalled('Self-study'));
  await wait();
  return open(EducateSceneDetails, stack.navigate.mock.lastCall[1]);
}

const rowOf = ({ list }: EducateSceneDetails, name: string) => list.rows.value.filter(row => row.name === name)[0];

/**
 * Takes the way of the dialog: open it for the row, enter the text, confirm. A refused text leaves
 * it open.
 */
async function type(editor: EducateSceneDetails, name: string, text: string) {
  editor.list.table.more?.open(rowOf(editor, name));
  editor.type(text);
  editor.confirmLevel();
  await wait();
}

/**
 * Returns the members as stored afterwards, whether or not the editor agreed to save.
 */
async function save(editor: EducateSceneDetails) {
  editor.save();
  await wait();
  return currentNet()?.scene[5].item ?? [];
}

function choose(editor: EducateSceneDetails) {
  editor.choose();
  return open(EducateSceneDevices, stack.navigate.mock.lastCall[1]);
}

test('what the lamps show at "Done" is on the sixth key, and in the scenes of all classrooms', async () => {
  const page = await openClassroom();
  const editor = await edit(page);
  await type(editor, 'Classroom2', '20');
  await save(editor);
  expect([said(), stack.popToTop.mock.calls.length]).toEqual(['Successful operation', 1]);
  expect(schoolScenes.read()).toEqual(currentNet()?.scene);

  // Another scene runs first, so that the levels read at the end can only come from the key.
  page.startScene(sceneCalled('Attend class'));
  simulation.press('Wall switch', 5);
  await wait();
  expect(levels()).toEqual(SELF_STUDY.map((level, place) => (place === 4 ? 20 : level)));
});

// 101 is above the limit and 2x is no whole number, so both are refused and the dialog stays for a
// correction.
test.each([
  ['', false],
  ['101', true],
  ['2x', true],
])('the level "%s" changes nothing', async (text, staysOpen) => {
  const editor = await edit(await openClassroom());
  await type(editor, 'Classroom2', text);
  expect([levels(), editor.state.typing !== undefined]).toEqual([SELF_STUDY, staysOpen]);
});

test('members stay whose lamp is missing or offline; only those that the user takes out go', async () => {
  const page = await openClassroom(NETWORKS.artRoom);
  simulation.unplug([...page.state.lamps.values()][2].controlId as string);
  const editor = await edit(page);
  const screen = choose(editor);
  const { chooser } = screen;
  expect(chooser.chosen.map(({ name }) => name)).toEqual([
    'Blackboard1',
    'Blackboard2',
    ...[1, 2, 3, 5].map(number => `Classroom${number}`),
  ]);
  // The second row is Blackboard2 at place 1, which is why 1 is the only number absent from the
  // saved places.
  chooser.toggleRow(chooser.rows[1]);
  screen.confirm();
  screen.end();

  const members = await save(editor);
  expect(members.map(({ groupId }) => groupId)).toEqual([0, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11]);
  expect(members.map(({ level }) => level)).toEqual(SELF_STUDY.slice(1));
  // The colour lamp says which of its two ways is meant.
  expect([members[3].isHsl, [members[3].hue, members[3].temperature].filter(value => value === -1)]).toEqual([
    true,
    [-1],
  ]);
});

// The first visit confirms a choice without one lamp and leaves 11 rows. The second ends without
// confirming, which discards that choice too and gives all 12 again.
test('going back from the chooser brings the stored members back', async () => {
  const editor = await edit(await openClassroom());
  const first = choose(editor);
  first.chooser.toggleRow(first.chooser.rows[0]);
  first.confirm();
  first.end();
  expect(editor.list.rows.value).toHaveLength(11);
  choose(editor).end();
  expect(editor.list.rows.value).toHaveLength(12);
});

// The editor opens straight after the classroom is entered, before its lamps have reported, so the
// first attempt must not leave the screen.
test('"Done" waits for the list, whose lamps appear as they report', async () => {
  openSchool();
  enterClassroom({ netId: '1203', name: 'Ours' });
  const editor = open(EducateSceneDetails, { sceneId: 5, name: 'Self-study' });
  await save(editor);
  expect(stack.popToTop).not.toHaveBeenCalled();
  await wait(10_000);
  expect(editor.list.rows.value).toHaveLength(12);
});

// The classroom in use is noted before the sample takes over, so that its levels can be compared
// afterwards.
test('the sample changes only its own record', async () => {
  const page = await openClassroom();
  const { USING_NET: classroom } = constant;
  const before = [schoolScenes.read(), levels()];
  DemoHomeUtil.saveEducateDemo();
  const editor = await edit(page);
  await type(editor, 'Classroom2', '20');
  expect((await save(editor))[4].level).toBe(20);
  expect([schoolScenes.read(), levels(classroom)]).toEqual(before);
});
