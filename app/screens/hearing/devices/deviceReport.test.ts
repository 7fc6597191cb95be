import { answerRequests } from '../../../cloud/testing';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { currentNet } from '../../../core/home/homes';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { device, enterHome, entry, unitInfo } from '../../../mesh/testing';
import { isReportComplete } from '../../../mesh/units/lookups';
import { meshEvents } from '../../../platform/mesh';
import { recordCalls } from '../../../platform/mesh/testing';
import { openPage } from '../testing';
import { takeDeviceReports } from './deviceReport';

const A = 'AA:00:00:00:00:01';
const GATEWAY = 'AA:00:00:00:00:02';

let calls: ReturnType<typeof recordCalls>;

beforeEach(() => {
  calls = recordCalls();
  Object.assign(constant, { JOIN_MESH: 1, MESH_DEMO: 0, NET_AUTHORITY: '', CHANGE_PID_MAC: '' });
  openPage(takeDeviceReports);
});

test('a room has a place for lamps, curtains and sensors, in the order of the room', () => {
  enterHome({ rooms: [{ roomId: 3, name: 'Hall', groups: [], sort: 7 }] });
  meshEvents.emit('allDevices', []);
  expect(currentNet()?.rooms.map(({ roomId, name, sort }) => [roomId, name, sort])).toEqual([
    [3, 'Hall', 7],
    [35, 'Hall', 7],
    [67, 'Hall', 7],
  ]);
});

test('new devices are registered with the home’s copy in the cloud, until that is silent', async () => {
  constant.HOME_DEVICE_URL = 'http://config/v4/homeDevice';
  constant.NET_AUTHORITY = constant.NET_AUTHORITH_SHARE;
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {});
  const sent = answerRequests({}, undefined);
  enterHome();
  const addresses = [1, 2, 3].map(number => `AA:00:00:00:00:0${number}`);
  meshEvents.emit(
    'allDevices',
    addresses.map(address => device(address, 62)),
  );
  await new Promise(resolve => setTimeout(resolve, 20));
  expect(sent.map(({ body }) => (body as { bdAddr: string }).bdAddr)).toEqual(addresses.slice(0, 2));
  warn.mockRestore();
});

test('a device that was turned into another product is stored anew, with its name and rooms', () => {
  const DESK_LAMP = 199;
  enterHome({ devices: [entry(A, { name: 'Desk(Lamp)', group: [0, 1] }), entry(A, { name: 'Old', index: 5 })] });
  constant.CHANGE_PID_MAC = A;
  const units = [unitInfo({ groupList: [0, 1] }), unitInfo(), unitInfo()];
  meshEvents.emit('allDevices', [device(A, DESK_LAMP, { unitInfoList: units })]);
  const { devices = [] } = currentNet() ?? {};
  expect(devices.map(({ index, group, pid }) => [index, group, pid])).toEqual(
    devices.map((_, index) => [index, [0, 1], DESK_LAMP]),
  );
  expect(devices[0].name).toMatch(/^Desk\(.+\)$/);
  expect(calls.filter(([name]) => name === 'setGroups')).toHaveLength(devices.length);
  expect(constant.CHANGE_PID_MAC).toBe('');
});

test('a panel of another mode keeps what it still has; a new relay becomes like the first, a new sensor like the panel', () => {
  const SWITCH_SENSOR = 68;
  const fan = entry(A, { name: 'Fan', group: [0, 3, 160] });
  const panel = entry(A, { name: 'Panel', index: 1, apperanceType: 'switch', group: [0, 3] });
  enterHome({ devices: [fan, panel] });
  constant.CHANGE_PID_MAC = A;
  const units = [unitInfo({ groupList: [0, 3, 160] }), unitInfo()];
  meshEvents.emit('allDevices', [device(A, SWITCH_SENSOR, { unitInfoList: units })]);
  const stored = currentNet()?.devices.map(({ name, index, apperanceType, group }) => [
    name,
    index,
    apperanceType,
    group,
  ]);
  expect(stored).toEqual([
    ['Fan', 0, 'light', [0, 3, 160]],
    ['Fan', 1, 'light', [0, 3, 160]],
    ['Panel', 0, 'sensor', [64, 67]],
    ['Panel', 1, 'sensor', [64, 67]],
    ['Panel', 2, 'switch', [0, 3]],
  ]);
  expect(calls.filter(([name]) => name === 'setGroups').map(([, , index]) => index)).toEqual([1]);
});

test('a gateway without a key is asked for one', () => {
  const HOMEKIT = 48;
  enterHome();
  meshEvents.emit('allDevices', [device(GATEWAY, HOMEKIT)]);
  expect(calls).toContainEqual(['vendorSend', expect.anything(), 0, 5, [constant.GW_KEY_GET]]);
});

test('a device that has left may still be listed: it holds no room, and nobody waits for another', () => {
  enterHome({ rooms: [{ roomId: 3, name: 'Hall', groups: [], sort: 3 }] });
  Object.assign(constant, { ALL_DEVICES_NUM: 2, PING_STATUS: 0 });
  const inHall = { unitInfoList: [unitInfo({ groupList: [0, 3] })] };
  meshEvents.emit('allDevices', [device(A, 62), device(GATEWAY, 62, { ...inHall, deleted: true })]);
  const outcomes: number[] = [];
  const subscription = appEvents.addListener('delete_group', outcome => outcomes.push(outcome));
  MeshUtil.deleteGroup(3);
  subscription.remove();
  expect([outcomes[0], isReportComplete()]).toEqual([1, true]);
});
