import { loadSharedScenes } from '../../cloud/sharedScenes';
import { withCloud } from '../../cloud/testing';
import { currentNet, editNet } from '../../core/home/homes';
import type { SceneEntry } from '../../core/home/homeTypes';
import { MeshUtil } from '../../mesh/MeshUtil';
import { enterHome } from '../../mesh/testing';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { GROUPS, NETWORKS, ROOMS, SCENES } from '../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../platform/mesh/simulated/testing';
import { choosing, namesOf } from '../common/targets/testing';
import { setNameAndRoom } from '../common/writes/nameAndRoom';
import { removeGroup } from '../common/writes/removeGroup';
import { said } from '../testing';
import { DevicesSceneQuick } from './DevicesSceneQuick';
import { EditScene } from './EditScene';
import { EditGroup } from './groups/EditGroup';
import { Scene } from './Scene';
import { SceneDetails } from './SceneDetails';
import { SwitchLoadDelayTime } from './SwitchLoadDelayTime';
import { inFurnishedHome, sceneCalled, settle, share, unitCalled } from './testing';

const cloud = withCloud();
const { navigation, open, join } = inFurnishedHome();

const tiles = ({ grid }: Scene) => grid.state.value.scenes;
const ids = (screen: Scene) => tiles(screen).map(({ sceneId }) => sceneId);
const dinner = () => sceneCalled('Dinner') as SceneEntry;

async function name(text: string, scene?: SceneEntry) {
  const screen = open(EditScene, { scene });
  screen.setName(text);
  screen.confirm();
  screen.confirm();
  await settle();
  return screen;
}

