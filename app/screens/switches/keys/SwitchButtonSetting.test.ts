import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { currentNet } from '../../../core/home/homes';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { NETWORKS, SCENES } from '../../../platform/mesh/simulated/startingWorld';
import { choosing } from '../../common/targets/testing';
import { setLoad } from '../../common/writes/loads';
import { said } from '../../testing';
import { boundKeys, deviceCalled, giveUp, handedOn, join, leave, lightOf, mount, navigation, settle } from '../testing';
import { namesOf } from './binding';
import type { TargetKind } from './keyFunctions';
import { OrvineRemoteSelectGroup } from './OrvineRemoteSelectGroup';
import { SwitchButtonSetting } from './SwitchButtonSetting';
import { SwitchChooseDevice } from './SwitchChooseDevice';
import { SwitchPercent } from './SwitchPercent';

const {
  BTN_FUNC_ON: ON,
  BTN_FUNC_OFF: OFF,
  BTN_FUNC_ONOFF_TOGGLE: TOGGLE,
  BTN_FUNC_CUSTOM: CUSTOM,
  BTN_FUNC_SCENE: SCENE,
  BTN_FUNC_LEVEL: LEVEL,
  BTN_FUNC_HUE_TOGGLE: HUE,
  BTN_FUNC_TEMPERATURE_TOGGLE: WARMTH,
  BTN_FUNC_CURTAIN_ANGLE: ANGLE,
  BTN_FUNC_RHYTHM_MODE: RHYTHM,
  BTN_FUNC_RHYTHM_DEMO: RHYTHM_DEMO,
} = constant;

const NEWER = 'Living room panel';
const OLDER = 'Old panel';

let screen: SwitchButtonSetting;

async function open(name: string, buttonChoose: number) {
  screen = mount(SwitchButtonSetting, { ...deviceCalled(name), buttonChoose, name, roomId: 1 });
  if (/remote/i.test(name)) simulation.press(name, 3);
  await settle();
}

function chooseFunction(func: number) {
  screen.chooseFunction();
  handedOn().callback(func);
}

function openChooser(kind: TargetKind = 'light') {
  screen.chooseTargets(kind);
  return mount(SwitchChooseDevice, handedOn());
}

function tick(names: readonly string[], kind?: TargetKind) {
  const targets = openChooser(kind);
  choosing(targets.chooser).press(...names);
  if (targets.chooser.isValid()) targets.confirm();
  leave(targets);
}

async function confirm() {
  screen.confirm();
  await settle();
}

function shown() {
  const net = currentNet();
  return { ...screen.binding, targets: net && namesOf(net, screen.binding.targets) };
}

beforeEach(() => join());

