import { constant } from '../../core/constant';
import { currentNet } from '../../core/home/homes';
import { MeshUtil } from '../../mesh/MeshUtil';
import { storeRecords } from '../../platform/mesh/simulated/records';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { GROUPS, HOME, lampHome } from '../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../platform/mesh/simulated/testing';
import { store } from '../../platform/store';
import { namesOf } from '../common/targets/testing';
import { joinAsNewPhone } from '../testing';
import { Scene } from './Scene';
import { SceneDetails } from './SceneDetails';
import { inFurnishedHome, sceneCalled, settle, unitCalled } from './testing';

const { open, join } = inFurnishedHome();

const EVENING = { sceneId: 0, name: 'Evening', icon: 3 };

describe('a stored scene', () => {
  const PANEL = 'Living room panel';
  const KEY = 2;
  const lamps = ['Sofa left', 'Sofa right', 'Wardrobe lamp'];
  const lights = () => lamps.map(name => unitCalled(name).light);
  let asStored: ReturnType<typeof lights>;

  async function afterAllOff(recall: () => void) {
    MeshUtil.onOffGroup(0, false);
    await settle();
    recall();
    await settle();
    return lights();
  }

  const pressKey = () => simulation.press(PANEL, KEY);

  beforeEach(async () => {
    const devices = [GROUPS.sofaLights, mesh.addressOf('Wardrobe lamp')].map(controlId => ({ controlId, index: 0 }));
    const screen = open(SceneDetails, { ...EVENING, devices });
    for (const row of screen.list.rows.value) screen.list.dimLight(row, 35, true);
    screen.save();
    MeshUtil.buttonSetting(mesh.addressOf(PANEL), [], KEY, constant.BTN_FUNC_SCENE, EVENING.sceneId, true, true);
    await settle();
    asStored = lights();
  });

  test('comes back from a wall key', async () => {
    expect(asStored.map(({ on }) => on)).toEqual([true, true, true]);
    expect(await afterAllOff(pressKey)).toEqual(asStored);
  });

  test('is found by a second phone, with its members, and comes back from there', async () => {
    await join(HOME, joinAsNewPhone);
    const { grid } = open(Scene, undefined);
    const [tile] = grid.state.value.scenes.filter(({ name }) => name === EVENING.name);
    expect(namesOf(tile.item ?? []).sort()).toEqual(lamps);
    expect(namesOf(open(SceneDetails, EVENING).list.rows.value).sort()).toEqual(['Sofa lights', 'Wardrobe lamp']);
    expect(await afterAllOff(() => grid.recall(tile))).toEqual(asStored);
  });

  test('is gone for the wall key and for a second phone once it is deleted', async () => {
    open(Scene, undefined).grid.delete({ ...EVENING, sort: 0 });
    expect((await afterAllOff(pressKey)).map(({ on }) => on)).toEqual([false, false, false]);
    await join(HOME, joinAsNewPhone);
    expect(currentNet()?.scene.map(({ sceneId }) => sceneId)).not.toContain(EVENING.sceneId);
  });
});

test('500 lamps are stored in three passes, without a write of the home for each answer', async () => {
  const house = { ...HOME, id: '12131415', name: 'Lamp house', rooms: ['Hall'] };
  await join(house, network => {
    mesh.start(storeRecords(lampHome({ ...house, lamps: 500 })));
    return joinAsNewPhone(network);
  });
  const screen = open(SceneDetails, { ...EVENING, devices: [{ controlId: 0, index: 0 }] });
  simulation.silence('Lamp 7');
  const setItem = jest.spyOn(store, 'setItem');
  screen.save();
  await jest.advanceTimersByTimeAsync(200_000);
  const writes = setItem.mock.calls.filter(([key]) => key === 'data').length;
  setItem.mockRestore();

  expect([sceneCalled(EVENING.name)?.item?.length, namesOf(screen.state.failed)]).toEqual([499, ['Lamp 7']]);
  // The name before the passes; the members after the first; what they show and the lamps' versions after the last.
  expect(writes).toBe(4);
}, 60_000);
