/*
 * Drives the school's first page through its own methods and through app events, then checks its
 * state, the stored homes, the messages to the user and the navigation. The mesh beneath is
 * simulated, and its answers take time, so a test acts, waits and only then looks. openClassroom
 * starts inside a classroom, whereas enterHome followed by openSchool lets a test choose the home
 * that the page finds.
 */
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { currentNet, readHomes } from '../../../core/home/homes';
import { I18n } from '../../../core/I18n';
import { schoolScenes } from '../../../core/stored';
import { DemoHomeUtil } from '../../../devices/DemoHomeUtil';
import { joinHome } from '../../../mesh/joinHome';
import { enterHome } from '../../../mesh/testing';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { NETWORKS } from '../../../platform/mesh/simulated/startingWorld';
import { recordCalls } from '../../../platform/mesh/testing';
import { said } from '../../../screens/testing';
import { sceneKeys, sceneTiles } from '../scenes/sceneOrder';
import { levels, openClassroom, openSchool, sceneCalled, stack, wait } from '../testing';
import type { MainEducatePage } from './MainEducatePage';

/**
 * By place: the blackboard's three lamps with the middle one off, then the room's nine at 30.
 */
const PROJECTION = [100, 0, 100, ...Array(9).fill(30)];

/**
 * Gives one entry for each of the twelve places, so a missing lamp shows as undefined and doesn't
 * shift the others. A lamp that is off counts as 0, even if its row still holds a level of 100.
 */
const shown = ({ state }: MainEducatePage) =>
  Array.from({ length: 12 }, (_, place) => state.lamps.get(place)).map(lamp => lamp && (lamp.onOff ? lamp.level : 0));

// I18n keeps its language from one test to the next. The texts expected further down are English,
// so the change in the first test must not outlast it.
afterEach(() => I18n.setLanguage(2));

test('twelve lamps stand at their places in any language, and follow scenes and taps', async () => {
  await I18n.setLanguage(1);
  const page = await openClassroom();
  page.startScene(sceneCalled('投影'));
  await wait();
  expect([levels(), shown(page)]).toEqual([PROJECTION, PROJECTION]);

  // Counts on the map's first lamp being the one at place 0. The scene has lit it, so the press
  // turns it off: 100 becomes 0, and the other eleven stay.
  page.switchLamp([...page.state.lamps.values()][0]);
  await wait();
  expect(levels()).toEqual([0, ...PROJECTION.slice(1)]);
  expect(currentNet()).toMatchObject({ rooms: [], scene: schoolScenes.read() });
});

test('the scenes have one order in the drawer and another on the wall', async () => {
  await openClassroom();
  // The same six ids in both lists: scene 0 comes fourth in the drawer but second on the wall, so
  // an id can't stand in for a position.
  expect(sceneTiles().map(({ sceneId }) => sceneId)).toEqual([1, 3, 2, 0, 4, 5]);
  expect(sceneKeys().map(({ scene }) => scene.sceneId)).toEqual([1, 0, 3, 4, 2, 5]);
});

test.each([
  ['answers', () => {}, 'Successful operation'],
  ['is silent', () => simulation.silence('Wall switch'), 'Operation failed'],
  ['refuses', () => simulation.refuse('Wall switch'), expect.stringContaining('Not all keys have been set')],
])('the user is told when the wall switch %s', async (_, spoil, text) => {
  const page = await openClassroom();
  // Comes after the opening, so that only the programming meets the silence or the refusal.
  spoil();
  page.reprogramSwitch();
  await wait(12_000);
  expect(said()).toEqual(text);
});

describe('other classrooms', () => {
  test('one is offered at the start, and is stored only when the user agrees', async () => {
    enterHome({ netId: '1203' });
    const page = openSchool();
    await wait();
    const classroom = { netId: '0401', name: 'Art room' };
    expect([page.state.panel, readHomes().length]).toEqual([{ kind: 'offer', classroom }, 1]);
    page.join(classroom);
    await wait(10_000);
    // The keys are places and not a running count: 2 and 6 are empty here, and the lamps behind
    // them keep their numbers.
    expect([page.state.homeName, [...page.state.lamps.keys()]]).toEqual(['Art room', [0, 1, 3, 4, 5, 7]]);
  });

  test('none is offered behind another screen', async () => {
    enterHome({ netId: '1203' });
    const page = openSchool();
    // Has to come before the wait, during which the scan reports. The report still ends the scan,
    // but a page that isn't on top opens no panel.
    page.blurred();
    await wait();
    expect(page.state.panel).toBeUndefined();
  });

  test('the switcher lists those on the air, but no ordinary network, and offers nothing', async () => {
    const page = await openClassroom(NETWORKS.artRoom);
    page.openHomes();
    await wait(3000);
    expect(page.homes.map(({ home, isCurrent }) => [home.netData[0].netId, isCurrent])).toEqual([
      ['0401', true],
      ['1203', false],
    ]);
    // 1203 is on the air and isn't the current classroom, which would otherwise earn it an offer;
    // the open dialog holds that back.
    expect(page.state.panel).toBeUndefined();
    page.switchHome(page.homes[1].home);
    await wait(10_000);
    expect([readHomes().length, page.state.lamps.size, currentNet()?.scene.length]).toEqual([2, 12, 6]);
  });
});

test('without any home it asks for a classroom', () => {
  openSchool();
  expect(stack.navigate).toHaveBeenCalledWith('CreateNet', expect.anything());
});

test('an ordinary home is no classroom, and keeps its scenes', async () => {
  enterHome();
  // Copied before the page opens. With a mere reference, scenes changed in place would change on
  // both sides of the comparison, and the test would pass regardless.
  const { scene } = structuredClone(readHomes()[0].netData[0]);
  const page = openSchool();
  joinHome(readHomes()[0]);
  await wait(10_000);
  expect([page.state.hasClassroom, page.state.switchBtAddr, currentNet()?.scene]).toEqual([false, '', scene]);
});

test('another theme leads to the tabs once, and the phone stays in its network', async () => {
  const page = await openClassroom();
  // The listener removes itself at the first theme that isn't the school's, so three events lead
  // to a single replace.
  for (const uid of ['9', '3', '3']) appEvents.emit('change_theme', uid);
  page.end();
  expect([stack.replace.mock.calls, constant.JOIN_MESH]).toEqual([[['Main']], 1]);
});

test('the sample follows its scenes, and nothing reaches the mesh', async () => {
  const page = await openClassroom();
  DemoHomeUtil.saveEducateDemo();
  // Recording begins once the classroom is open, so the empty list speaks for the three actions
  // below and not for the opening.
  const calls = recordCalls();
  page.startScene(sceneCalled('Projection'));
  page.reprogramSwitch();
  page.adding.addWallSwitch();
  await wait();
  expect([shown(page), page.state.switchBtAddr, calls]).toEqual([PROJECTION, '11:11:22:22:33:33', []]);
});
