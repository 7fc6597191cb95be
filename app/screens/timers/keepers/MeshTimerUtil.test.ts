/*
 * Checks the conversion between timer actions and schedule entries in both directions. Writing is
 * tested by recording the call that `addMeshTimer` makes; reading, by passing entries to
 * `readMeshTimers` and turning the resulting action back into its entry.
 */
import type { TimerAction } from '../../../core/home/timerTypes';
import type { ScheduleEntry } from '../../../platform/mesh/contract';
import { recordCalls } from '../../../platform/mesh/testing';
import { MeshTimerUtil, meshActionOf, readMeshTimers } from './MeshTimerUtil';

const EVERYBODY = [-1, -1, -1, -1];
/**
 * The address is sent in reverse, so 0x0C comes first as 12 and 0xC4 last as 196. Index 3 becomes
 * the mask 1 << 3 = 8.
 */
const lamp = { kind: 'target', controlId: 'C4:4F:33:0A:0B:0C', index: 3, onOff: true } as const;

// Days become a mask with bit 0 for day 0: days 1 to 5 give 2 + 4 + 8 + 16 + 32 = 62, days 0 and 6
// give 1 + 64 = 65.
test.each<[string, TimerAction, number[], unknown[]]>([
  ['a unit on working days', lamp, [1, 2, 3, 4, 5], [3, 62, 7, 5, 1, [12, 11, 10, 51, 79, 196, 8], 1, 0]],
  ['a group once', { ...lamp, controlId: 160, onOff: false }, [], [1, 0, 7, 5, 2, [1, 160, 0, 0, 0, 0, 0], 2, 0]],
  ['a scene at the weekend', { kind: 'scene', sceneId: 9 }, [0, 6], [3, 65, 7, 5, 2, [255, 0, 0, 0, 0, 0, 0], 4, 9]],
])('a timer for %s is broadcast', (_, action, days, fields) => {
  const calls = recordCalls();
  const what = meshActionOf(action);
  if (what) MeshTimerUtil.addMeshTimer(12, true, { hour: 7, minute: 5, days }, what);
  expect(calls).toEqual([['scheduleSet', EVERYBODY, 0, 12, 1, ...fields, 0, 1]]);
});

// Each is just outside a limit: unit 8 is past the last bit of the mask, the address lacks four of
// its six bytes, and 256 exceeds one byte.
test.each<TimerAction>([
  { ...lamp, index: 8 },
  { ...lamp, controlId: 'C4:4F' },
  { kind: 'scene', sceneId: 256 },
])('%j does not fit', action => expect(meshActionOf(action)).toBeUndefined());

const entry = (fields: Partial<ScheduleEntry>): ScheduleEntry => ({
  ...{ scheduleType: 3, onoff: 1, hour: 7, minute: 5, dayOfWeek: 0, action: 1, actionPara: 0 },
  ...{ controlTargetType: 2, controlTarget: [1, 2, 0, 0, 0, 0, 0], ...fields },
});

test('the slot of a timer follows from its part and its place, empty ones counted', () => {
  // The empty first slot yields no timer but keeps its place, so the second entry has place 1 and,
  // in part 1, the id 10 + 1 = 11.
  const scheduleList = [entry({ scheduleType: 0 }), entry({ onoff: 0, dayOfWeek: 0b0100010 })];
  expect(readMeshTimers({ part: 1, scheduleList })).toMatchObject([{ id: 11, isOn: false, days: [1, 5] }]);
});

// Bytes may come signed: -60 is read as 196, -96 as 160 and -56 as 200. The mask -128 is 128,
// which is unit 7.
test.each<[Partial<ScheduleEntry>, Partial<TimerAction>]>([
  [
    { controlTargetType: 1, controlTarget: [12, 11, 10, 51, 79, -60, -128] },
    { ...lamp, index: 7 },
  ],
  [
    { controlTarget: [1, -96, 0, 0, 0, 0, 0], action: 2 },
    { controlId: 160, onOff: false },
  ],
  [{ controlTarget: [-1, -1, 0, 0, 0, 0, 0] }, { controlId: 0 }],
  [
    { action: 4, actionPara: -56 },
    { kind: 'scene', sceneId: 200 },
  ],
  [{ controlTargetType: 5 }, { kind: 'unknown' }],
])('%j is read, and goes back as it came', (fields, action) => {
  const [{ actions }] = readMeshTimers({ part: 0, scheduleList: [entry(fields)] });
  expect(actions).toMatchObject([action]);
  // The entry kept in `fromMesh` is handed back as it is, so signed bytes and an unknown target
  // type survive the way back.
  expect(meshActionOf(actions[0])).toMatchObject(fields);
});