describe.each([NEWER, OLDER])('a key of %s', panel => {
  const key = panel === NEWER ? 3 : 1;

  test.each<[string, number, string, string, object, number]>([
    ['switches a lamp', TOGGLE, 'Floor lamp', 'Floor lamp', { on: true }, 0],
    ['switches a room on', ON, 'Bedroom', 'Bedroom lamp', { on: true }, 0],
    ['switches a group off', OFF, 'Sofa lights', 'Sofa left', { on: false }, 0],
    ['dims by a step', LEVEL, 'Desk lamp', 'Desk lamp', { level: 65535 - 9830 }, -15],
    ['turns the colour', HUE, 'Floor lamp', 'Floor lamp', { hue: 6553 }, 10],
    ['turns the white', WARMTH, 'Bedroom lamp', 'Bedroom lamp', { temperature: 8000 + 16383 }, 25],
    ['opens a curtain', ON, 'Curtain', 'Curtain', { on: true }, 0],
  ])('%s, and reads back', async (_, func, target, device, light, percent) => {
    await open(panel, key);
    chooseFunction(func);
    if (percent) screen.edit({ percent });
    tick([target], target === 'Curtain' ? 'curtain' : 'light');
    await confirm();
    expect(said()).toBe('Successful operation');
    simulation.press(panel, key - 1);
    expect(lightOf(device)).toMatchObject(light);

    await open(panel, key);
    expect(shown()).toMatchObject({ func, targets: [target], ...(percent && { percent }) });
  });

  test('starts a scene, once one is chosen', async () => {
    await open(panel, key);
    chooseFunction(SCENE);
    await confirm();
    expect(screen.state.fault).toEqual({ row: 'scene', text: 'toast25' });
    screen.chooseScene();
    handedOn().callback(SCENES.movieNight);
    await confirm();
    simulation.press(panel, key - 1);
    expect(lightOf('Ceiling lamp').on).toBe(false);
    await open(panel, key);
    expect([screen.sceneName, screen.binding.isAuto]).toEqual(['Movie night', panel === NEWER]);
  });

  test('starts a loop only on colour lamps', async () => {
    await open(panel, key);
    chooseFunction(ON);
    tick(['Sofa lights']);
    screen.edit({ loop: 1 });
    await confirm();
    await open(panel, key);
    expect([screen.offersLoop, screen.binding.loop]).toEqual([true, 1]);
    tick(['Sofa lights', 'Kitchen']);
    expect(screen.offersLoop).toBe(false);
  });

  test('is written only after the panel has answered, and a silent panel is no success', async () => {
    simulation.silence(panel);
    await open(panel, key);
    chooseFunction(ON);
    tick(['Floor lamp']);
    await confirm();
    expect(said()).toBe('Waiting for the panel to answer');

    simulation.silence(panel, false);
    await settle(3000);
    expect([screen.hasAnswered, shown().targets]).toEqual([true, ['Floor lamp']]);
    simulation.silence(panel);
    await confirm();
    await giveUp();
    expect(said()).toBe('The panel did not answer. Not all keys have been set.');
  });
});

test.each([
  [NEWER, 3],
  [OLDER, 1],
  ['Bedside remote', 1],
])('a key of %s gets its lamp, though the message was lost and the screen is left', async (panel, key) => {
  await open(panel, key);
  chooseFunction(ON);
  tick(['Floor lamp']);
  simulation.lose();
  screen.confirm();
  leave(screen);
  await giveUp();
  if (/remote/i.test(panel)) expect(simulation.isAwake(panel)).toBe(false);
  await open(panel, key);
  expect(shown()).toMatchObject({ func: ON, targets: ['Floor lamp'] });
});

