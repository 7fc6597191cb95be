import { withCloud } from '../../cloud/testing';
import { constant } from '../../core/constant';
import { currentNet, editNet } from '../../core/home/homes';
import type { SceneItem } from '../../core/home/homeTypes';
import type { Routes } from '../../core/screen/routes';
import { switchRow } from '../../devices/rowControl';
import { MeshUtil } from '../../mesh/MeshUtil';
import { ZiRuzUdi } from '../../platform/mesh';
import { faults } from '../../platform/mesh/simulated/faults';
import { scheduler } from '../../platform/mesh/simulated/scheduler';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { GROUPS, SCENES } from '../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../platform/mesh/simulated/testing';
import { recordCalls } from '../../platform/mesh/testing';
import { ColorControl } from '../colour/ColorControl';
import { FINAL } from '../colour/lamp';
import { choosing, namesOf } from '../common/targets/testing';
import { CurtainControl } from '../settings/curtains/CurtainControl';
import { said } from '../testing';
import { DevicesSceneQuick } from './DevicesSceneQuick';
import { SceneDetails } from './SceneDetails';
import { inFurnishedHome, sceneCalled, settle, share, unitCalled } from './testing';

const cloud = withCloud();
const { navigation, open } = inFurnishedHome();

const EVENING = { sceneId: 0, name: 'Evening', icon: 3 };
const MOVIE = { sceneId: SCENES.movieNight, name: 'Movie night', icon: 0 };
const SOFA = { controlId: GROUPS.sofaLights, index: 0 };
const lamp = (name: string) => ({ controlId: mesh.addressOf(name), index: 0 });

const holds = (sceneId: number) => (name: string) => sceneId in unitCalled(name).scenes;
const membersOf = (name: string) => namesOf(sceneCalled(name)?.item ?? []).sort();
const shown = (screen: SceneDetails) => namesOf(screen.list.rows.value).sort();
const row = (screen: SceneDetails, name: string) => screen.list.rows.value.filter(each => each.name === name)[0];

async function save(screen: SceneDetails) {
  screen.save();
  await settle();
}

/** Goes through "Add / Delete", and hands back the chooser while it is still open. */
async function choose(screen: SceneDetails, ...names: string[]) {
  screen.choose();
  const chooser = open(DevicesSceneQuick, navigation.navigate.mock.lastCall[1] as Routes['DevicesSceneQuick']);
  choosing(chooser.chooser).press(...names);
  chooser.confirm();
  await settle();
  return chooser;
}

