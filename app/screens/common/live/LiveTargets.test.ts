/*
 * Drives LiveTargets without a view: furnish() builds a home, report() plays what its devices
 * tell, and `captured` is compared with what should be stored. The home and its constants are
 * shared by the tests, so they are set up anew before each. What a test asserts is mostly which
 * value wins: the given, the reported or the one that the user set.
 */
import { constant } from '../../../core/constant';
import { editNet } from '../../../core/home/homes';
import { defaultRooms } from '../../../core/home/rooms';
import { Life } from '../../../core/Life';
import type { LampParams, LampResult } from '../../../core/screen/routeTypes';
import type { Navigation } from '../../../core/screen/Screen';
import { recordCalls } from '../../../platform/mesh/testing';
import { furnish, namesOf, report } from '../targets/testing';
import { type LiveTable, LiveTargets } from './LiveTargets';
import type { GivenTarget } from './liveRows';

const { ZQ_PROFILE_FUNCTION_ID_CTL: WHITE, ZQ_PROFILE_FUNCTION_ID_HSL: COLOUR } = constant;
/**
 * Given without values, so all that its row shows comes from the members, Left and Right.
 */
const PAIR = { controlId: 160 };
const lit = { onOff: true, isHsl: true, isCtl: true, isLevel: true, hue: 100, saturation: 200, temperature: 300 };
let units: ReturnType<typeof furnish>;

/**
 * Fills the list with show() and not open(), so it doesn't listen for 'groups_info': after a
 * report a test has to call refresh() or show() to see it. Without `way` the list is one that
 * `keeps`.
 */
function open(targets: GivenTarget[], way?: LiveTable['way']) {
  const navigate = jest.fn();
  const screen = Object.assign(new Life(), { navigation: { navigate } as unknown as Navigation });
  const list = new LiveTargets(screen, { router: 'TimerDetails', way });
  list.show(targets);
  // Plays the colour screen: it takes the callback from the last navigation and answers with
  // `light`. The row must be reachable, else openColours returns before it navigates and there is
  // no call to read.
  const pickColour = (at: number, light: Partial<LampResult>) => {
    list.openColours(list.rows.value[at]);
    const { callback, controlId, isGroup }: LampParams = navigate.mock.lastCall[1];
    callback?.({ controlId, isGroup, ...light });
  };
  return { list, pickColour };
}

beforeEach(() => {
  jest.useFakeTimers();
  constant.JOIN_MESH = 1;
  units = furnish(
    { Sofa: [0, 1], Left: [0, 1, 160], Right: [0, 1, 160], Blind: [32, 33] },
    { rooms: defaultRooms(['Lounge']), groups: [{ groupId: 160, name: 'Pair', sort: 0 }] },
  );
  // All three lamps can do both kinds of light, so functionId decides which one shows. Left is the
  // brighter of the pair and alone has hue 7, which tells whose colour the group takes.
  Object.assign(units.Sofa, lit, { level: 40, functionId: WHITE });
  Object.assign(units.Left, lit, { level: 80, functionId: COLOUR, hue: 7 });
  Object.assign(units.Right, lit, { level: 20, functionId: WHITE });
  report(Object.values(units));
});
afterEach(() => jest.useRealTimers());

test('units, groups and rooms are captured with the light that they show', () => {
  // The 99 given for Sofa loses to the reported 40, as given light counts here only while a unit
  // is offline.
  const { list } = open([{ ...units.Sofa, level: 99 }, PAIR, { controlId: 33 }, units.Right]);
  expect(list.captured).toMatchObject([
    { name: 'Sofa', level: 40, hue: -1, temperature: 300 },
    { name: 'Pair', level: 80, hue: 7, saturation: 200, temperature: -1 },
    { name: 'Lounge', apperanceType: 'curtain' },
    { name: 'Right', level: 20 },
  ]);
});

test('a chosen colour stays with its unit, whatever is reported and whoever else is chosen', () => {
  const { list, pickColour } = open([units.Right, units.Sofa]);
  // The answer has no level, so none is kept: the 10 reported next shows through, while hue,
  // saturation and delay stay.
  pickColour(1, { hue: 9000, saturation: 500, temperature: -1, delayTime: 800 });
  report([{ ...units.Sofa, level: 10 }, units.Right]);
  list.show([units.Sofa, units.Right]);
  expect(list.captured).toMatchObject([
    { name: 'Sofa', level: 10, hue: 9000, saturation: 500, temperature: -1, delayTime: 800 },
    { name: 'Right', hue: -1 },
  ]);
});

test('what is offline stays with its values, and only what was deleted goes', () => {
  report([]);
  // Takes away Blind, the last unit furnished. Its target and the unknown id 161 then find no row,
  // whereas Sofa and Pair are merely offline and fall back on the given 55 and 66.
  editNet(net => net.devices.pop());
  const { list } = open([{ ...units.Sofa, level: 55 }, { ...PAIR, level: 66 }, units.Blind, { controlId: 161 }]);
  expect(namesOf(list.captured)).toEqual(['Sofa', 'Pair']);
  expect(list.captured).toMatchObject([
    { level: 55, isLine: 0 },
    { level: 66, isLine: 0 },
  ]);
});

test.each([
  ['sets', 1],
  ['edits', 0],
] as const)('in a list that %s, a row changes only by the user, and %i command is sent', (way, commands) => {
  const { list } = open([{ ...units.Sofa, level: 70 }, PAIR], way);
  const calls = recordCalls();
  // The final 30 replaces the 80 that Pair started with, and the reported 5 changes neither row.
  // Only `sets` passes the level on to the mesh.
  list.dimLight(list.rows.value[1], 30, true);
  report(Object.values(units).map(unit => ({ ...unit, level: 5 })));
  list.refresh();
  expect([list.captured.map(({ level }) => level), calls.length]).toEqual([[70, 30], commands]);
});

test('a moving curtain counts as where it was sent, until it is stopped', () => {
  const { list } = open([units.Blind]);
  const [blind] = list.rows.value;
  const captureAt = (level: number) => {
    report([{ ...units.Blind, level }]);
    list.refresh();
    return list.captured[0].level;
  };
  list.drawCurtain(blind, true);
  expect(captureAt(10)).toBe(100);
  list.moveCurtain(blind, 60);
  expect(captureAt(20)).toBe(60);
  // Stopping sets the level to undefined, which knownOf drops from the kept values, so the
  // reported 25 counts again instead of the 60.
  list.stopCurtain(blind);
  expect(captureAt(25)).toBe(25);
});

test('a lamp that is switched off is stored without its level, and one that is switched on with the one it returns to', () => {
  const { list } = open([units.Sofa]);
  // Reads the row afresh at each press, because switchLight turns round the `onOff` of the row it
  // is given; an old row would switch off twice.
  const press = () => list.switchLight(list.rows.value[0]);
  list.dimLight(list.rows.value[0], 30, true);
  press();
  expect(list.captured).toMatchObject([{ onOff: false, level: 0 }]);
  press();
  report([{ ...units.Sofa, level: 45 }]);
  list.refresh();
  expect(list.captured).toMatchObject([{ onOff: true, level: 45 }]);
});

test('a level that was set among the colours counts before the lamp has answered', () => {
  const { list, pickColour } = open([units.Sofa]);
  pickColour(0, { level: 15, hue: -1, temperature: 300 });
  list.refresh();
  expect(list.captured).toMatchObject([{ level: 15, temperature: 300 }]);
});