describe('a newer panel', () => {
  test('shows for each key what it does, and nothing of the last one meanwhile', async () => {
    await open(NEWER, 4);
    expect([screen.state.name, shown()]).toMatchObject(['Sofa', { func: TOGGLE, targets: ['Sofa lights'] }]);
    screen.select(5);
    expect(screen.state.binding).toBeUndefined();
    screen.select(2);
    await settle();
    expect(shown()).toMatchObject({ func: TOGGLE, targets: ['Picture light'] });
    screen.select(6);
    await confirm();
    expect([screen.state.fault?.text, boundKeys(NEWER)]).toEqual(['toast23', [3, 4]]);
  });

  test('keeps a target that has gone offline, and an edit against a late answer', async () => {
    await open(NEWER, 3);
    chooseFunction(ON);
    tick(['Floor lamp', 'Piano lamp']);
    await confirm();
    simulation.unplug('Floor lamp');
    await open(NEWER, 3);
    tick([]);
    expect(shown().targets?.sort()).toEqual(['Floor lamp', 'Piano lamp']);
    chooseFunction(OFF);
    MeshUtil.getButtonSetting(screen.params.btAddr);
    await settle();
    expect(screen.binding.func).toBe(OFF);
  });

  test.each([[['Floor lamp']], [['All devices', 'Extractor fan']]])(
    'keeps driving its own load when %j are pressed',
    async names => {
      setLoad({ controlId: deviceCalled('Kitchen panel').btAddr, index: 0 }, true, 0);
      await settle();
      MeshUtil.getAllDevices();
      await settle();
      await open('Kitchen panel', 1);
      chooseFunction(ON);
      tick(names);
      await confirm();
      simulation.press('Kitchen panel', 0);
      expect([lightOf('Kitchen panel').on, lightOf('Floor lamp').on]).toEqual([true, true]);
    },
  );

  test('keeps the name in home and panel; a bad name leaves the key to be programmed', async () => {
    await open(NEWER, 1);
    screen.typeName('Wall');
    await confirm();
    expect([screen.nameOf(1), simulation.device(NEWER).stored.swBtnName?.[0]]).toEqual(['Wall', 'Wall']);
    screen.select(2);
    screen.typeName('x'.repeat(31));
    await confirm();
    expect([screen.state.nameFault, screen.nameOf(2), boundKeys(NEWER)]).toEqual([
      'The name is too long, please re-enter',
      '2',
      [3, 4, 0, 1],
    ]);
  });

  test('turns the blades of a curtain that has them', async () => {
    await open(NEWER, 3);
    chooseFunction(ANGLE);
    tick(['Curtain'], 'curtain');
    expect([said(), shown().targets]).toEqual(['Please check the Angle Control Curtain', []]);
    tick(['Blind'], 'curtain');
    await confirm();
    simulation.press(NEWER, 2);
    expect([lightOf('Blind').on, lightOf('Blind', 1).level]).toEqual([false, 6553]);
    await open(NEWER, 3);
    expect(shown()).toMatchObject({ func: ANGLE, targets: ['Blind'], percent: 10 });
  });

  test('brings lamps and curtains of a custom key into their states', async () => {
    const details = (name: string, apperanceType: string, level: number) => {
      const target = { controlId: deviceCalled(name).btAddr, index: 0, isGroup: false, apperanceType };
      appEvents.emit('switch_choose_details', { data: [{ ...target, isLevel: true, level }], apperanceType });
    };
    await open(NEWER, 3);
    chooseFunction(CUSTOM);
    tick(['Wardrobe lamp']);
    expect(navigation.navigate).toHaveBeenLastCalledWith(
      'SwitchChooseDetails',
      expect.objectContaining({ key: 'panel' }),
    );
    details('Wardrobe lamp', 'light', 30);
    details('Curtain', 'curtain', 70);
    await confirm();
    simulation.press(NEWER, 2);
    expect([lightOf('Wardrobe lamp').level, lightOf('Curtain').level]).toEqual([30 * 655, 70 * 655]);
  });

  test('tells of a refusal, and asks before curtains take the place of lamps', async () => {
    await open(NEWER, 1);
    simulation.refuse(NEWER);
    await confirm();
    expect(said()).toBe('The panel refused the setting. Not all keys have been set.');
    screen.pressTargets('curtain');
    expect([screen.state.dialog, navigation.navigate.mock.calls]).toEqual(['curtain', []]);
  });

  test.each([
    [TOGGLE, 1],
    [LEVEL, 1],
    [ANGLE, 0],
    [RHYTHM, 0],
    [CUSTOM, 0],
  ])('from switching a lamp to function %i, %i target is left', async (func, count) => {
    await open(NEWER, 1);
    chooseFunction(func);
    expect(screen.binding.targets).toHaveLength(count);
  });

  test('has "All devices" stand for what is below it, unless each target has a state of its own', async () => {
    await open(NEWER, 3);
    chooseFunction(TOGGLE);
    tick(['Bedroom', 'All devices', 'Floor lamp']);
    expect(shown().targets).toEqual(['All devices']);
    chooseFunction(CUSTOM);
    tick(['Bedroom', 'All devices', 'Floor lamp']);
    expect(handedOn().chooseData).toHaveLength(3);
  });

  test('offers only lamps that can do what the key does', async () => {
    await open(NEWER, 3);
    chooseFunction(HUE);
    expect(Object.keys(choosing(openChooser().chooser).listed())).toEqual(['Living room', 'Office']);
    chooseFunction(RHYTHM_DEMO);
    tick(['Shelf lamp']);
    expect([said(), shown().targets]).toEqual(['Pls update', []]);
  });
});

test.each([TOGGLE, CUSTOM])(
  'function %i of an older panel takes neither two lamps nor one beside a group',
  async func => {
    await open(OLDER, 1);
    chooseFunction(func);
    for (const names of [
      ['Floor lamp', 'Piano lamp'],
      ['Floor lamp', 'Sofa lights'],
    ]) {
      tick(names);
      expect([said(), shown().targets]).toEqual(['Please select 1 device or 6 groups or update the firmware', []]);
    }
  },
);

