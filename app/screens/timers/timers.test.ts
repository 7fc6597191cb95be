import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { TimerAction } from '../../core/home/timerTypes';
import { gatewayAddress } from '../../devices/gatewayAddress';
import { meshEvents } from '../../platform/mesh';
import { passMinute } from '../../platform/mesh/simulated/acting/surroundings';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { NETWORKS } from '../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../platform/mesh/simulated/testing';
import { recordCalls } from '../../platform/mesh/testing';
import { choosing } from '../common/targets/testing';
import { inFurnishedHome, settle, unitCalled } from '../scenes/testing';
import { said } from '../testing';
import { AddTimer } from './AddTimer';
import { AutoScene, type ListedTimer } from './AutoScene';
import { actionDescriber } from './actionLines';
import { EditTimer } from './EditTimer';
import { MeshTimerUtil } from './keepers/MeshTimerUtil';
import { TimerChangeDevice } from './TimerChangeDevice';
import { TimerDetails } from './TimerDetails';
import { TimerRepeat } from './TimerRepeat';
import { whenText } from './weekdays';

const { navigation, open, join } = inFurnishedHome();

const GATEWAY = 'Platform gateway';
const WIFI_HINT = 'Please connect to the same wifi network';

/** The parameters of the screen that was opened last. */
const asked = () => navigation.navigate.mock.lastCall[1];

const stored = () => ({ schedule: [], advancedScene: [], ...simulation.device(GATEWAY).sceneConfig });

const switchingOn = (name: string, index = 0): TimerAction => ({
  kind: 'target',
  controlId: mesh.addressOf(name),
  index,
  onOff: true,
});

async function openList(btAddr = mesh.addressOf(GATEWAY)) {
  const list = open(AutoScene, { btAddr });
  await settle();
  return list;
}

function newTimer(list: AutoScene, actions: TimerAction[] = [], time = { hour: 7, minute: 5, days: [] as number[] }) {
  return open(EditTimer, { gateway: list.state.gateway, time, actions, key: 'time', callback() {} });
}

async function save(editor: EditTimer) {
  editor.save();
  await settle();
  return said();
}

function read({ timer, gateway }: ListedTimer) {
  const lines = timer.actions.map(action => actionDescriber()(action, { gateway }));
  return [whenText(timer), ...lines.map(({ name, state = '' }) => `${name}: ${state}`)];
}

function fillSlots(...ids: number[]) {
  const what = { controlTargetType: 2, controlTarget: [1, 1, 0, 0, 0, 0, 0], action: 2, actionPara: 0 };
  for (const id of ids) MeshTimerUtil.addMeshTimer(id, true, { hour: 23, minute: 0, days: [0, 6] }, what);
  return settle();
}

afterEach(() => gatewayAddress.forget(mesh.addressOf(GATEWAY)));

