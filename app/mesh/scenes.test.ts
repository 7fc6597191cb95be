/*
 * Checks which calls the scene functions of MeshUtil make to the native mesh module, argument by
 * argument. The table covers sending: a case records the calls, runs one function and compares the
 * whole list. The describe block covers what comes back: it stores a scene in a home, passes in a
 * report or a panel's command and looks at the state written for the units. Scene updates leave a
 * timer and a cached member list behind, so the tests run on fake timers.
 */
import { constant } from '../core/constant';
import type { SceneItem } from '../core/home/homeTypes';
import { recordCalls } from '../platform/mesh/testing';
import { MeshUtil } from './MeshUtil';
import { device, enterHome, entry } from './testing';

const LAMP = 'AA:BB:CC:00:00:01';
/**
 * The bytes of LAMP in reverse order, so its last byte comes first.
 */
const lamp = [1, 0, 0, 0xcc, 0xbb, 0xaa];
const OTHER = 'AA:BB:CC:00:00:02';
const EVERYBODY = [-1, -1, -1, -1];
const ALL_UNITS = -2147418113;

jest.useFakeTimers();
beforeEach(() => {
  constant.ALL_DEVICES = [device(LAMP, 62)];
});
// Lets the 200 ms timer of a scene update fire, which drops the cached members; otherwise the next
// test with scene 2 would still see the looks of this one.
afterEach(() => jest.runOnlyPendingTimers());

/**
 * An expected entry is a whole call; a case without any demands that nothing is sent.
 */
type Case = [what: string, theme: string, send: () => void, ...expected: unknown[][]];

// Delays go out in steps of 100 ms, cut off: 150 gives 1 and 1500 gives 15, while 1 stays 1. Under
// theme 11 the given unit 0 is replaced by all units. OTHER isn't in ALL_DEVICES, so storing in it
// sends nothing.
test.each<Case>([
  ['recall', '2', () => MeshUtil.scene(3), ['sceneRecall', EVERYBODY, ALL_UNITS, 3, 0, 0, 0]],
  ['delete', '2', () => MeshUtil.deleteScene('3'), ['sceneDel', EVERYBODY, ALL_UNITS, 3, 0]],
  ['delete in a group', '2', () => MeshUtil.deleteSceneGroup(170, 3), ['sceneDelGroup', 170, 3]],
  ['delete in a unit', '2', () => MeshUtil.deleteDeviceScene(LAMP, 3, 1), ['sceneDel', lamp, 1, 3, 1]],
  ['store in a group', '2', () => MeshUtil.addSceneGroup('170', 3, 500, 150), ['sceneAddGroup', 170, 3, 500, 1]],
  [
    'store in a unit',
    '2',
    () => MeshUtil.addScene(LAMP, 1, 3, 500, 1500),
    ['sceneAdd', [0xcc, 0, 0, 1], 1, 3, 500, 15, 1],
  ],
  ['store with 1 ms', '2', () => MeshUtil.addScene(LAMP, 1, 3, 0, 1), ['sceneAdd', [0xcc, 0, 0, 1], 1, 3, 0, 1, 1]],
  [
    'store in a light head',
    '11',
    () => MeshUtil.addScene(LAMP, 0, 3, 0, 0),
    ['sceneAdd', [0xcc, 0, 0, 1], ALL_UNITS, 3, 0, 0, 1],
  ],
  ['store in an unknown device', '2', () => MeshUtil.addScene(OTHER, 0, 3, 0, 0)],
  ['ask a sensor', '2', () => MeshUtil.getLinkScene(LAMP), ['vendorSend', lamp, 0, 5, [23]]],
])('%s', (_, theme, send, ...expected) => {
  const calls = recordCalls();
  constant.THEME_UID = theme;
  send();
  expect(calls).toEqual(expected);
});

