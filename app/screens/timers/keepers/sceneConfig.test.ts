import * as v from 'valibot';
import type { TimerAction, TimerTarget } from '../../../core/home/timerTypes';
import { readAction, writeAction } from './gatewayActions';
import { type GatewaySceneConfig, sceneConfig, timersIn, withoutTimer, withTimer } from './sceneConfig';

const lamp = { controlId: 'C4:4F:33:0A:0B:0C', index: 0, onOff: true };
const draft = { hour: 7, minute: 5, days: [], actions: [{ kind: 'target', ...lamp }] satisfies TimerAction[] };

describe('an action', () => {
  test.each<[Partial<TimerTarget>, string, string, string, number[]]>([
    [{ onOff: false }, 'single', 'C44F330A0B0C0001', 'onoff', [0]],
    [{ index: 4 }, 'single', 'C44F330A0B0C00016', 'onoff', [1]],
    [{ index: 3, level: 100 }, 'single', 'C44F330A0B0C0008', 'level', [65535]],
    [{ controlId: 160, level: 1, temperature: 0 }, 'group', '160', 'ctl', [655, 0, 0]],
    [{ controlId: 0, level: 50, hue: 21845 }, 'group', '0', 'hsl', [32750, 21845, 65535]],
  ])('%j is written and read back', (values, type, target, action, parameter) => {
    const written = writeAction({ kind: 'target', ...lamp, ...values });
    expect(written).toEqual({ time: 0, type, target, action, parameter, transitionTime: 0 });
    expect(readAction(written)).toEqual({ kind: 'target', ...lamp, ...values, fromGateway: written });
  });

  test.each([
    null,
    { type: 'zone', target: '3', action: 'onoff', parameter: [1] },
    { type: 'group', target: '', action: 'onoff', parameter: [1] },
    { type: 'single', target: 'C44F', action: 'onoff', parameter: [1] },
    { type: 'group', target: '3', action: 'blink', parameter: [1, 2] },
    { type: 'group', target: '3', action: 'ctl', parameter: [1] },
  ])('%j is unknown, and goes back as it came', strange => {
    expect(readAction(strange).kind).toBe('unknown');
    expect(writeAction(readAction(strange))).toBe(strange);
  });
});

test('only the missing lists are made', () => {
  const scenes = [{ id: 10000 }];
  expect(v.parse(sceneConfig, { advancedScene: scenes, devices: [1], other: 2 })).toEqual({
    schedule: [],
    advancedScene: scenes,
    devices: [1],
    other: 2,
  });
  expect(v.parse(sceneConfig, {})).toEqual({ schedule: [], advancedScene: [], devices: [] });
});

test.each([[[]], [{ schedule: [] }], [{ schedule: {}, advancedScene: [] }]])('%j is no document', reply => {
  expect(v.is(sceneConfig, reply)).toBe(false);
});

/** Timers as "id>scene", and the ids of scenes. */
const configOf = (timers: string, scenes: number[]): GatewaySceneConfig => ({
  schedule: (timers.match(/\S+/g) ?? []).map(pair => {
    const [id, sceneID] = pair.split('>').map(Number);
    return { id, sceneID, hour: 1, minute: 2 };
  }),
  advancedScene: scenes.map(id => ({ id, name: 'old', actions: [] })),
});

function outline(config?: GatewaySceneConfig) {
  const { schedule, advancedScene } = config as { schedule: Record<string, number>[]; advancedScene: never[] };
  const scenes = advancedScene.map(({ id, name }) => (name === 'old' ? id : `new ${id}`));
  return [schedule.map(({ id, sceneID }) => `${id}>${sceneID}`).join(' '), scenes];
}

test.each([
  ['the first timer', undefined, '', [], '0>0', ['new 0']],
  ['a new one in a gap', undefined, '0>0 2>2', [0, 2], '0>0 2>2 1>1', [0, 2, 'new 1']],
  ['a new one beside older scenes', undefined, '0>2', [1], '0>2 3>3', [1, 'new 3']],
  ['a changed one', 0, '0>0 1>1', [0, 1], '0>0 1>1', ['new 0', 1]],
  ['one without a scene', 0, '0>7', [], '0>0', ['new 0']],
  ['one whose id is the scene of another', 0, '0>1 1>0', [0, 1], '0>2 1>0', [0, 'new 2']],
  ['one that shares its scene', 0, '0>0 1>0', [0], '0>2 1>0', [0, 'new 2']],
  ["one with the gateway's scene", 0, '0>10000', [10000], '0>0', [10000, 'new 0']],
])('%s gets a scene of its own', (_, id, timers, scenes, ...after) => {
  expect(outline(withTimer(configOf(timers, scenes), { ...draft, id }))).toEqual(after);
});

test.each([
  ['0>1 1>0', [0, 1], '1>0', [0]],
  ['0>0 1>0', [0], '1>0', [0]],
  ['0>10000', [10000], '', [10000]],
])('timer 0 of %s is deleted with no scene but its own', (timers, scenes, ...after) => {
  expect(outline(withoutTimer(configOf(timers, scenes), 0))).toEqual(after);
});

test('entries that cannot be read are not listed, keep their ids and stay', () => {
  const config = v.parse(sceneConfig, { schedule: [{ id: 0, sunset: true }, null], advancedScene: ['?'] });
  expect(timersIn(config)).toEqual([]);
  expect(withTimer(config, draft)).toMatchObject({
    schedule: [{ id: 0, sunset: true }, null, { id: 1, dateType: 'once', date: [] }],
    advancedScene: ['?', { id: 1 }],
  });
});