describe('the grid', () => {
  test('a deleted scene leaves the lamps and stays away, also when the first messages are lost', async () => {
    const screen = open(Scene, undefined);
    simulation.lose(2);
    screen.grid.delete(dinner());
    await settle();
    expect([ids(screen), unitCalled('Dining lamp').scenes]).toEqual([[256, 257, SCENES.movieNight], {}]);
  });

  test('a scene whose name the network keeps stays, with its members', async () => {
    const screen = open(Scene, undefined);
    simulation.loseEvery(1);
    screen.grid.delete(dinner());
    await settle();
    simulation.loseEvery(0);
    expect([ids(screen), dinner().item?.length, said()]).toEqual([
      [256, 257, SCENES.dinner, SCENES.movieNight],
      expect.any(Number),
      'There is a device configuration failure',
    ]);
  });

  test('a new order is stored by "Done", and dropped by the back key', async () => {
    const screen = open(Scene, undefined);
    const reverse = () => {
      screen.grid.startSorting();
      screen.grid.sort([...tiles(screen)].reverse());
    };
    reverse();
    expect([screen.backPressed(), ids(screen)]).toEqual([true, [256, 257, 1, 2]]);
    reverse();
    screen.grid.load();
    await screen.grid.saveOrder();
    expect(tiles(screen).map(({ sceneId, sort }) => `${sort}: ${sceneId}`)).toEqual([
      '0: 2',
      '1: 1',
      '2: 257',
      '3: 256',
    ]);
  });

  test('in a shared home nothing jumps back', async () => {
    const network = share(
      cloud,
      ['One', 'Two', 'Three'].map((name, sort) => ({ sceneId: sort + 1, name, icon: 0, sort })),
    );
    await loadSharedScenes();
    const screen = open(Scene, undefined);
    await name('First', sceneCalled('One'));
    screen.grid.delete(sceneCalled('Two') as SceneEntry);
    screen.grid.startSorting();
    screen.grid.sort([...tiles(screen)].reverse());
    screen.grid.saveOrder();
    await settle();
    const inCloud = [...network.scenes].sort((a, b) => a.sort - b.sort);
    expect([tiles(screen), inCloud].map(namesOf)).toEqual(Array(2).fill(['Three', 'ALL OFF', 'ALL ON', 'First']));
  });

  /** A shared home with the sofa lights in a scene; gives its members as the cloud has them. */
  async function shareSofaLights() {
    const sofa = { destType: 'group', groupId: GROUPS.sofaLights, name: 'Sofa lights', isHsl: true, level: 15 };
    const network = share(cloud, [
      { sceneId: SCENES.movieNight, name: 'Movie night', icon: 0, sort: 0, items: [sofa] },
    ]);
    await loadSharedScenes();
    return () => network.scenes.find(({ sceneId }) => sceneId === SCENES.movieNight)?.items;
  }

  test('the lamps of a dissolved group stay in the scenes of a shared home', async () => {
    const inCloud = await shareSofaLights();
    removeGroup(GROUPS.sofaLights);
    await settle();
    const { list } = open(SceneDetails, { sceneId: SCENES.movieNight, name: 'Movie night', icon: 0 });
    expect(namesOf(list.rows.value)).toEqual(['Sofa left', 'Sofa right']);
    expect(inCloud()).toMatchObject(
      ['Sofa left', 'Sofa right'].map(name => ({ bdAddr: mesh.addressOf(name), level: 15 })),
    );
  });

  test.each([
    [
      'its group',
      () => {
        const group = { groupId: GROUPS.sofaLights, name: 'Sofa lights', roomId: ROOMS.livingRoom, callback() {} };
        const screen = open(EditGroup, group);
        choosing(screen.chooser).press('Sofa left');
        screen.done();
      },
    ],
    ['its room', () => setNameAndRoom({ controlId: mesh.addressOf('Sofa left'), index: 0 }, { roomId: ROOMS.kitchen })],
  ])('so does a lamp that leaves %s, beside the group', async (_, leave) => {
    const inCloud = await shareSofaLights();
    MeshUtil.addDeviceGroups(mesh.addressOf('Floor lamp'), 0, [0, ROOMS.livingRoom, GROUPS.sofaLights]);
    await settle();
    leave();
    await settle();
    const items = [{ groupId: GROUPS.sofaLights }, { bdAddr: mesh.addressOf('Sofa left'), level: 15 }];
    expect([inCloud(), namesOf(sceneCalled('Movie night')?.item ?? [])]).toMatchObject([
      items,
      ['Sofa lights', 'Sofa left'],
    ]);
  });

  test('a phone that has the group in a scene of its own reads the scenes of its lamps anew', async () => {
    const versionOf = (name: string) => simulation.device(name).stored.sceneVersion ?? 0;
    const before = ['Sofa left', 'Night light left'].map(versionOf);
    removeGroup(GROUPS.sofaLights);
    removeGroup(GROUPS.nightLights);
    await settle();
    // The night lights are in no scene
    expect(['Sofa left', 'Night light left'].map(versionOf)).toEqual([before[0] + 1, before[1]]);
  });

  test('what the cloud refuses is told, and taken back', async () => {
    share(cloud, [{ sceneId: 1, name: 'One', icon: 0, sort: 0 }]);
    await loadSharedScenes();
    const screen = open(Scene, undefined);
    cloud.faults = { 'PUT /v4/homeScene': { error: 'homeScene locked' } };
    await name('First', sceneCalled('One'));
    expect([said(), namesOf(tiles(screen))]).toEqual(['homeScene locked', ['One', 'ALL ON', 'ALL OFF']]);
  });

  test('a scene that the cloud doesn’t delete stays in the lamps too', async () => {
    const { sceneId, name } = dinner();
    share(cloud, [{ sceneId, name, icon: 0, sort: 0 }]);
    await loadSharedScenes();
    const screen = open(Scene, undefined);
    cloud.faults = { 'DELETE /v4/homeScene/sceneId': { error: 'homeScene locked' } };
    screen.grid.delete(dinner());
    await settle();
    expect([said(), ids(screen)]).toEqual(['homeScene locked', [sceneId, 256, 257]]);
    expect(Object.keys(unitCalled('Dining lamp').scenes)).toEqual([String(sceneId)]);
  });

  test('what the cloud takes late changes nothing in the home that the user has gone to meanwhile', async () => {
    share(cloud, [{ sceneId: SCENES.dinner, name: 'Dinner', icon: 0, sort: 0 }]);
    await loadSharedScenes();
    const screen = open(Scene, undefined);
    screen.grid.delete(dinner());
    enterHome({ netId: '0A0B0C0D', name: 'Office', password: '1234' });
    editNet(net => net.scene.push({ sceneId: SCENES.dinner, name: 'Meeting', icon: 0, sort: 0 }));
    await settle();
    expect(namesOf(currentNet()?.scene ?? [])).toContain('Meeting');
  });

  test.each([
    [false, 'Successful operation', [{ name: 'Old lantern', level: 30 }]],
    [true, 'Sync failed', undefined],
  ])('"Synchronize" with the old lamp silent: %s', async (isSilent, result, members) => {
    await join(NETWORKS.cottage);
    simulation.silence(mesh.addressOf('Old lantern'), isSilent);
    const screen = open(Scene, undefined);
    screen.sync();
    expect(screen.state.sync).toEqual({ done: 0, count: 1 });
    await settle();
    expect([said(), screen.state.sync]).toEqual([result, undefined]);
    simulation.otherPhone.nameGroup(1, 'Lounge');
    await settle();
    const learned = tiles(screen).find(({ sceneId }) => sceneId === 3);
    expect(learned?.item?.map(({ name, level }) => ({ name, level }))).toEqual(members);
  });
});

