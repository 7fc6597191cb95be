/*
 * Checks what a new home contains and that a drawn network id avoids the stored ones.
 */
import { editHomes } from './homes';
import { newHome, newNetId } from './newHome';

beforeEach(() => localStorage.clear());

test('a home begins with the usual rooms and the two built-in scenes', () => {
  const home = newHome({ netId: '11', name: 'Villa', password: '1234' });
  expect(home).toMatchObject({ name: 'Villa', authority: 'manage', accessMode: 'private', themeUid: '2' });
  const [net] = home.netData;
  // A room's three ids are its lamp id, that plus 32 and that plus 64.
  expect(net.rooms.map(room => room.roomId)).toEqual([0, 32, 64, 1, 33, 65, 2, 34, 66, 3, 35, 67]);
  expect(net.scene.map(scene => [scene.sceneId, scene.name])).toEqual([
    [256, 'ALL ON'],
    [257, 'ALL OFF'],
  ]);
});

test('a network id is drawn again while a stored home has it', () => {
  editHomes(homes => homes.push(newHome({ netId: '10101010', name: 'Villa', password: '1234' })));
  const random = jest.spyOn(Math, 'random');
  // Each value gives 10 plus its tenfold rounded down: four zeros make 10101010, which is taken,
  // then 0.99 gives 19.
  for (const drawn of [0, 0, 0, 0, 0.99, 0, 0, 0]) random.mockReturnValueOnce(drawn);
  expect(newNetId()).toBe('19101010');
  random.mockRestore();
});
