import { appEvents } from '../../../core/events';
import { currentNet } from '../../../core/home/homes';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { ZiRuzUdi } from '../../../platform/mesh';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { HOME, SCENES } from '../../../platform/mesh/simulated/startingWorld';
import { world } from '../../../platform/mesh/simulated/world';
import { joinFurnishedHome, said } from '../../testing';
import { makeRoom } from './makeRoom';
import { forgetGroupName, nameScene } from './networkNames';
import { renameRoom } from './renameRoom';

let home: ReturnType<typeof joinFurnishedHome>;
beforeEach(() => {
  jest.useFakeTimers();
  home = joinFurnishedHome();
  said();
});
afterEach(() => {
  home.end();
  jest.restoreAllMocks();
});

const wait = (ms: number) => jest.advanceTimersByTimeAsync(ms);

const network = () => world.networks.get(HOME.id);
const roomsNamed = (wanted: string) => currentNet()?.rooms.filter(({ name }) => name === wanted).length;
const nameOfScene = (id: number) => currentNet()?.scene.find(({ sceneId }) => Number(sceneId) === id)?.name;
const nameOfRoom = (id: number) => currentNet()?.rooms.find(({ roomId }) => Number(roomId) === id)?.name;

/** Another phone changes something: the home reads all names again. */
const readAgain = () => simulation.otherPhone.nameGroup(3, 'Study');

test.each([
  ['room', () => renameRoom(1, 'Lounge'), () => nameOfRoom(1), 'setGroupName'],
  ['scene', () => nameScene(SCENES.movieNight, 'Cinema'), () => nameOfScene(SCENES.movieNight), 'setSceneName'],
] as const)('a %s keeps its name while the devices have not taken another', async (_, rename, nameNow, message) => {
  const before = nameNow();
  jest.spyOn(ZiRuzUdi, message).mockImplementation(() => {});
  const isTaken = rename();
  await wait(4000);
  readAgain();
  await wait(6000);
  expect([await isTaken, said(), nameNow()]).toEqual([false, expect.stringContaining('failure'), before]);
});

test('of two new names that follow each other quickly the second stays', async () => {
  simulation.lose();
  renameRoom(1, 'Loung');
  await wait(1500);
  renameRoom(1, 'Lounge');
  await wait(12_000);
  expect([network()?.groupNames[1].name, nameOfRoom(1), said()]).toEqual(['Lounge', 'Lounge', undefined]);
});

test('nobody hears in another home that the last one has not taken a name', async () => {
  jest.spyOn(ZiRuzUdi, 'setGroupName').mockImplementation(() => {});
  const isTaken = renameRoom(1, 'Lounge');
  appEvents.emit('join_mesh', '21222324');
  expect([await isTaken, said()]).toEqual([false, undefined]);
});

test('a room that is deleted right after it was added stays away', async () => {
  simulation.lose();
  const { roomId = 0 } = makeRoom('Attic') ?? {};
  await wait(1500);
  MeshUtil.deleteGroup(roomId);
  forgetGroupName(roomId, 'Attic');
  await wait(12_000);
  expect([network()?.groupNames[roomId], roomsNamed('Attic'), said()]).toEqual([undefined, 0, undefined]);
});

describe('devices that cut names', () => {
  beforeEach(() => {
    const store = ZiRuzUdi.setSceneName;
    jest.spyOn(ZiRuzUdi, 'setSceneName').mockImplementation((type, id, name) => {
      store(type, id, new TextDecoder().decode(new TextEncoder().encode(name).slice(0, 20)));
    });
  });

  test.each(['Living room movie night', '客厅电影之夜晚'])('take "%s" as far as they can', async name => {
    const isTaken = nameScene(SCENES.movieNight, name);
    await wait(1000);
    expect(await Promise.race([isTaken, 'waiting'])).toBe(true);
  });
});

test.each(['Terrace', 'Terrace and garden lamps'])('a name that only adds to "%s" is told again', async before => {
  await Promise.all([renameRoom(1, before), wait(1000)]);
  simulation.lose();
  await Promise.all([renameRoom(1, `${before} 2`), wait(4000)]);
  expect(network()?.groupNames[1].name).toBe(`${before} 2`);
});
