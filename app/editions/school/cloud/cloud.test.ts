/*
 * Runs the three cloud screens against a simulated school server and mesh, from the login through
 * adding a gateway to its deletion. The helpers go through the screens' own methods and build on
 * each other: a classroom is opened, the user logs in, and the gateway screen looks up its room.
 * Faults set on the cloud or silence in the mesh then break single steps.
 */
import { SCHOOL_ACCOUNT } from '../../../../devcloud/accounts';
import { SCHOOL } from '../../../../devcloud/servers/schoolServer';
import { answerRequests, withCloud } from '../../../cloud/testing';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { SyncStorage } from '../../../core/SyncStorage';
import { DemoHomeUtil } from '../../../devices/DemoHomeUtil';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { NETWORKS } from '../../../platform/mesh/simulated/startingWorld';
import { said } from '../../../screens/testing';
import { open, openClassroom, sceneCalled, stack, wait } from '../testing';
import { EducateEnergy } from './EducateEnergy';
import { EducateGateway } from './EducateGateway';
import { EducateGatewaySetting } from './EducateGatewaySetting';
import { SchoolUtil } from './SchoolUtil';

const cloud = withCloud();
/**
 * SchoolUtil logs its requests through console.info, so these calls show whether the school cloud
 * was asked and what was written down.
 */
const log = jest.spyOn(console, 'info').mockImplementation(() => {});
jest.spyOn(console, 'warn').mockImplementation(() => {});

async function logIn(password = SCHOOL_ACCOUNT.pwd, ms?: number) {
  const screen = open(EducateEnergy, undefined);
  screen.setState({ name: SCHOOL_ACCOUNT.name, password });
  screen.submit();
  await wait(ms);
  return screen;
}

test('values are escaped in the path, and a classroom is a text there and a number in the body', async () => {
  const sent = answerRequests({});
  await SchoolUtil.getRoom('a/b', '0103');
  await SchoolUtil.createRoom('s', '0103', 'Ours');
  await SchoolUtil.getGateWayUid('AA:BB:CC:00:00:01');
  await SchoolUtil.deleteGateway('u');
  // The path uses up its values: DELETE has an empty body left, GET has none. The slash in a/b
  // becomes %2F, and 0103 turns into 103 only in the body.
  expect(sent.map(({ method, url, body }) => [method, url.split('/api/school/v1')[1], body])).toEqual([
    ['GET', '/room/schoolUid/a%2Fb/meshId/0103', undefined],
    ['POST', '/room', { schoolUid: 's', meshId: 103, name: 'Ours' }],
    ['GET', '/gateway/bdAddr/AA:BB:CC:00:00:01', undefined],
    ['DELETE', '/gateway/uid/u', {}],
  ]);
});

describe('the login', () => {
  beforeEach(() => jest.useFakeTimers());

  test("leads to the user's school, and keeps the account but never the password", async () => {
    await logIn();
    expect(stack.navigate.mock.calls).toEqual([
      ['EducateGateway', { uid: 'teacher-1', schoolUid: SCHOOL.uid, name: SCHOOL.name }],
    ]);
    // A second screen reads the name from storage, while its password starts empty.
    expect(open(EducateEnergy, undefined).state).toMatchObject({ name: 'school', password: '' });
    expect(JSON.stringify(log.mock.calls)).not.toContain(SCHOOL_ACCOUNT.pwd);
  });

  test("with a wrong password shows the server's text", async () => {
    await logIn('guess');
    expect([said(), SyncStorage.getText('educateLoginName')]).toEqual(['wrong account or password', '']);
  });

  // The answers are handed out in order: first to the login, then to the list of schools, which
  // counts as empty when the body lacks it.
  test.each([
    ['without a token', [{ body: { uid: 'u' } }], 'The login failed'],
    ['without a school', [{ body: { uid: 'u' }, headers: { token_uid: 't' } }, { body: {} }], 'No school!'],
  ])('%s leads nowhere', async (_, answers, text) => {
    answerRequests(...answers);
    await logIn();
    expect([said(), stack.navigate.mock.calls]).toEqual([text, []]);
  });

  test('is given up when the server is silent, whose late answer opens nothing', async () => {
    cloud.faults = { '/school/uid': 'silent' };
    // The login and the list of schools are answered; only the school's name is awaited. 21 s lies
    // just past the 20 s after which the screen gives up.
    await logIn(undefined, 21_000);
    expect(said()).toBe('Please check the network!');
    cloud.faults = {};
    await wait(60_000);
    expect(stack.navigate).not.toHaveBeenCalled();
  });
});