describe('storing', () => {
  const lamps = ['Floor lamp', 'Wardrobe lamp', 'Sofa left', 'Sofa right', 'Blind'];
  const newScene = () =>
    open(SceneDetails, { ...EVENING, devices: [...lamps.slice(0, 2).map(lamp), SOFA, lamp('Blind')] });

  test('lamps, a group and a blind come back as they were set, and the scene outlasts a reading of names', async () => {
    const screen = newScene();
    screen.list.dimLight(row(screen, 'Wardrobe lamp'), 35, true);
    screen.list.keep(SOFA, { delayTime: 1500 });
    await save(screen);
    const lights = lamps.map(name => unitCalled(name).light);
    MeshUtil.onOffGroup(0, false);
    MeshUtil.scene(EVENING.sceneId);
    await settle();

    expect(lamps.map(name => unitCalled(name).light)).toEqual(lights);
    expect([unitCalled('Sofa left').scenes[0].delay, 0 in unitCalled('Blind', 1).scenes]).toEqual([15, true]);
    expect(sceneCalled('Evening')).toMatchObject({
      icon: 3,
      item: [
        { name: 'Floor lamp' },
        { name: 'Wardrobe lamp', level: 35, onOff: true, hue: -1, delayTime: 0 },
        { name: 'Sofa left', temperature: -1, delayTime: 1500 },
        { name: 'Sofa right' },
        { name: 'Blind', index: 0 },
        { name: 'Blind', index: 1 },
      ],
    });
    expect(simulation.device(mesh.addressOf('Floor lamp')).stored.sceneVersion).toBe(1);
    expect(navigation.popToTop).toHaveBeenCalledTimes(1);

    const again = open(SceneDetails, EVENING);
    expect(shown(again)).toEqual(['Blind', 'Floor lamp', 'Sofa lights', 'Wardrobe lamp']);
    expect([row(again, 'Sofa lights').delayTime, row(again, 'Blind').delayTime]).toEqual([1500, 0]);
  });

  test('it holds with a fifth of the packets lost, the name first among them', async () => {
    const names = ['Floor lamp', 'Shelf lamp', 'Spotlights', 'Bedroom lamp', 'Wardrobe lamp', 'Piano lamp'];
    const screen = open(SceneDetails, { ...EVENING, devices: names.map(lamp) });
    simulation.answerVirtually(mesh.addressOf('Shelf lamp'));
    simulation.lose();
    simulation.loseEvery(5);
    await save(screen);
    simulation.otherPhone.nameGroup(GROUPS.sofaLights, 'Couch');
    await settle();
    expect([names.every(holds(0)), membersOf('Evening'), screen.state.failed]).toEqual([true, names.sort(), []]);
  });

  test.each([
    ['is silent', simulation.silence],
    ['refuses', simulation.refuse],
  ])('a lamp that %s is named, and keeps its old item', async (_, spoil) => {
    const screen = open(SceneDetails, MOVIE);
    const itemOf = (name: string) => sceneCalled(MOVIE.name)?.item?.find(item => item.name === name);
    const before = itemOf('Colour strip');
    spoil(mesh.addressOf('Colour strip'));
    screen.list.dimLight(row(screen, 'Ceiling lamp'), 80, true);
    await save(screen);
    expect([namesOf(screen.state.failed), itemOf('Colour strip')]).toEqual([['Colour strip'], before]);
    expect([itemOf('Ceiling lamp')?.level, navigation.goBack.mock.calls]).toEqual([80, []]);
  });

  test('a group is named when one of its lamps is silent', async () => {
    const screen = open(SceneDetails, { ...EVENING, devices: [SOFA] });
    simulation.silence('Sofa left');
    await save(screen);
    expect([namesOf(screen.state.failed), membersOf('Evening')]).toEqual([['Sofa lights'], ['Sofa right']]);
  });

  test('the home knows the members that have confirmed while a silent one is still asked', async () => {
    const screen = open(SceneDetails, { ...EVENING, devices: [lamp('Floor lamp'), lamp('Shelf lamp')] });
    simulation.silence('Shelf lamp');
    screen.save();
    await jest.advanceTimersByTimeAsync(4000);
    expect([membersOf('Evening'), screen.state.failed]).toEqual([['Floor lamp'], []]);
  });

  test('what missed its last command gets it before it stores what it does', async () => {
    const names = ['Floor lamp', 'Ceiling lamp', 'Colour strip', 'Curtain', 'Blind'];
    const screen = open(SceneDetails, { ...EVENING, devices: names.map(lamp) });
    const { list } = screen;
    simulation.lose(6);
    list.dimLight(row(screen, 'Floor lamp'), 35, true);
    list.switchLight(row(screen, 'Ceiling lamp'));
    list.openColours(row(screen, 'Colour strip'));
    const colours = open(ColorControl, navigation.navigate.mock.lastCall[1]);
    colours.setColour({ h: 21845, s: 65535, l: 32750 }, FINAL);
    colours.end();
    list.drawCurtain(row(screen, 'Curtain'), true);
    list.openBlades?.(row(screen, 'Blind'));
    const blades = open(CurtainControl, navigation.navigate.mock.lastCall[1]);
    blades.move(83);
    blades.turn(90);
    blades.end();
    await save(screen);
    const lights = names.map(name => unitCalled(name).scenes[0].light);
    expect([...lights, unitCalled('Blind', 1).scenes[0].light]).toMatchObject([
      { on: true, level: 35 * 655 },
      { on: false },
      { on: true, hue: 21845, level: 32750 },
      { on: true, level: 65535 },
      { on: true, level: 83 * 655 },
      { on: true, level: 50 * 655 },
    ]);
    expect(sceneCalled('Evening')?.item?.map(({ level }) => level)).toEqual([35, 0, 50, 100, 83, 50]);
  });

  describe('a scene that is edited', () => {
    const names = ['Floor lamp', 'Sofa left', 'Sofa right'];
    const inLamps = () => names.map(name => Math.round(unitCalled(name).scenes[0].light.level / 655));
    const inHome = () => sceneCalled('Evening')?.item?.map(({ level }) => level);

    /** Stores 30 % for all, and has them show 80 % before the scene is opened again. */
    async function edit(delayTime: number, spoil = () => {}) {
      const screen = open(SceneDetails, { ...EVENING, devices: [lamp('Floor lamp'), SOFA] });
      for (const each of screen.list.rows.value) {
        screen.list.dimLight(each, 30, true);
        screen.list.keep(each, { delayTime });
      }
      await save(screen);
      MeshUtil.levelGroup(0, 80, 1);
      await settle();
      spoil();
      return open(SceneDetails, EVENING);
    }

    test('is stored only once the longest delay is over, counted from when the lamps have heard', async () => {
      const { sceneRecall } = ZiRuzUdi;
      const screen = await edit(30_000, () => {
        const late = (...recall: Parameters<typeof sceneRecall>) => void setTimeout(() => sceneRecall(...recall), 300);
        jest.spyOn(ZiRuzUdi, 'sceneRecall').mockImplementationOnce(late);
      });
      screen.save();
      await jest.advanceTimersByTimeAsync(29_000);
      expect(navigation.goBack).not.toHaveBeenCalled();
      await settle();
      expect([inLamps(), inHome()]).toEqual(Array(2).fill([30, 30, 30]));
      expect(navigation.goBack).toHaveBeenCalledTimes(1);
    });

    test('a silent lamp is named before long', async () => {
      const screen = await edit(0, () => simulation.silence('Sofa left'));
      await settle();
      screen.save();
      await jest.advanceTimersByTimeAsync(14_000);
      expect(namesOf(screen.state.failed)).toEqual(['Sofa lights']);
    });

    test('lamps that are set meanwhile are stored without a delay', async () => {
      const screen = await edit(30_000);
      for (const each of screen.list.rows.value) screen.list.dimLight(each, 50, true);
      screen.save();
      await jest.advanceTimersByTimeAsync(10_000);
      expect([inLamps(), inHome()]).toEqual(Array(2).fill([50, 50, 50]));
      expect(navigation.goBack).toHaveBeenCalledTimes(1);
    });

    test('a lamp that misses what it is set to is stored with the scene, after its delay', async () => {
      const screen = await edit(12_000);
      await jest.advanceTimersByTimeAsync(1000);
      screen.list.dimLight(row(screen, 'Sofa lights'), 50, true);
      simulation.lose();
      screen.list.dimLight(row(screen, 'Floor lamp'), 50, true);
      await jest.advanceTimersByTimeAsync(3000);
      await save(screen);
      expect([inLamps(), inHome()]).toEqual(Array(2).fill([30, 50, 50]));
    });

    test('stays as it was when the user goes back before the delay is over', async () => {
      const screen = await edit(30_000);
      screen.list.dimLight(row(screen, 'Floor lamp'), 50, true);
      screen.save();
      expect(screen.backPressed()).toBe(true);
      await jest.advanceTimersByTimeAsync(20_000);
      expect(screen.backPressed()).toBe(false);
      screen.end();
      await settle();
      expect([inLamps(), inHome()]).toEqual(Array(2).fill([30, 30, 30]));
    });

    test.each([0, 12_000])('a lamp that missed it shows it before it stores it: delay %i', async delayTime => {
      const screen = await edit(delayTime, () => {
        for (const name of names.slice(0, 2)) simulation.silence(name);
      });
      await settle();
      for (const name of names) simulation.silence(name, false);
      await save(screen);
      expect([inLamps(), inHome()]).toEqual(Array(2).fill([30, 30, 30]));
    });

    test('a lamp that missed it keeps the light that it was given since, and one that has lost it stores its own', async () => {
      const screen = await edit(0, () => {
        simulation.lose();
        delete unitCalled('Sofa left').scenes[0];
      });
      await settle();
      screen.list.dimLight(row(screen, 'Floor lamp'), 50, true);
      await save(screen);
      expect([inLamps(), inHome()]).toEqual(Array(2).fill([50, 80, 30]));
    });
  });

  describe.each([
    ['a colour lamp', 'Floor lamp'],
    ['a dimmer', 'Wardrobe lamp'],
    ['a load of a panel', 'Living room panel'],
    ['a curtain', 'Curtain'],
  ])('a scene that has %s on is edited while it is off', (_, name) => {
    const missNext = () => {
      simulation.silence(name);
      setTimeout(() => simulation.silence(name, false), 300);
    };
    const switchOff = () => switchRow({ ...lamp(name), isGroup: false }, false);
    const loseAnswers = () => {
      faults.arriving = answer => (answer.name === 'onSceneRecallStatus' ? undefined : answer);
    };

    test.each([
      { what: 'it misses the scene, and is stored on', spoil: missNext, on: true },
      { what: 'its answer gets lost, and it is stored off once it is switched off', spoil: loseAnswers, on: false },
      { what: 'it misses that it is switched off, and is stored off', spoilOff: missNext, on: false },
      { what: 'it was switched off just before, and is stored on', spoil: switchOff, on: true },
    ])('$what', async ({ spoil, spoilOff, on }) => {
      const member = lamp(name);
      const switchTo = (isOn: boolean) => {
        MeshUtil.onOff(member.controlId, 0, isOn);
        return settle();
      };
      await switchTo(true);
      await save(open(SceneDetails, { ...EVENING, devices: [member, lamp('Ceiling lamp')] }));
      await switchTo(false);
      // The list of all devices tells less of a light than the reports that follow.
      ZiRuzUdi.allDevices();
      await settle();

      scheduler.pace = 1;
      spoil?.();
      const { list, save: done } = open(SceneDetails, EVENING);
      await jest.advanceTimersByTimeAsync(1500);
      spoilOff?.();
      const [row] = list.rows.value.filter(({ controlId }) => controlId === member.controlId);
      if (!on && name === 'Curtain') list.drawCurtain(row, false);
      else if (!on) list.switchLight(row);
      await jest.advanceTimersByTimeAsync(500);
      done();
      await settle();
      const item = sceneCalled('Evening')?.item?.find(({ controlId }) => controlId === member.controlId);
      expect([unitCalled(name).scenes[0].light.on, item?.onOff]).toEqual([on, on]);
      expect(navigation.goBack).toHaveBeenCalled();
    });
  });

  test.each(['Curtain', 'Floor lamp'])(
    'a curtain that another hand closes on its way stays closed when %s is stored',
    async name => {
      const screen = open(SceneDetails, { ...EVENING, devices: [lamp('Curtain'), lamp(name)] });
      scheduler.pace = 1;
      screen.list.drawCurtain(row(screen, 'Curtain'), true);
      await jest.advanceTimersByTimeAsync(2200);
      MeshUtil.curtainDraw(mesh.addressOf('Curtain'), false);
      await jest.advanceTimersByTimeAsync(800);
      await save(open(SceneDetails, { ...EVENING, devices: [lamp(name)] }));
      expect(unitCalled('Curtain').light.on).toBe(false);
    },
  );

  test('a curtain that is still on its way is stored as where it is going', async () => {
    const screen = open(SceneDetails, { ...EVENING, devices: [lamp('Curtain')] });
    scheduler.pace = 1;
    screen.list.drawCurtain(row(screen, 'Curtain'), true);
    screen.save();
    await jest.advanceTimersByTimeAsync(3000);
    expect(unitCalled('Curtain').light.level).toBeLessThan(65535);
    expect([sceneCalled('Evening')?.item?.[0].level, unitCalled('Curtain').scenes[0].light.level]).toEqual([
      100, 65535,
    ]);
  });

  test('a look at the colours of a group changes nothing', async () => {
    const screen = open(SceneDetails, { ...EVENING, devices: [SOFA] });
    MeshUtil.onOff(mesh.addressOf('Sofa right'), 0, false);
    await settle();
    screen.list.openColours(row(screen, 'Sofa lights'));
    open(ColorControl, navigation.navigate.mock.lastCall[1]).end();
    await save(screen);
    expect(['Sofa left', 'Sofa right'].map(name => unitCalled(name).scenes[0].light.on)).toEqual([true, false]);
    expect(sceneCalled('Evening')?.item?.map(({ onOff }) => onOff)).toEqual([true, false]);
  });

  test('a member that is offline stays', async () => {
    const [entry] = currentNet()?.devices ?? [];
    const away = { controlId: 'AA:00:00:00:00:01', index: 0, name: 'Away', isGroup: false, level: 12 };
    editNet(net => net.devices.push({ ...entry, btAddr: away.controlId, name: away.name }));
    editNet(() => sceneCalled(MOVIE.name)?.item?.push(away));
    const screen = open(SceneDetails, MOVIE);
    await save(screen);
    expect([namesOf(screen.state.failed), sceneCalled(MOVIE.name)?.item]).toEqual([
      ['Away'],
      expect.arrayContaining([away]),
    ]);
  });

  test.each(['Ceiling lamp', 'Sofa left'])(
    '%s gets power only while the others store, and keeps its item',
    async name => {
      const itemOf = () => sceneCalled(MOVIE.name)?.item?.find(item => item.name === name);
      const before = itemOf();
      simulation.unplug(name);
      await settle();
      simulation.silence('Colour strip');
      open(SceneDetails, MOVIE).save();
      await jest.advanceTimersByTimeAsync(1000);
      simulation.unplug(name, false);
      await settle();
      expect([before?.name, itemOf()]).toEqual([name, before]);
    },
  );

  test('the scene of a desk lamp can start a program', async () => {
    const screen = open(SceneDetails, { ...EVENING, devices: [lamp('Desk lamp')] });
    screen.list.keep(lamp('Desk lamp'), { fyrdalSceneMode: 9, transitionTime: 800, delayTime: 150 });
    await save(screen);
    expect(unitCalled('Desk lamp').scenes[0]).toMatchObject({
      mode: { functionId: 32768, parameters: [3, 0, 0, 0, 0, 0] },
      transition: 800,
      delay: 1,
    });
  });

  test('outside the network nothing changes', async () => {
    const screen = newScene();
    constant.JOIN_MESH = 0;
    await save(screen);
    expect([said(), sceneCalled('Evening')]).toEqual(['Please join the network first', undefined]);
  });

  test('the demo home stores every member and sends nothing', async () => {
    jest.replaceProperty(constant, 'MESH_DEMO', 1);
    editNet(({ devices }) => {
      for (const entry of devices) entry.transitionTime = 3000;
    });
    const screen = newScene();
    screen.list.keep(SOFA, { fyrdalSceneMode: 7 });
    const calls = recordCalls();
    await save(screen);
    jest.restoreAllMocks();
    expect([new Set(membersOf('Evening')), calls]).toEqual([new Set(lamps), []]);
    // The fade that lamps have by themselves isn't the scene's.
    expect(sceneCalled('Evening')?.item?.some(({ transitionTime }) => transitionTime !== 0)).toBe(false);
  });

  test('a scene of the demo home keeps its light when only a delay is changed', async () => {
    const light = () => sceneCalled('Evening')?.item?.map(({ level, hue, temperature }) => [level, hue, temperature]);
    jest.replaceProperty(constant, 'MESH_DEMO', 1);
    const lamps = { ...EVENING, devices: [lamp('Floor lamp'), SOFA] };
    const screen = open(SceneDetails, lamps);
    for (const each of screen.list.rows.value) screen.list.dimLight(each, 30, true);
    await save(screen);
    const before = light();
    MeshUtil.levelGroup(0, 80, 1);
    const again = open(SceneDetails, EVENING);
    again.list.keep(lamp('Floor lamp'), { delayTime: 500 });
    await save(again);
    jest.restoreAllMocks();
    expect([before?.map(([level]) => level), light()]).toEqual([[30, 30, 30], before]);
  });

  test('"All devices" brings the lamps without a room too', () => {
    const chooser = open(DevicesSceneQuick, { type: 1, router: 1, ...EVENING });
    chooser.chooser.showTab(1);
    choosing(chooser.chooser).press('All devices');
    chooser.confirm();
    const screen = open(SceneDetails, navigation.replace.mock.lastCall[1] as Routes['SceneDetails']);
    expect(shown(screen)).toEqual(['Awning', 'Bay window', 'Blind', 'Curtain', 'Roller blind']);
  });
});

