import { answerRequests, withCloud } from '../../cloud/testing';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { Routes } from '../../core/screen/routes';
import { mountScreen } from '../../core/screen/testing';
import { meshEvents } from '../../platform/mesh';
import { Firmware } from './Firmware';

jest.useFakeTimers();
jest.spyOn(console, 'warn').mockImplementation(() => {});

const cloud = withCloud();
const navigate = jest.fn();
let screen: Firmware;

const installed = (appId: number, versionMajor: number, versionMinor: number) => ({
  appId,
  versionMajor,
  versionMinor,
});
const offered = (...version: [number, number, number]) => ({ ...installed(...version), uri: 'https://images.test/a' });
const rows = () => screen.state.data.map(row => `${row.currentVersion} to ${row.newVersion}`);

async function open(params: Routes['Firmware']) {
  screen = mountScreen(Firmware, params, { navigate });
  await jest.advanceTimersByTimeAsync(3000);
}

beforeEach(() => {
  Object.assign(constant, { THEME_UID: '13', OTA_DATA: [installed(1, 1, 9), installed(2, 2, 0), installed(3, 1, 0)] });
});
afterEach(() => screen.end());

test('the network is offered the first image of each kind, where that is newer', async () => {
  const body = [offered(3, 1, 0), offered(3, 9, 0), offered(2, 1, 99), { appId: 1 }, offered(1, 1, 10)];
  const sent = answerRequests({ body: { result: true, body } });
  await open({ version: 'all' });
  expect(sent[0].url).toMatch(/firmwareOtas\?appId=1&appId=2&appId=3$/);
  expect(rows()).toEqual(['1 1.9 to 1 1.10']);

  meshEvents.emit('onMeshStatus', 0);
  expect(screen.state).toEqual({ data: [], lookUp: undefined });
});

test.each([
  ['a lamp', 94, '?appId=7'],
  ['a Wi-Fi gateway', 100, '?appId=7&env=dev'],
])('%s is looked up alone, and the versions of the network stay', async (_, pid, query) => {
  const sent = answerRequests({ body: { result: true, body: [offered(7, 2, 0)] } });
  await open({ version: '7 1.2', btAddr: 'C2:10:00:00:00:01', pid, cid: 32771 });
  expect([new URL(sent[0].url).search, rows()]).toEqual([query, ['7 1.2 to 7 2.0']]);
  expect(constant.OTA_DATA).toHaveLength(3);
});

test('what a device has just installed is not offered again', async () => {
  const reply = { body: { result: true, body: [offered(7, 2, 0)] } };
  answerRequests(reply, reply);
  await open({ version: '7 1.2', btAddr: 'C2:10:00:00:00:01', pid: 58, cid: 32771 });
  screen.open(screen.state.data[0]);
  appEvents.emit('firmware_installed', navigate.mock.lastCall[1]);
  expect(rows()).toEqual([]);

  screen.initData();
  await jest.advanceTimersByTimeAsync(3000);
  expect(screen.state).toEqual({ data: [], lookUp: 'answered' });
});

test.each(['silent', 500, { error: 'busy' }] as const)(
  'a cloud that gives %j is not taken for "all is well"',
  async fault => {
    cloud.faults = { firmwareOta: fault };
    await open({ version: 'all' });
    expect(screen.state.lookUp).toBe('failed');
  },
);

test('a battery device of app id 61776 has its fixed row also without the cloud', async () => {
  cloud.faults = { firmwareOta: 'silent' };
  await open({ version: '61776 0.6', btAddr: 'C2:10:00:00:00:01', pid: 58, cid: 32771 });
  expect(screen.state.data).toMatchObject([
    { newVersion: '61776 255.255', uri: 'http://cloud.test/public/firmwareOta/61776/61776_255_255.bin' },
  ]);
});
