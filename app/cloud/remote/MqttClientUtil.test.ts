/*
 * Feeds messages straight into `MqttClientUtil.initData` and checks what reaches the mesh module,
 * `constant` and the app events. `mqttStart` isn't called, so topics are merely remembered and
 * nothing is published. Topics and queued home events outlive a test, so a burst has to be run to
 * its end.
 */
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { recordCalls } from '../../platform/mesh/testing';
import { MqttClientUtil } from './MqttClientUtil';
import { MqttUtil } from './MqttUtil';
import { commandOf } from './packets';

jest.useFakeTimers();

let calls: ReturnType<typeof recordCalls>;
const told = jest.fn();
appEvents.addListener('mesh_status', told);
appEvents.addListener('push_emitter', told);

const hear = (message: object, topic = 'server2app/event/h1') =>
  MqttClientUtil.initData(topic, JSON.stringify(message));

beforeEach(() => {
  calls = recordCalls();
  told.mockClear();
  constant.UUID = 'h1';
  MqttUtil.startRemoteTopic('h1');
  MqttUtil.startHomeTopic('h1');
});

// Byte 5 decides: with 32, bytes 0 and 5 are left out; with 20, bytes 0 to 5 and byte 12. Values
// are cut to eight bits, so -1 becomes 255 and 270 becomes 14.
test.each([
  [[3, 1, 2, 3, -1, 32, 6, 7], { opCode: 0, cmd: [1, 2, 3, 255, 6, 7] }],
  [[3, 1, 2, 3, 4, 20, 6, 7, 8, 9, 10, 11, 32, 13, 270], { opCode: 1, cmd: [6, 7, 8, 9, 10, 11, 13, 14] }],
])('the packet %j leaves as %j', (packet, command) => expect(commandOf(packet)).toEqual(command));

// The 32 is put back only when bytes follow it: four bytes under opCode 2 stay as they are, a
// fifth gets it in front.
test.each([
  [0, [1, 2], [3, 255, 255, 255, 255, 32, 1, 2]],
  [2, [1, 2, 3, 4], [3, 1, 2, 3, 4]],
  [2, [1, 2, 3, 4, 5], [3, 1, 2, 3, 4, 32, 5]],
  [3, [1, 2, 3, 4, 5, 6], [3, 255, 255, 255, 255, 20, 1, 2, 3, 4, 5, 6]],
  [3, [1, 2, 3, 4, 5, 6, 7], [3, 255, 255, 255, 255, 20, 1, 2, 3, 4, 5, 6, 32, 7]],
])('opCode %i with %j reaches the mesh module as %j', (opCode, cmd, packet) => {
  hear({ opCode, cmd });
  expect(calls).toEqual([['appLayerRecvData', packet]]);
});

// A count that is already known is ignored, unless it is 0. Counts of 0 and 1 clear the module's
// list first; for 0 the app keeps 1, while the module is told 0.
test.each([
  [5, 0, 5, [['setDeviceNum', 5]]],
  [5, 5, 5, []],
  [0, 0, 1, [['API_clear_list'], ['allDevices'], ['setDeviceNum', 0]]],
  [1, 4, 1, [['API_clear_list'], ['allDevices'], ['setDeviceNum', 1]]],
  [1, 1, 1, []],
])('a count of %i where %i are known leaves %i', (meshNum, known, after, expected) => {
  constant.ALL_DEVICES_NUM = known;
  hear({ opCode: 1, meshNum });
  expect([constant.ALL_DEVICES_NUM, calls, told.mock.calls]).toEqual([after, expected, expected.length ? [[1]] : []]);
});

// 77 differs from the counts that the tests above leave behind, so only the topic checks can stop
// it.
test('a count for another home, or one that comes when the phone is back in the mesh, starts nothing', () => {
  MqttUtil.startRemoteTopic('h2');
  hear({ opCode: 1, meshNum: 77 }, 'server2app/event/h2');
  MqttUtil.closeRemoteTopic('h1');
  hear({ opCode: 1, meshNum: 77 });
  expect(told).not.toHaveBeenCalled();
});

test.each([
  ['Device update, Device delete, Device update', 'Device delete'],
  ['DeviceUnit create, Group update, DeviceUnit update', 'DeviceUnit update, Group update'],
  ['DeviceUnitGroup create, DeviceUnit update', 'DeviceUnitGroup create'],
  ['Group create, DeviceButton update, homeScene create, homeScene delete', 'homeScene create'],
])('the burst "%s" is told as "%s" when it has ended', (burst, merged) => {
  for (const [resourceType, action] of burst.split(', ').map(event => event.split(' '))) {
    hear({ resourceType, action, version: 1 }, 'server2app/homeEvent/h1');
    // One millisecond short of the window, so a further event restarts the wait.
    jest.advanceTimersByTime(1999);
  }
  expect(told).not.toHaveBeenCalled();
  jest.advanceTimersByTime(1);
  expect(told.mock.calls.map(([{ resourceType, action }]) => `${resourceType} ${action}`).join(', ')).toBe(merged);
});