describe('what a scene made of the units', () => {
  // A number as id makes the item a group, a text makes it a single lamp. Hue -1 means no colour,
  // so a colour lamp shows white unless a case sets a hue.
  const item = (controlId: string | number, look: Partial<SceneItem>): SceneItem => ({
    controlId,
    index: 0,
    name: '',
    isGroup: typeof controlId === 'number',
    onOff: true,
    hue: -1,
    ...look,
  });
  const store = (...items: SceneItem[]) =>
    enterHome({
      scene: [{ sceneId: 2, name: 'Evening', icon: 0, sort: 0, item: items }],
      devices: [entry(LAMP, { group: [161], pid: 94 }), entry(OTHER, { group: [161], pid: 63 })],
    });

  test.each<[what: string, look: Partial<SceneItem>, ...write: unknown[]]>([
    ['colour', { isHsl: true, level: 100, hue: 300 }, 'setDeviceHsl', LAMP, 0, -1, 300, -1],
    [
      'white of a colour lamp',
      { isHsl: true, level: 50, temperature: 9, deltaUv: 7 },
      'setDeviceCtl',
      LAMP,
      0,
      32750,
      9,
      7,
    ],
    ['white', { isCtl: true, isLevel: true, level: 50, temperature: 9 }, 'setDeviceCtl', LAMP, 0, 32750, 9, 0],
    ['light', { isLevel: true, level: 50 }, 'setDeviceLevel', LAMP, 0, 32750],
    ['off', { onOff: false }, 'setDeviceOnOff', LAMP, 0, 0],
  ])('%s', (_, look, ...write) => {
    store(item(LAMP, look));
    const calls = recordCalls();
    // 258 is 0x102 and only the low byte counts, so this reports scene 2.
    MeshUtil.updateStatusByScene({ sceneId: 258, srcType: 2, addr: lamp, unitIndex: 0 });
    expect(calls).toEqual([write, ['setDeviceSceneToggle', LAMP, 0, 2]]);
  });

  test('a report is about its sender only, and all reports of a recall end in one question', () => {
    // The item itself claims no ability; the writes of a colour temperature below follow from what
    // the group's lamps can do.
    store(item(161, { level: 50, temperature: 9 }));
    const calls = recordCalls();
    const report = { sceneId: 2, srcType: 2, unitIndex: 0 };
    MeshUtil.updateStatusByScene({ ...report, addr: [2, ...lamp.slice(1)] });
    // No unit has this address, so the report writes nothing.
    MeshUtil.updateStatusByScene({ ...report, addr: [9, ...lamp.slice(1)] });
    MeshUtil.updateStatusByScene({ ...report, addr: [] });
    jest.runOnlyPendingTimers();
    expect(calls).toEqual([
      ['setDeviceCtl', OTHER, 0, 32750, 9, 0],
      ['setDeviceSceneToggle', OTHER, 0, 2],
      ['setDeviceCtl', LAMP, 0, 32750, 9, 0],
      ['setDeviceSceneToggle', LAMP, 0, 2],
      ['setDeviceCtl', OTHER, 0, 32750, 9, 0],
      ['setDeviceSceneToggle', OTHER, 0, 2],
      ['allDevicesStatus'],
    ]);
  });

  test('a toggled scene comes and goes, once for a unit that is in it twice', () => {
    // LAMP is in the group and also listed alone; the later item wins, so it gets 50 % (32750),
    // not 30 %.
    store(item(161, { isLevel: true, level: 30 }), item(LAMP, { isLevel: true, level: 50 }));
    const toggle = (shown: string) => {
      const calls = recordCalls({ getDeviceSceneToggle: shown });
      MeshUtil.updateStatusBySceneToggle(2);
      return calls.filter(([name, address]) => name !== 'getDeviceSceneToggle' && address === LAMP);
    };
    expect(toggle('-1')).toEqual([
      ['setDeviceLevel', LAMP, 0, 32750],
      ['setDeviceSceneToggle', LAMP, 0, 2],
    ]);
    expect(toggle('2')).toEqual([
      ['setDeviceOnOff', LAMP, 0, 0],
      ['setDeviceSceneToggle', LAMP, 0, -1],
    ]);
  });

  test('an ended scene leaves its units off; an unknown one changes nothing', () => {
    store(item(161, { isLevel: true, level: 30 }));
    const calls = recordCalls();
    MeshUtil.updateStatusBySceneOff(2);
    // Scene 3 isn't in the home and so has no members. The status question is still waiting for
    // its timer when the calls are compared.
    MeshUtil.updateStatusBySceneOff(3);
    expect(calls).toEqual([
      ['setDeviceOnOff', LAMP, 0, 0],
      ['setDeviceOnOff', OTHER, 0, 0],
    ]);
  });
});
