/*
 * Runs the command, log and push connections against a development cloud on real local sockets,
 * while the app's timers are faked. A test therefore waits in two ways: `until` and `breathe` give
 * the sockets real time, and `advanceTimersByTime` moves the app's clock to a reconnect, a ping or
 * a timeout. Each test gets a new cloud; a restart within a test reuses the cloud and its ports,
 * so that clients find the same address again.
 */
import mqtt from 'mqtt';
import { WebSocket } from 'ws';
import { ACCOUNT, LOG_ACCOUNT } from '../../../devcloud/accounts';
import { Cloud } from '../../../devcloud/Cloud';
import { type Listening, listen } from '../../../devcloud/listen';
import { settingsFor } from '../../../devcloud/settings';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { recordCalls } from '../../platform/mesh/testing';
import { ServerUtil } from '../ServerUtil';
import { buildWith, logIn } from '../testing';
import { LogMqttClient, LogUtil } from './LogUtil';
import { MqttClientUtil } from './MqttClientUtil';
import { MqttUtil } from './MqttUtil';
import { SceneSocket } from './SceneSocket';

// The phone's socket, played by Node's: it has no `pipe`, and refuses writes until it is connected.
jest.mock('react-native-tcp-socket', () => ({
  createConnection(place: object, ready: () => void) {
    const socket = require('node:net').connect(place, ready);
    // Bound before `write` is replaced below; looked up later, it would call itself without end.
    const write = socket.write.bind(socket);
    return Object.assign(socket, {
      pipe: undefined,
      write(chunk: unknown) {
        if (socket.connecting || socket.destroyed) throw new Error('Socket is closed.');
        return write(chunk);
      },
    });
  },
}));
// Silenced, but also a signal: the tests read from these calls that a connection was lost.
jest.spyOn(console, 'info').mockImplementation(() => {});
jest.spyOn(console, 'log').mockImplementation(() => {});
jest.setTimeout(30_000);
// `SceneSocket` compares the state of its socket with the global `WebSocket.OPEN`.
Object.assign(globalThis, { WebSocket });

/**
 * Byte 5 is 32, so it leaves as opCode 0 with [1, 2, 3, 4, 9, 8]; the 3 and the 32 are put back on
 * the way in.
 */
const PACKET = [3, 1, 2, 3, 4, 32, 9, 8];

/**
 * Taken before the timers are faked, or `breathe` would wait for a clock that nobody moves.
 */
const { setTimeout: realTimeout } = globalThis;
const breathe = (ms = 5) => new Promise(resolve => realTimeout(resolve, ms));

/** Lets the sockets work, while the app's clock stands still. */
async function until(isSo: () => unknown) {
  while (!isSo()) {
    await breathe();
    // Runs the timers that are already due, without bringing later ones any nearer.
    jest.advanceTimersByTime(0);
  }
}

let cloud: Cloud;
let server: Listening;
let calls: ReturnType<typeof recordCalls>;
/** The opCodes that have reached the broker. */
let commands: number[];

async function start(ports?: Listening['ports']) {
  server = await listen(cloud, { ports });
  // Each server has brokers of its own, so the listener is attached again after a restart;
  // `commands` goes on counting.
  server.brokers.app.on('publish', ({ topic, payload }) => {
    if (topic === 'app2server/cmd') commands.push(JSON.parse(String(payload)).opCode);
  });
}

const fed = () => calls.filter(([name]) => name === 'appLayerRecvData').map(([, packet]) => packet);

beforeEach(async () => {
  // Node's sockets and streams need these to make progress.
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] });
  cloud = new Cloud();
  commands = [];
  calls = recordCalls();
  cloud.records.homes.push({ uid: 'h1', owner: ACCOUNT.id, name: 'Flat', devices: [], groups: [] });
  await start();
  const tcp = (port: number) => `mqtt://127.0.0.1:${port}`;
  // Has to follow `start`, which yields the ports.
  buildWith({ ...settingsFor(server.host), MQTT_BROKER: tcp(server.ports.broker), LOG_BROKER: tcp(server.ports.log) });
  logIn();
  Object.assign(constant, { UUID: 'h1', MESH_UID: 'm1', PHONE_IMEI: 'phone', NET_AUTHORITY: 'anonymous' });
});

afterEach(async () => {
  // The clients go before the server, so that its end isn't taken for a lost connection.
  MqttClientUtil.mqttClose();
  LogMqttClient.mqttClose();
  SceneSocket.close();
  await server.close();
  jest.useRealTimers();
});

test("a home's answers arrive again after the broker's restart, and what was sent meanwhile never does", async () => {
  let found = 0;
  // A repeated count raises `mesh_status` again only when it is 0, which suits a home without
  // devices.
  const listening = appEvents.addListener('mesh_status', () => found++);
  MqttClientUtil.mqttStart();
  MqttUtil.startRemoteTopic('h1');
  await until(() => found === 1);

  const lost = jest.mocked(console.info).mockClear();
  await server.close();
  await until(() => lost.mock.calls.length);
  // Sent while the broker is away. It would show up as a second 0 in `commands` if it were kept
  // for later.
  MqttClientUtil.mqttPublic([3, 0, 0, 0, 0, 32, 6, 6]);
  await start(server.ports);
  jest.advanceTimersByTime(5000);
  await until(() => found === 2);
  MqttClientUtil.mqttPublic(PACKET);
  await until(() => fed().length);
  listening.remove();

  // The count is asked for (2) at each of the two connects, and only the last packet (0) gets
  // through.
  expect(commands).toEqual([2, 2, 0]);
  expect(fed()).toEqual([PACKET]);
});