test('the older list of an older panel doesn’t confirm another lamp', async () => {
  await open(OLDER, 1);
  chooseFunction(TOGGLE);
  tick(['Floor lamp']);
  await confirm();
  tick(['Floor lamp', 'Piano lamp']);
  simulation.lose();
  screen.confirm();
  MeshUtil.getButtonSetting(screen.params.btAddr);
  await giveUp();
  await open(OLDER, 1);
  expect(shown().targets).toEqual(['Piano lamp']);
});

test('an older panel doesn’t take the newer functions', async () => {
  await open(OLDER, 1);
  chooseFunction(RHYTHM);
  expect([said(), screen.binding.func]).toEqual(['Pls update', 0]);
});

describe('remotes', () => {
  test('the ring of the six-key remote follows its power key', async () => {
    await open('Remote', 6);
    expect([screen.binding.func, screen.isFunctionFixed, screen.isNameFixed]).toEqual([TOGGLE, true, true]);
    tick(['Desk lamp']);
    await confirm();
    simulation.press('Remote', 6);
    expect([boundKeys('Remote'), lightOf('Desk lamp').level]).toEqual([[5, 6, 7, 8, 9], 65535 - 6550]);
  });

  test('the large remote keeps the name of key 8 in the second place', async () => {
    await open('Large remote', 8);
    screen.typeName('Film');
    await confirm();
    expect([screen.nameOf(8), simulation.device('Large remote').stored.swBtnName]).toEqual(['Film', { 1: 'Film' }]);
  });

  test('the dial key of the round remote offers neither a name nor targets that would be of no use', async () => {
    await open('Bedside remote', 4);
    expect([screen.isNameFixed, screen.isBuiltIn]).toEqual([true, true]);
    screen.select(1);
    expect([screen.isNameFixed, screen.isBuiltIn]).toEqual([false, false]);
  });

  test('the robot remote keeps the scenes of its other keys', async () => {
    join(NETWORKS.gallery);
    const { settings } = simulation.device('Gallery remote');
    settings.scenes = [255, 12, ...Array(8).fill(255)];
    await open('Gallery remote', 2);
    expect(screen.sceneName).toBe('Scene12');
    screen.select(1);
    screen.chooseScene();
    handedOn().callback(1);
    screen.select(3);
    expect(screen.sceneName).toBe('Please choose');
    await confirm();
    expect([settings.scenes.slice(0, 3), said()]).toEqual([[1, 12, 255], 'Successful operation']);
  });

  test('a controller is bound only to what it has told or the user has ticked', async () => {
    const visit = async () => {
      const page = mount(OrvineRemoteSelectGroup, deviceCalled('Controller'));
      await settle();
      return { page, user: choosing(page.chooser) };
    };
    const first = await visit();
    first.page.confirm();
    expect([first.page.waking.isPrompting, navigation.goBack.mock.calls]).toEqual([true, []]);
    simulation.press('Controller');
    await settle();
    expect(first.user.isTicked('All devices')).toBe(true);
    first.user.press('All devices', 'Kitchen', 'Night lights');
    first.page.confirm();
    leave(first.page);
    await settle();
    simulation.press('Controller', 0);
    expect(['Worktop light', 'Night light left', 'Bedroom lamp'].map(name => lightOf(name).on)).toEqual([
      true,
      true,
      false,
    ]);
    expect(boundKeys('Controller')).toEqual([0, 1, 2, 3]);
    const { user } = await visit();
    expect(['Kitchen', 'Night lights', 'Bedroom'].map(user.isTicked)).toEqual([true, true, false]);
  });
});

test.each<[number, string, number[]]>([
  [LEVEL, '-30', [-30]],
  [LEVEL, '0', []],
  [HUE, '-30', []],
  [HUE, '150', []],
  [HUE, '100', [100]],
])('the step of function %i, typed as %s', (buttonFun, text, answers) => {
  const callback = jest.fn();
  const list = mount(SwitchPercent, { buttonFun, percent: 10, callback });
  list.type(text);
  list.finish();
  expect(callback.mock.calls.flat()).toEqual(answers);
});
