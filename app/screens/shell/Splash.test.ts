import { Platform } from 'react-native';
import { MqttUtil } from '../../cloud/remote/MqttUtil';
import { answerRequests } from '../../cloud/testing';
import { constant } from '../../core/constant';
import { editNet } from '../../core/home/homes';
import { SyncStorage } from '../../core/SyncStorage';
import { mountScreen } from '../../core/screen/testing';
import { readThemes } from '../../core/theme/themes';
import { enterHome } from '../../mesh/testing';
import { meshEvents } from '../../platform/mesh';
import { recordCalls } from '../../platform/mesh/testing';
import { applySettings } from './applySettings';
import { Splash } from './Splash';

const PHONE = '02:00:00:00:00:01';
let replace: jest.Mock;
let splash: Splash;

function start({ isService = 1 } = {}) {
  const calls = recordCalls({ isStartService: isService, getPhoneMac: PHONE });
  replace = jest.fn();
  applySettings();
  splash = mountScreen(Splash, undefined, { replace });
  return calls;
}

const joined = (calls: ReturnType<typeof recordCalls>) => calls.filter(([name]) => name === 'switchNet');

beforeEach(() => {
  jest.useFakeTimers();
  jest.replaceProperty(Platform, 'OS', 'android');
  localStorage.clear();
  answerRequests(undefined);
  constant.PHONE_IMEI = '';
  constant.THEME_UID = constant.DEFAULT_THEME_UID;
});
afterEach(() => {
  splash.end();
  jest.restoreAllMocks();
});

test('the first start writes the defaults, and waits for the consent before it tells who the phone is', () => {
  const sent = answerRequests(undefined);
  expect(start()[0]).toEqual(['zqBleInit']);
  expect(readThemes()).toHaveLength(3);
  expect([SyncStorage.getValue('auto'), SyncStorage.getValue('finger')]).toEqual(['true', 'false']);

  meshEvents.emit('version', '1.0.0');
  jest.advanceTimersByTime(60_000);
  expect(replace).not.toHaveBeenCalled();
  expect([constant.PHONE_IMEI, sent]).toEqual(['', []]);

  splash.agree();
  expect(replace).toHaveBeenCalledWith('Main');
  expect(constant.PHONE_IMEI).toBe(PHONE);
  splash.end();

  start();
  expect(splash.state.isFirst).toBe(false);
});

describe('after the consent', () => {
  beforeEach(() => SyncStorage.putValue('firstUsing', '1'));

  test('the current home is joined, and the app opens after 2.5 s', () => {
    enterHome();
    expect(joined(start())).toEqual([['switchNet', '11121314', '1234', 'Home', true]]);
    jest.advanceTimersByTime(2499);
    expect(replace).not.toHaveBeenCalled();
    jest.advanceTimersByTime(1);
    expect(replace.mock.calls).toEqual([['Main']]);
  });

  test.each([
    ['a home', 1],
    ['no home', 0],
  ])('a mesh service that starts late joins %s', (_, count) => {
    if (count) enterHome();
    const calls = start({ isService: 0 });
    expect(joined(calls)).toEqual([]);
    meshEvents.emit('onServiceConnected', '');
    expect(joined(calls)).toHaveLength(count);
  });

  test('a shared home is one from the start, however late the mesh service comes', () => {
    enterHome({ meshUid: 'mesh-7' });
    editNet((_, home) => Object.assign(home, { accessMode: 'anonymous', uuid: 'home-7', authority: 'other' }));
    start({ isService: 0 });
    const { NET_AUTHORITY, MESH_UID, UUID, AUTHORITY } = constant;
    expect([NET_AUTHORITY, MESH_UID, UUID, AUTHORITY]).toEqual(['anonymous', 'mesh-7', 'home-7', 'other']);
  });

  test.each([
    ['joined over Bluetooth while the app opens isn’t', [1], []],
    ['out of reach is', [], [['home-7']]],
  ])('a home that is %s looked for through the cloud', (_, told, asked) => {
    const startRemoteTopic = jest.spyOn(MqttUtil, 'startRemoteTopic').mockImplementation(() => {});
    enterHome();
    editNet((_, home) => Object.assign(home, { uuid: 'home-7', themeUid: '13' }));
    start();
    for (const status of told) meshEvents.emit('onMeshStatus', status);
    jest.advanceTimersByTime(3000);
    expect(startRemoteTopic.mock.calls).toEqual(asked);
  });

  test('a demo ends with the app, whatever its name, and a home called like a demo stays', () => {
    enterHome({ netId: '1', name: 'バーチャル体験' });
    SyncStorage.putValue('using', '1');
    expect(joined(start())).toEqual([]);
    expect(SyncStorage.getText('using')).toBe('');
    splash.end();

    enterHome({ name: 'Virtual experience' });
    expect(joined(start())).toHaveLength(1);
  });
});