describe('without a gateway', () => {
  beforeEach(() => join(NETWORKS.cottage));

  test('a timer is made, listed, fires at its minute, is switched and deleted', async () => {
    const list = await openList('');
    const soon = new Date(Date.now() + 600_000);
    const time = { hour: soon.getHours(), minute: soon.getMinutes(), days: [0, 1, 2, 3, 4, 5, 6] };
    expect(await save(newTimer(list, [switchingOn('Table lamp')], time))).toBe('Successful operation');
    expect(navigation.goBackFrom).toHaveBeenCalledWith('time');
    expect(list.timers.map(read)).toEqual([[whenText(time), 'Table lamp: On']]);

    expect(unitCalled('Table lamp').light.on).toBe(false);
    jest.setSystemTime(soon);
    passMinute();
    expect(unitCalled('Table lamp').light.on).toBe(true);

    list.switchTimer(list.timers[0]);
    await settle();
    expect(list.timers[0].timer.isOn).toBe(false);
    expect((await openList('')).timers[0].timer.isOn).toBe(false);

    open(EditTimer, list.timers[0]).delete();
    await settle();
    expect(list.timers).toEqual([]);
  });

  test('a switch is shown at once, and taken back when nobody hears of it', async () => {
    await fillSlots(0);
    const list = await openList('');
    const isOn = () => list.timers[0].timer.isOn;
    simulation.lose(1);
    list.switchTimer(list.timers[0]);
    expect(isOn()).toBe(false);
    await jest.advanceTimersByTimeAsync(2000);
    expect(isOn()).toBe(false);
    await settle();
    expect([isOn(), (await openList('')).timers[0].timer.isOn, said()]).toEqual([false, false, undefined]);

    simulation.lose(100);
    list.switchTimer(list.timers[0]);
    expect(isOn()).toBe(true);
    await settle();
    expect([isOn(), said()]).toEqual([false, 'Operation failed']);
  });

  test('one that was off is on when it is saved, or said not to be', async () => {
    await fillSlots(0);
    MeshTimerUtil.onOffMeshTimer(0, false);
    const list = await openList('');
    const editor = open(EditTimer, list.timers[0]);
    simulation.lose(1);
    expect([await save(editor), (await openList('')).timers[0].timer.isOn]).toEqual(['Successful operation', true]);
  });

  test('a silent network is not one without timers, and is asked again', async () => {
    await fillSlots(0);
    simulation.lose(6);
    const list = open(AutoScene, { btAddr: '' });
    expect(list.isReading).toBe(true);
    await jest.advanceTimersByTimeAsync(10_000);
    expect([list.isReading, list.state.isMeshSilent, list.timers]).toEqual([false, true, []]);
    simulation.lose(0);
    await jest.advanceTimersByTimeAsync(10_000);
    expect([list.state.isMeshSilent, list.timers.length]).toEqual([false, 1]);
  });

  test('what the mesh cannot keep is refused', async () => {
    const list = await openList('');
    const lamp = switchingOn('Table lamp');
    const empty = newTimer(list);
    await save(empty);
    expect(empty.state.lacksActions).toBe(true);
    expect(await save(newTimer(list, [lamp, switchingOn('Old lantern')]))).toMatch('multiple devices');
    expect(await save(newTimer(list, [switchingOn('Table lamp', 8)]))).toMatch('Only a gateway');
    expect((await openList('')).timers).toEqual([]);
  });

  test('the editor promises no level, which the mesh would drop', async () => {
    const editor = newTimer(await openList(''), [switchingOn('Table lamp')]);
    editor.chooseTargets();
    const details = open(TimerDetails, asked());
    details.list.dimLight(details.list.rows.value[0], 40, true);
    await settle();
    details.done();
    expect(editor.state.actions).toEqual([switchingOn('Table lamp')]);
  });

  test('a new timer takes a slot that is free now, and none when all are taken', async () => {
    const list = await openList('');
    const lamp = [switchingOn('Table lamp')];
    await fillSlots(...[...Array(20).keys()].filter(id => id !== 13));
    await save(newTimer(list, lamp));
    expect(list.timers.find(({ timer }) => timer.hour === 7)?.timer.id).toBe(13);

    // A try whose answer got lost is no second timer.
    expect(await save(newTimer(list, lamp))).toBe('Successful operation');
    expect(await save(newTimer(list, [switchingOn('Old lantern')]))).toMatch('up to 20');
    list.add();
    expect(said()).toMatch('up to 20');
  });

  test('half a list is not enough to choose a slot', async () => {
    const editor = newTimer(await openList(''), [switchingOn('Table lamp')]);
    const calls = recordCalls();
    editor.save();
    meshEvents.emit('onScheduleList', { part: 1, scheduleList: [] });
    await settle();
    expect(said()).toBe('Operation failed');
    expect(calls.map(([name]) => name)).not.toContain('scheduleSet');
  });
});

