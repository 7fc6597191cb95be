/*
 * Drives the CreateHome screen without its view, against a test cloud whose records and faults the
 * tests can reach, while the calls to the mesh network are recorded. Each test starts with the
 * phone joined to an old home, which mounting the form leaves. What matters is where the phone
 * ends: in the new home, or back in the old one with nothing half made.
 */
import { logIn, withCloud } from '../../cloud/testing';
import { constant } from '../../core/constant';
import { currentHome, editHomes, readHomes } from '../../core/home/homes';
import { newHome } from '../../core/home/newHome';
import { SyncStorage } from '../../core/SyncStorage';
import { mountScreen } from '../../core/screen/testing';
import { recordCalls } from '../../platform/mesh/testing';
import { said } from '../testing';
import { CreateHome } from './CreateHome';

jest.spyOn(console, 'warn').mockImplementation(() => {});

const cloud = withCloud();
const navigate = jest.fn();
const OLD = '11121314';
let calls: ReturnType<typeof recordCalls>;

function form(fields: Partial<CreateHome['state']> = {}) {
  const screen = mountScreen(CreateHome, undefined, { navigate });
  screen.setState({ name: 'Flat', ...fields });
  return screen;
}

beforeEach(() => {
  localStorage.clear();
  navigate.mockClear();
  calls = recordCalls();
  logIn();
  editHomes(homes => homes.push(newHome({ netId: OLD, name: 'Old', password: '1234' })));
  SyncStorage.putValue('using', OLD);
  Object.assign(constant, { THEME_UID: '13', JOIN_MESH: 1, UUID: '', NET_AUTHORITY: '' });
});

// Without a typed id the server allots one, while 4711 is used as it stands. Only the second row
// expects rooms in the cloud, with the ids 0 to 3.
test.each([
  ['13', '', []],
  ['14', '4711', [0, 1, 2, 3]],
])('in theme %s two presses make one home, here and in the cloud', async (theme, meshId, rooms) => {
  constant.THEME_UID = theme;
  SyncStorage.putValue('themeUid', theme);
  const screen = form({ meshId });
  // The first call sets isCreating before it awaits anything, so the second returns at once.
  await Promise.all([screen.create(), screen.create()]);
  screen.end();

  const { homes, meshes } = cloud.records;
  expect([homes.length, meshes.length]).toEqual([1, 1]);
  expect(meshes[0].scenes.map(({ sceneId, name }) => `${sceneId} ${name}`)).toEqual(['256 ALL ON', '257 ALL OFF']);
  expect(homes[0].groups.map(group => group.groupId)).toEqual(rooms);
  expect(currentHome()).toMatchObject({
    uuid: homes[0].uid,
    accessMode: 'anonymous',
    netData: [{ meshUid: meshes[0].uid, netId: meshId || meshes[0].meshId }],
  });
  expect(currentHome()?.netData[0].rooms.filter(room => room.roomId < 32)).toHaveLength(4);
  expect(calls).toContainEqual(['switchNet', meshes[0].meshId, '', 'Flat', true]);
  // Entering the new home clears hasLeft, so the end of the screen doesn't call the phone back to
  // the old network.
  expect(calls).not.toContainEqual(['joinNet']);
  expect(navigate.mock.calls).toEqual([['Main']]);
});

test.each([
  ['/home-api/v1/meshId', 500, 'Please check the network!'],
  ['/meshs', { error: 'mesh exists' }, 'mesh exists'],
])(
  'when %s fails the phone is back in its old home, and a retry takes the same cloud home',
  async (path, fault, text) => {
    cloud.faults = { [path]: fault };
    const screen = form();
    await screen.create();
    expect([said(), currentHome()?.name, constant.UUID, readHomes().length]).toEqual([text, 'Old', '', 1]);
    // The exitNet is from mounting, the joinNet from the failed attempt.
    expect(calls).toEqual([['exitNet'], ['joinNet']]);

    cloud.faults = {};
    // The screen still has the homeUid of the first attempt, so createHome isn't called again and
    // the cloud keeps one home.
    await screen.create();
    expect([currentHome()?.name, cloud.records.homes.length]).toEqual(['Flat', 1]);
  },
);

// The rows follow the order of the checks: an empty name, an id that isn't plain, a reserved one,
// and one that a home on this phone already has.
test.each([
  [{ name: ' ' }, 'please_input_home_name'],
  [{ meshId: 'Haus 7' }, 'home_id_fault'],
  [{ meshId: '1' }, 'toast12'],
  [{ meshId: OLD }, 'toast12'],
])('%j is refused, and leaving joins the old network again', async (fields, text) => {
  const screen = form(fields);
  await screen.create();
  screen.end();
  expect([screen.state.fault?.text, cloud.records.homes, calls]).toEqual([text, [], [['exitNet'], ['joinNet']]]);
});