describe('the gateway', () => {
  async function openGateway() {
    const screen = open(EducateGateway, { uid: 'teacher-1', schoolUid: SCHOOL.uid, name: SCHOOL.name });
    await wait();
    return screen;
  }

  async function addGateway() {
    const page = await openClassroom(NETWORKS.artRoom);
    await logIn();
    const screen = await openGateway();
    // With no gateway in the mesh or the cloud the press starts a search; from offline without an
    // address it would only look up again.
    expect(screen.state.status).toBe('none');
    screen.add();
    await wait();
    const [{ btAddr }] = screen.search.finds.value?.found ?? [];
    screen.search.choose(btAddr);
    screen.search.confirm();
    await wait(10_000);
    return { page, screen, btAddr };
  }

  async function remove(screen: EducateGateway) {
    screen.add();
    // Takes the parameters that the press has just handed to the navigation, so the setting screen
    // sees isLine as the gateway screen knew it.
    open(EducateGatewaySetting, stack.navigate.mock.lastCall[1]).confirm();
    await wait(12_000);
  }

  test('is added and bound once, and deleted from mesh and cloud', async () => {
    const { page, screen, btAddr } = await addGateway();
    expect(screen.state).toMatchObject({ status: 'online', btAddr });
    expect(cloud.records).toMatchObject({ schoolRooms: [{ meshId: 401 }], schoolGateways: [{ bdAddr: btAddr }] });

    // The scene changes lamps, and the gateway list comes anew, but with the same addresses; no
    // request may follow.
    log.mockClear();
    page.startScene(sceneCalled('Projection'));
    await wait();
    expect(log).not.toHaveBeenCalled();

    await remove(screen);
    expect([screen.state.status, simulation.device(btAddr).network]).toEqual(['none', undefined]);
    expect(cloud.records.schoolGateways).toEqual([]);
  });

  test('is not called online before the cloud has bound it, which a press asks for again', async () => {
    cloud.faults = { 'POST /api/school/v1/gateway': { error: 'try later' } };
    const { screen, btAddr } = await addGateway();
    expect([screen.state.status, cloud.records.schoolGateways]).toEqual(['none', []]);
    cloud.faults = {};
    screen.add();
    await wait();
    // The address was kept for binding, so the press has bound it instead of starting a search:
    // the finds stay undefined.
    expect([screen.state.status, screen.search.finds.value]).toEqual(['online', undefined]);
    expect(cloud.records.schoolGateways).toMatchObject([{ bdAddr: btAddr }]);
  });

  test('is opened with the version that it has now', async () => {
    const { screen, btAddr } = await addGateway();
    const units = constant.ALL_DEVICES_UNITS.filter(({ controlId }) => controlId === btAddr);
    appEvents.emit('gateWays', [{ ...units[0], version: '9.9' }]);
    screen.add();
    expect(stack.navigate.mock.lastCall[1]).toMatchObject({ btAddr, btVersion: '9.9' });
  });

  test('of the sample says why it leads nowhere', async () => {
    await openClassroom();
    DemoHomeUtil.saveEducateDemo();
    // The sample's gateways aren't followed, so the status is still offline without an address,
    // and the press ends at the demo guard.
    (await openGateway()).add();
    expect(said()).toContain('demo');
  });

  test('that does not agree to leave stays bound', async () => {
    const { screen, btAddr } = await addGateway();
    simulation.silence(btAddr);
    await remove(screen);
    expect([said(), screen.state.status]).toEqual(['Delete failed, please try again', 'online']);
    expect(cloud.records.schoolGateways).toHaveLength(1);
  });

  test('that only the cloud knows is offline, whichever other is in the mesh, and its binding stays', async () => {
    await addGateway();
    const { schoolGateways } = cloud.records;
    schoolGateways.push({ ...schoolGateways[0], uid: 'other', bdAddr: 'AA:BB:CC:00:00:01' });
    // The candidates are the mesh's own gateway, then the bound ones in order; the last wins, so
    // the pushed address is shown, and it isn't in the mesh.
    const screen = await openGateway();
    expect(screen.state).toEqual({ status: 'offline', btAddr: 'AA:BB:CC:00:00:01' });
    await remove(screen);
    expect(cloud.records.schoolGateways).toHaveLength(2);
  });

  test('has its room made once a visit', async () => {
    await openClassroom();
    await logIn();
    cloud.faults = { 'POST /api/school/v1/room': { error: 'no more rooms' } };
    const screen = await openGateway();
    expect(said()).toBe('no more rooms');
    cloud.faults = {};
    screen.add();
    await wait();
    // The press asks for the room again but doesn't make it a second time, though the server would
    // now allow it.
    expect([cloud.records.schoolRooms, screen.search.finds.value]).toEqual([[], undefined]);
  });
});