describe('with a gateway', () => {
  test('its timers come first, then those of the mesh', async () => {
    await fillSlots(0);
    expect((await openList()).timers.map(read)).toEqual([
      ['Working day Morning 7:00', 'Roller blind: Level 100%'],
      ['Weekend Afternoon 23:00', 'Living room: Off'],
    ]);
  });

  test('targets are saved as they show, and the rest of the document stays', async () => {
    const list = await openList();
    const editor = newTimer(list);
    const choice = open(TimerChangeDevice, { tag: 'EditTimer' });
    choosing(choice.chooser).press('Sofa lights', 'Desk lamp', 'Floor lamp');
    choice.chooser.showTab(1);
    choosing(choice.chooser).press('Bay window');
    choice.confirm();
    open(TimerDetails, asked()).done();
    await save(editor);

    expect(read(list.timers[1]).slice(1)).toEqual([
      'Sofa lights: Level 45%, RGB',
      'Floor lamp: Off',
      expect.stringMatching(/^Desk lamp: Level 100%, Temperature [1-9]\d%$/),
      'Bay window: Level 60%',
    ]);
    expect(stored().advancedScene.map(({ id }) => id)).toEqual([0, 10000, 1]);
    expect(stored()).toMatchObject({ bridgeName: 'Home bridge' });
  });

  test('another time leaves the actions as they were, and switches the timer on', async () => {
    const actions = [
      { type: 'group', target: '1', action: 'level', parameter: [1234], transitionTime: 900 },
      { type: 'zone', target: 'porch', action: 'onoff', parameter: [1] },
      { type: 'group', target: '199', action: 'onoff', parameter: [1] },
    ];
    stored().advancedScene[0].actions = actions;
    const list = await openList();
    list.switchTimer(list.timers[0]);
    await settle();
    expect(stored().schedule[0].onoff).toBe(false);

    const editor = open(EditTimer, list.timers[0]);
    editor.changeTime();
    asked().callback({ hour: 18, minute: 5, days: [1, 5] });
    await save(editor);
    expect(stored().advancedScene[0].actions).toEqual(actions);
    expect(stored().schedule).toMatchObject([{ onoff: true, dateType: 'week', date: [1, 5], hour: 18 }]);
    expect(read(list.timers[0])).toEqual([
      'Monday · Friday Afternoon 18:05',
      'Living room: Level 1%',
      'Unknown action: ',
      'Group199: On',
    ]);
  });

  test('an offline target keeps its action, a deleted one goes, and a scene replaces them', async () => {
    const offline = switchingOn('Roller blind');
    const editor = newTimer(await openList(), [offline, { kind: 'target', controlId: 199, index: 0, onOff: true }]);
    simulation.unplug('Roller blind');
    await settle();
    editor.chooseTargets();
    open(TimerDetails, asked()).done();
    expect(editor.state.actions).toEqual([offline]);

    editor.chooseScene();
    asked().callback(2);
    appEvents.emit('change_timer_devices', []);
    await save(editor);
    expect(stored().advancedScene[2].actions).toMatchObject([{ type: 'all', action: 'scene', parameter: [2] }]);
  });

  test("changes made at once, and another phone's, all stay", async () => {
    const list = await openList();
    stored().schedule.push({ ...stored().schedule[0], id: 1 });
    list.switchTimer(list.timers[0]);
    await save(newTimer(list, [switchingOn('Floor lamp')]));
    expect(stored().schedule.map(({ id, onoff }) => [id, onoff])).toEqual([
      [0, false],
      [1, true],
      [2, true],
    ]);
  });

  test.each([
    ['the timer is gone', () => stored().schedule.pop()],
    ['the gateway refuses', () => simulation.refuse(GATEWAY)],
    ['the gateway is silent', () => simulation.silence(GATEWAY)],
  ])('a change fails when %s', async (_, spoil) => {
    const list = await openList();
    spoil();
    list.switchTimer(list.timers[0]);
    await settle();
    expect([said(), list.timers[0].timer.isOn]).toEqual(['Operation failed', true]);
    expect(await save(open(EditTimer, list.timers[0]))).toBe('Operation failed');
    expect(navigation.goBack).not.toHaveBeenCalled();
  });

  test('while it is silent the timers of the mesh are listed, and its own follow when it is back', async () => {
    await fillSlots(4);
    simulation.silence(GATEWAY);
    const list = await openList();
    expect([said(), list.timers.length, list.isReading]).toEqual([WIFI_HINT, 1, false]);
    list.add();
    expect(said()).toBe(WIFI_HINT);
    expect(navigation.navigate).not.toHaveBeenCalled();

    simulation.silence(GATEWAY, false);
    await settle();
    expect([list.timers.length, list.state.isGatewayOutOfReach]).toEqual([2, false]);
  });

  test('it is found again at a new address', async () => {
    gatewayAddress.keep(mesh.addressOf(GATEWAY), '192.168.1.2');
    expect((await openList()).timers).toHaveLength(1);
  });

  test.each([
    [true, 'AddTimer'],
    [false, 'AddAutoScene'],
  ])('with built-in pictures %s, a new timer begins at %s', async (isBuiltIn, route) => {
    const list = await openList();
    jest.replaceProperty(constant, 'IS_THEME_IMAGE_LOCAL', isBuiltIn);
    list.add();
    expect(navigation.navigate).toHaveBeenCalledWith(route, { gateway: list.state.gateway });
  });
});

test('a new timer needs a repeat, and keeps its actions over a step back', () => {
  jest.setSystemTime(new Date(2025, 0, 1, 7, 5));
  const time = open(AddTimer, {});
  time.next();
  expect([time.state.lacksDays, navigation.navigate.mock.calls]).toEqual([true, []]);

  time.chooseRepeat();
  const repeat = open(TimerRepeat, asked());
  repeat.pick(4);
  repeat.finish();
  expect(time.state.days).toBeUndefined();
  repeat.pick(5);
  repeat.pick(1);
  repeat.finish();
  time.next();
  expect(asked().time).toEqual({ hour: 7, minute: 5, days: [1, 5] });

  open(EditTimer, asked()).chooseScene();
  asked().callback(1);
  time.next();
  expect(asked().actions).toEqual([{ kind: 'scene', sceneId: 1 }]);
});

test('after six rooms and groups another room is refused, another group is not', () => {
  const { chooser } = open(TimerChangeDevice, { tag: 'EditTimer' });
  const { press, isTicked } = choosing(chooser);
  press('All devices', 'Living room', 'Bedroom', 'Kitchen', 'Desk spots');
  chooser.showTab(1);
  press('Bedroom', 'Office', 'Bay window');
  expect([said(), isTicked('Office'), isTicked('Bay window')]).toEqual([expect.stringMatching('Up to 6'), false, true]);
});