describe('name and icon', () => {
  test('a new scene gets the lowest free id, and none when all are taken', async () => {
    await name('Evening');
    expect(navigation.navigate.mock.lastCall).toMatchObject(['DevicesSceneQuick', { sceneId: 0, name: 'Evening' }]);
    navigation.navigate.mockClear();
    editNet(net => net.scene.push(...Array.from({ length: 256 }, (_, sceneId) => ({ ...dinner(), sceneId }))));
    await name('Evening');
    expect([said(), navigation.navigate.mock.calls]).toEqual(['Beyond', []]);
  });

  test('the cloud is asked for one id, however often the user presses', async () => {
    const network = share(cloud, []);
    cloud.faults = { 'PUT /v4/homeScene': { error: 'homeScene locked' } };
    const screen = await name('Evening');
    expect([said(), navigation.navigate.mock.calls]).toEqual(['homeScene locked', []]);
    cloud.faults = {};
    screen.confirm();
    await settle();
    expect(network.scenes.slice(2)).toEqual([{ sceneId: 1, name: 'Evening', icon: 0, sort: 258, items: [] }]);
    expect(navigation.navigate).toHaveBeenCalledTimes(1);
  });

  test('another name has at most 20 bytes, and reaches the devices', async () => {
    expect((await name('x'.repeat(21), dinner())).state.fault).toMatch('too long');
    await name('x'.repeat(20), dinner());
    expect([sceneCalled('x'.repeat(20))?.sceneId, navigation.goBack.mock.calls.length]).toEqual([SCENES.dinner, 1]);
  });
});

test('quick controls: a room and a lamp in it are stored side by side, and what was not on offer stays', () => {
  const hidden = { controlId: 64 + ROOMS.office, type: 'group', name: 'Sensors', index: 0 };
  editNet(net => net.quick.push(hidden, { controlId: 0, type: 'group', name: 'All devices', index: 0 }));
  const screen = open(DevicesSceneQuick, { type: 0 });
  choosing(screen.chooser).press('All devices', 'Kitchen', 'Dining lamp');
  screen.confirm();
  expect(currentNet()?.quick).toEqual([
    hidden,
    { controlId: ROOMS.kitchen, type: 'group', name: 'Kitchen', index: 0 },
    { controlId: mesh.addressOf('Dining lamp'), type: 'light', name: 'Dining lamp', index: 0 },
  ]);
});

test('a new delay goes back with the fade as it came', () => {
  const member = { controlId: 160, isGroup: true, unitIndex: 0 };
  const callback = jest.fn();
  const screen = open(SwitchLoadDelayTime, { ...member, name: 'Pair', time: 2000, delayTime: 0, callback });
  screen.edit();
  navigation.navigate.mock.lastCall[1].callback(1500);
  screen.end();
  expect(callback).toHaveBeenCalledWith({ ...member, transitionTime: 2000, delayTime: 1500 });
});