test('a connection that stalls is given up, with the command in it', async () => {
  MqttClientUtil.mqttStart();
  MqttUtil.startRemoteTopic('h1');
  await until(() => calls.some(([name]) => name === 'setDeviceNum'));
  await breathe(50);
  const lost = jest.mocked(console.info).mockClear();
  // Never calls back, so the broker leaves the publish unanswered while the connection itself
  // stays open.
  server.brokers.app.authorizePublish = () => {};
  MqttClientUtil.mqttPublic(PACKET);
  // The limit is exactly 10 seconds: nothing is reported at 9999 ms, and the loss once at 10000.
  jest.advanceTimersByTime(9999);
  expect(lost).not.toHaveBeenCalled();
  jest.advanceTimersByTime(1);
  expect(lost).toHaveBeenCalledTimes(1);
});

test('of clients that are started and closed in a hurry only the last one connects', async () => {
  const connected = jest.fn();
  for (const broker of Object.values(server.brokers)) broker.on('client', connected);
  LogMqttClient.mqttStart();
  LogMqttClient.mqttClose();
  MqttClientUtil.mqttStart();
  MqttClientUtil.mqttStart();
  // Comes after the last `mqttStart`, because each start clears the topics.
  MqttUtil.startRemoteTopic('h1');
  await until(() => commands.length);
  // Leaves a client that should have been closed enough time to connect and be counted.
  await breathe(100);
  expect([connected.mock.calls.length, LogUtil.IS_MQTT_UPDATE_LOG]).toEqual([1, false]);
});

test('the log is on only while its broker can be reached', async () => {
  LogMqttClient.mqttStart();
  await until(() => LogUtil.IS_MQTT_UPDATE_LOG);
  await server.close();
  await until(() => !LogUtil.IS_MQTT_UPDATE_LOG);
  await start(server.ports);
  // Brings the client to its next attempt, which puts the flag back on through `connected`.
  jest.advanceTimersByTime(5000);
  await until(() => LogUtil.IS_MQTT_UPDATE_LOG);
});

test('support gets the lines of the log while it is switched on', async () => {
  const lines: string[] = [];
  const account = { username: LOG_ACCOUNT.name, password: LOG_ACCOUNT.pwd };
  const support = await mqtt.connectAsync(`mqtt://127.0.0.1:${server.ports.log}`, account);
  await support.subscribeAsync('app2manager/debugLog/7');
  support.on('message', (_, line) => lines.push(String(line)));
  constant.LOG_TOPIC = 'app2manager/debugLog/7';

  LogMqttClient.mqttStart();
  // Reaches the console alone, as the flag is still off.
  LogUtil.updateLog('too early');
  await until(() => LogUtil.IS_MQTT_UPDATE_LOG);
  LogUtil.updateLog('on');
  await until(() => lines.length);
  LogMqttClient.mqttClose();
  LogUtil.updateLog('off');
  // Passes by the flag, but after `mqttClose` there is no broker left to take the line.
  LogMqttClient.mqttPublicLog('off');
  // Only support is still connected then, so a late line would have had its chance to arrive.
  await until(() => server.brokers.log.connectedClients === 1);
  support.end(true);

  expect(lines).toEqual(['{"data":"JS远程log:on"}\r\n']);
  // The module stops logging on the phone at the connect and takes it up again at the close.
  expect(calls.filter(([name]) => name === 'logLocal').map(([, isLocal]) => isLocal)).toEqual([false, true]);
});

test('the push socket pings, returns after a restart, and passes on only good notices of scenes', async () => {
  const getScene = jest.spyOn(ServerUtil, 'getScene').mockClear().mockResolvedValue();
  // Must precede the opening: `initWebSocket` hands the socket whatever `reconnect` is at that
  // moment.
  const reconnect = jest.spyOn(SceneSocket, 'reconnect');
  SceneSocket.openIfShared();
  await until(() => server.pushListeners.size);
  await server.close();
  await until(() => reconnect.mock.calls.length);
  await start(server.ports);
  jest.advanceTimersByTime(15_000);
  await until(() => server.pushListeners.size);

  const [[socket, caller]] = server.pushListeners;
  expect(caller).toEqual({ phone: 'phone', meshUid: 'm1' });
  const notice = { error: '', resourceType: 'homeScene', sceneId: 3, more: 1 };
  // Two frames that aren't JSON, a refusal and another type come first. The good notice is last,
  // so once it has arrived the others have been dealt with. Its extra field `more` has to survive.
  for (const frame of ['pong', '{', { ...notice, error: 'no' }, { resourceType: 'Device' }, notice])
    socket.send(typeof frame === 'string' ? frame : JSON.stringify(frame));
  await until(() => getScene.mock.calls.length);
  expect(getScene.mock.calls).toEqual([[notice]]);

  const frames: string[] = [];
  socket.on('message', frame => frames.push(String(frame)));
  // One ping interval, counted from the second opening, since a reconnect ends the earlier timer.
  jest.advanceTimersByTime(120_000);
  await until(() => frames.length);
  expect(frames).toEqual(['ping']);
});

test.each([
  ['connecting', SceneSocket.openIfShared],
  ['waiting to reconnect', SceneSocket.reconnect],
])('a push socket that is closed while it is %s never opens', async (_, begin) => {
  begin();
  SceneSocket.close();
  await breathe(100);
  // Would set off the reconnect if `close` had left its timer running; the pause after it lets
  // such a socket show up.
  jest.advanceTimersByTime(15_000);
  await breathe(100);
  expect(server.pushListeners.size).toBe(0);
});
