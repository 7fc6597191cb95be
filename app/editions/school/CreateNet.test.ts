/*
 * Checks how a grade and a class become a classroom's network: its id, name, scenes and theme,
 * what happens when it exists already, and that the cloud isn't asked about it. `create` goes
 * through the screen as a user would and returns what the mesh was told to switch to.
 */
import { answerRequests } from '../../cloud/testing';
import { constant } from '../../core/constant';
import { currentHome, currentNet, editHomes, readHomes } from '../../core/home/homes';
import { newHome } from '../../core/home/newHome';
import { schoolScenes } from '../../core/stored';
import { recordCalls } from '../../platform/mesh/testing';
import { CreateNet } from './CreateNet';
import { open, stack } from './testing';

/**
 * `choose` takes a place counted from 0, so grade 3 is place 2. A number left out leaves that half
 * unchosen.
 */
function create(grade?: number, classNumber?: number) {
  const calls = recordCalls();
  const screen = open(CreateNet, { callback() {} });
  if (grade) screen.choose('grade', grade - 1);
  if (classNumber) screen.choose('class', classNumber - 1);
  screen.createNet();
  // Keeps the first three arguments of each `switchNet` call: id, password and name. An empty
  // result means that no switch took place.
  return calls.flatMap(([name, ...args]) => (name === 'switchNet' ? [args.slice(0, 3)] : []));
}

// The id is grade and class with two digits each: 1 and 1 give "0101", 19 and 99 give "1999".
test.each([
  [1, 1, '0101', 'First grade1Class'],
  [19, 99, '1999', 'Senior year99Class'],
])('grade %i and class %i are the network %s', (grade, classNumber, netId, name) => {
  expect(create(grade, classNumber)).toEqual([[netId, '1234', name]]);
  expect(currentHome()).toMatchObject({ themeUid: '9', netData: [{ netId, rooms: [], scene: schoolScenes.read() }] });
  expect(currentNet()?.scene).toHaveLength(6);

  // The same choice again switches nothing and adds no home, yet the screen still goes back, which
  // makes two calls.
  expect(create(grade, classNumber)).toEqual([]);
  expect([readHomes().length, stack.goBack.mock.calls.length]).toEqual([1, 2]);
});

test('half a choice writes nothing, and the other half is asked for', () => {
  const screen = open(CreateNet, { callback() {} });
  // Place 2 is a valid grade, so `lacking` names just the class.
  screen.choose('grade', 2);
  screen.createNet();
  expect([screen.state.lacking, readHomes(), schoolScenes.read()]).toEqual(['class', [], undefined]);
});

// The home begins with another theme and is found by its id, "0312" for grade 3 and class 12. Its
// theme becomes "9", while name and password stay.
test('a stored classroom keeps its name and password, and gets the scenes that it lacks', () => {
  editHomes(homes => homes.push(newHome({ netId: '0312', name: 'Music', password: '4711' }, { themeUid: '2' })));
  expect(create(3, 12)).toEqual([['0312', '4711', 'Music']]);
  expect([currentHome()?.themeUid, currentNet()?.scene.map(({ sceneId }) => sceneId)]).toEqual([
    '9',
    [0, 1, 2, 3, 4, 5],
  ]);
});

test("the cloud isn't asked about a classroom: every school has one with its id", async () => {
  Object.assign(constant, { HOME_MESH_URL: 'https://config.test/v4/homeMesh', PHONE_IMEI: 'phone' });
  const sent = answerRequests({ body: { accessMode: 'anonymous', uid: 'm1' } });
  create(3, 12);
  // Leaves time for a request to go out, without which the empty list would prove little.
  await new Promise(resolve => setTimeout(resolve, 5));
  expect(sent.filter(({ url }) => url.includes('0312'))).toEqual([]);
  // The prepared answer says "anonymous", so this would differ if it had been applied.
  expect(currentHome()?.accessMode).toBe('');
  constant.PHONE_IMEI = '';
});