describe('changing the members', () => {
  const leaving = ['Ceiling lamp', 'Sofa left', 'Sofa right'];

  test('a lamp and a group forget the scene, and no other', async () => {
    const screen = open(SceneDetails, MOVIE);
    (await choose(screen, 'Ceiling lamp', 'Sofa lights', 'Floor lamp')).end();
    expect([leaving.some(holds(MOVIE.sceneId)), holds(SCENES.dinner)('Ceiling lamp')]).toEqual([false, true]);
    expect(membersOf(MOVIE.name)).toEqual(['Colour strip', 'Curtain']);
    expect(shown(screen)).toEqual(['Colour strip', 'Curtain', 'Floor lamp']);
  });

  test('a lamp that is busy at first forgets the scene when it is asked again', async () => {
    const screen = open(SceneDetails, MOVIE);
    simulation.refuse('Ceiling lamp');
    setTimeout(() => simulation.refuse('Ceiling lamp', false), 1000);
    const chooser = await choose(screen, 'Ceiling lamp');
    expect([chooser.state.failed, holds(MOVIE.sceneId)('Ceiling lamp')]).toEqual([[], false]);
  });

  test('a silent lamp is named, and stays a member', async () => {
    const screen = open(SceneDetails, MOVIE);
    simulation.silence(mesh.addressOf('Sofa left'));
    const chooser = await choose(screen, 'Ceiling lamp', 'Sofa lights');
    expect([namesOf(chooser.state.failed), navigation.goBack.mock.calls]).toEqual([['Sofa left'], []]);
    chooser.end();
    const members = ['Colour strip', 'Curtain', 'Sofa left'];
    expect([membersOf(MOVIE.name), shown(screen)]).toEqual([members, members]);
  });

  test('backing out leaves the members of a new scene', () => {
    const screen = open(SceneDetails, { ...EVENING, devices: [SOFA] });
    screen.choose();
    open(DevicesSceneQuick, navigation.navigate.mock.lastCall[1] as Routes['DevicesSceneQuick']).end();
    expect(shown(screen)).toEqual(['Sofa lights']);
  });
});

