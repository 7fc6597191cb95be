import { Platform } from 'react-native';
import { LogMqttClient } from '../../cloud/remote/LogUtil';
import { answerRequests, withCloud } from '../../cloud/testing';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { currentNet } from '../../core/home/homes';
import { I18n } from '../../core/I18n';
import { SyncStorage } from '../../core/SyncStorage';
import type { Navigation } from '../../core/screen/Screen';
import { DemoHomeUtil } from '../../devices/DemoHomeUtil';
import type { TextKey } from '../../i18n/en';
import { MeshUtil } from '../../mesh/MeshUtil';
import { meshEvents } from '../../platform/mesh';
import { recordCalls } from '../../platform/mesh/testing';
import { isAdminPassword, setAdminPassword } from '../common/password/adminPassword';
import { said } from '../testing';
import { AppSetting } from './AppSetting';
import { AppUpdateInfo } from './AppUpdateInfo';

withCloud();

let screen: AppSetting;
let calls: ReturnType<typeof recordCalls>;

const setting = (key: TextKey) =>
  screen
    .cards()
    .flat()
    .find(({ label }) => label === key);

function flip(key: TextKey) {
  const found = setting(key);
  if (found?.kind !== 'switch') throw new Error(`There is no switch ${key}`);
  found.turn(!found.isOn);
}

beforeEach(() => {
  calls = recordCalls();
  Object.assign(constant, { THEME_UID: '2', IS_THEME_IMAGE_LOCAL: true, MESH_DEMO: 0 });
  screen = new AppSetting(undefined, {} as Navigation);
  screen.mounted();
});
afterEach(() => {
  screen.end();
  jest.restoreAllMocks();
});

test('a switch is stored, and put into force at once', () => {
  expect(setting('central_mode')).toBeUndefined();
  jest.replaceProperty(Platform, 'OS', 'android');
  for (const key of ['finger_mode', 'central_mode', 'central_mode'] as const) flip(key);
  expect(calls).toEqual([
    ['setFingerEnable', 1],
    ['saveJoinMethod', 2],
    ['saveJoinMethod', 1],
  ]);
  expect([constant.IS_FINGER_MODE, SyncStorage.getText('finger'), SyncStorage.getText('central')]).toEqual([
    true,
    'true',
    'false',
  ]);
});

test('the remote log goes to the topic of the number that is shown', () => {
  const topics: string[] = [];
  jest.spyOn(LogMqttClient, 'mqttStart').mockImplementation(() => void topics.push(constant.LOG_TOPIC));
  jest.spyOn(Math, 'random').mockReturnValue(0.00075);
  flip('remote_log');
  expect(screen.state).toMatchObject({ isLogOn: true, dialog: 'logNumber', logNumber: 7 });
  expect(new AppSetting(undefined, {} as Navigation).state.isLogOn).toBe(false);
  calls.length = 0;
  flip('remote_log');
  expect([topics, calls]).toEqual([['app2manager/debugLog/7'], [['logLocal', true]]]);
});

test('another language is told once its texts are there, and the demo home speaks it', async () => {
  MeshUtil.saveDemo();
  const told: unknown[] = [];
  screen.listen(appEvents, 'setLanguage', number => told.push([number, I18n.t('page5_txt1'), currentNet()?.name]));
  await screen.setLanguage(1);
  expect(told).toEqual([[1, '我的', '虚拟体验']]);
  expect(SyncStorage.getText('language')).toBe('1');
  await screen.setLanguage(2);
});

test('no label of a real device is scanned from the demo home', () => {
  constant.MESH_DEMO = 1;
  const reset = setting('reset_device');
  if (reset?.kind === 'link') reset.open();
  expect(said()).toMatch("The demo can't do this");
});

test("an edition's sample stays that sample in another language", async () => {
  DemoHomeUtil.saveEducateDemo();
  await screen.setLanguage(1);
  const { devices = [], scene = [] } = currentNet() ?? {};
  await screen.setLanguage(2);
  expect([devices.length, devices[0].name, scene.length]).toEqual([13, '黑板1', 6]);
});

test('the password changes only for who knows it, and is never kept in the clear', async () => {
  await setAdminPassword('first');
  expect(setting('update_pwd')).toBeUndefined();
  constant.IS_THEME_IMAGE_LOCAL = false;
  expect(setting('update_pwd')).toBeDefined();

  await screen.changePassword('first', '');
  expect(screen.state.fault).toEqual({ field: 'new', text: 'please_input_pwd' });
  await screen.changePassword('wrong', 'second');
  expect(screen.state.fault).toEqual({ field: 'old', text: 'user_pwd_error' });
  await screen.changePassword('first', 'second');
  expect([await isAdminPassword('first'), await isAdminPassword('second')]).toEqual([false, true]);
  expect(SyncStorage.getText('adminPwd')).not.toContain('second');
});

describe('a newer app', () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  async function offer(body: object) {
    const sent = answerRequests({ body: { major: 2, minor: 1, revision: 0, ...body } });
    meshEvents.emit('version', '1.0');
    await jest.advanceTimersByTimeAsync(100);
    return sent;
  }

  test('is fetched by a tap, not twice at a time, and again after a failure', async () => {
    const [{ url }] = await offer({ exists: true, downloadUrl: 'https://shop.test/app' });
    expect(url).toMatch(/\/v3\/appUpgrade\?appName=Tornavi%20Smart&osType=ios&version=1\.0$/);
    expect([screen.state.isUpdateApk, AppUpdateInfo.APP_UPDATE_VERSION]).toEqual([true, '2.1.0']);
    screen.update.start();
    meshEvents.emit('dowanloadApk', { state: 4, progress: 0 });
    screen.update.start();
    expect(calls).toEqual([['goToMarket', 'https://shop.test/app', 'ios']]);
    meshEvents.emit('dowanloadApk', { state: 1, progress: 37 });
    screen.update.start();
    expect(calls).toHaveLength(2);
  });

  test.each([
    ['ios', 'itms-apps://shop.test/app', true],
    ['android', 'itms-apps://shop.test/app', false],
    ['android', 'http://shop.test/app.apk', false],
    ['android', 'file:///sdcard/https://app.apk', false],
  ] as const)('on %s at %s is offered: %s', async (os, downloadUrl, isOffered) => {
    jest.replaceProperty(Platform, 'OS', os);
    jest.spyOn(console, 'warn').mockImplementation(() => {});
    await offer({ exists: true, downloadUrl });
    expect(screen.state.isUpdateApk).toBe(isOffered);
  });
});
