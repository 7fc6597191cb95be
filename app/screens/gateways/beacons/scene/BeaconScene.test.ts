/*
 * Plays the way through the three scene screens: naming, choosing devices, setting their levels.
 * Each next screen is opened with what the one before passed to the navigation. The tests follow
 * what is handed on, what gets stored and that editing sends nothing to the lamps.
 */
import type { ControlRow } from '../../../../core/home/deviceTypes';
import { beaconScenes } from '../../../../core/stored';
import { recordCalls } from '../../../../platform/mesh/testing';
import type { LiveTargets } from '../../../common/live/LiveTargets';
import { inFurnishedHome, navigation, open } from '../../testing';
import { BeaconScene } from './BeaconScene';
import { BeaconSceneDetails } from './BeaconSceneDetails';
import { BeaconSceneDevices } from './BeaconSceneDevices';

inFurnishedHome();

/**
 * The parameters of the latest navigation, with which the next screen is opened.
 */
const handedOn = () => navigation.navigate.mock.lastCall[1];
const levelsOf = (rows: readonly ControlRow[] = []) => rows.map(({ name, level }) => `${name} ${level}`);
const dim = (list: LiveTargets, level: number) => list.dimLight(list.rows.value[0], level, true);

/**
 * Toggles the named rows only, so a call without names confirms the targets the scene already has.
 */
function choose(scene: BeaconScene, ...names: string[]) {
  scene.choose();
  const devices = open(BeaconSceneDevices, handedOn());
  const { chooser } = devices;
  for (const row of chooser.rows.filter(({ name }) => names.includes(name))) chooser.toggleRow(row);
  devices.confirm();
  return { devices, details: open(BeaconSceneDetails, handedOn()) };
}

function named() {
  const scene = open(BeaconScene, undefined);
  scene.type('Arrival');
  return scene;
}

test('without a name nothing is chosen or stored', () => {
  const scene = open(BeaconScene, undefined);
  scene.choose();
  scene.finish();
  expect([scene.state.lacksName, navigation.navigate.mock.calls, beaconScenes.read()]).toEqual([true, [], undefined]);
});

test('what the last screen stored is what the first shows and stores; other networks and the lamps are left alone', () => {
  const other = { netId: '7', sceneName: 'Other', data: [] };
  beaconScenes.write({ data: [other] });
  const calls = recordCalls();
  const scene = named();
  // The second round chooses nothing new and still finds the ceiling lamp, carried over from the
  // first.
  for (const [names, level] of [
    [['Ceiling lamp'], 40],
    [[], 60],
  ] as const) {
    const { details } = choose(scene, ...names);
    dim(details.list, level);
    details.finish();
    // Stands for coming back to the first screen, which then reads the stored scene.
    scene.focused();
    expect(levelsOf(scene.list.rows.value)).toEqual([`Ceiling lamp ${level}`]);
  }

  // Back from the colour screen, say.
  dim(scene.list, 80);
  scene.focused();
  scene.finish();
  const [first, own, ...more] = beaconScenes.read()?.data ?? [];
  // The other network's scene stays in front untouched, the own one exists once in spite of three
  // stores, and no command was sent.
  expect([first, own.sceneName, levelsOf(own.data), more, calls]).toEqual([
    other,
    'Arrival',
    ['Ceiling lamp 80'],
    [],
    [],
  ]);
});

test('a level outlasts the way back to the chooser and a change of its tab; new targets begin dark', () => {
  const { devices, details } = choose(named(), 'Ceiling lamp', 'Sofa lights');
  const [set, other] = details.list.rows.value.map(({ name }) => name);
  dim(details.list, 40);
  // The details are left without finishing, so the level of 40 can only survive by way of the
  // chooser, and nothing is stored.
  details.end();
  devices.chooser.showTab(1);
  devices.confirm();
  expect([levelsOf(handedOn().devices), beaconScenes.read()]).toEqual([[`${set} 40`, `${other} 0`], undefined]);
});