describe('in a shared home', () => {
  async function stored() {
    const { scenes } = share(cloud, [{ ...EVENING, sort: 0 }]);
    const screen = open(SceneDetails, { ...EVENING, devices: [lamp('Floor lamp'), lamp('Shelf lamp'), SOFA] });
    simulation.silence(mesh.addressOf('Shelf lamp'));
    await save(screen);
    const inCloud = () => namesOf(scenes[0].items as SceneItem[]);
    return { screen: open(SceneDetails, EVENING), inCloud };
  }

  test('the cloud gets the groups, and the lamps that confirmed', async () => {
    const { screen, inCloud } = await stored();
    expect(inCloud()).toEqual(['Floor lamp', 'Sofa lights']);
    simulation.silence(mesh.addressOf('Sofa left'));
    await choose(screen, 'Sofa lights');
    expect([inCloud(), membersOf('Evening')]).toEqual(Array(2).fill(['Floor lamp', 'Sofa left']));
  });

  test('the lamps of a group that is edited take the scene after the delay of the group', async () => {
    share(cloud, [{ ...EVENING, sort: 0 }]);
    const screen = open(SceneDetails, { ...EVENING, devices: [SOFA] });
    screen.list.dimLight(row(screen, 'Sofa lights'), 30, true);
    screen.list.keep(SOFA, { delayTime: 12_000 });
    await save(screen);
    MeshUtil.levelGroup(0, 80, 1);
    await settle();
    await save(open(SceneDetails, EVENING));
    expect(['Sofa left', 'Sofa right'].map(name => unitCalled(name).scenes[0].light.level)).toEqual([19650, 19650]);
  });

  test('a list that could not be read is not written, and a second Confirm takes the lamp out', async () => {
    const { screen, inCloud } = await stored();
    cloud.faults = { 'GET /v4/homeScene/sceneId': { error: 'homeScene busy' } };
    navigation.goBack.mockClear();
    const chooser = await choose(screen, 'Floor lamp');
    expect([inCloud(), said()]).toEqual([['Floor lamp', 'Sofa lights'], 'Please check the network!']);
    expect(navigation.goBack).not.toHaveBeenCalled();
    cloud.faults = {};
    chooser.confirm();
    await settle();
    expect([inCloud(), navigation.goBack.mock.calls.length]).toEqual([['Sofa lights'], 1]);
  });

  test.each<[string, (typeof cloud.faults)[string]]>([
    ['homeScene locked', { error: 'homeScene locked' }],
    ['Please check the network!', 503],
  ])('with "%s" the scene stays open, and a second Done stores it', async (reason, fault) => {
    const { scenes } = share(cloud, [{ ...EVENING, sort: 0 }]);
    const screen = open(SceneDetails, { ...EVENING, devices: [lamp('Floor lamp')] });
    cloud.faults = { 'PUT /v4/homeScene': fault };
    jest.spyOn(console, 'warn').mockImplementation();
    await save(screen);
    expect([said(), navigation.popToTop.mock.calls]).toEqual([reason, []]);
    cloud.faults = {};
    await save(screen);
    expect([namesOf(scenes[0].items as SceneItem[]), membersOf('Evening')]).toEqual(Array(2).fill(['Floor lamp']));
    expect(navigation.popToTop).toHaveBeenCalledTimes(1);
  });
});
