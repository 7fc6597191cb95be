/*
 * Checks what a network may do when some of its devices lack storage, and what the user is told.
 * Device lists are put straight into `constant`; the functions under test then show their verdict
 * through return values, the `firmware_ota` event, the toast and the recorded mesh calls.
 */
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { I18n } from '../../core/I18n';
import { toast } from '../../core/screen/ToastUtil';
import { device, enterHome, entry, unitInfo } from '../../mesh/testing';
import { recordCalls } from '../../platform/mesh/testing';
import { isExitSupportStorage, isSupportStorage, isSupportStorageEdit, isUpdateFirmware } from './storageSupport';

const hints = jest.fn();
appEvents.addListener('firmware_ota', hints);

const A = 'AA:BB:CC:00:00:01';
const B = 'AA:BB:CC:00:00:02';
const LAMP = 62;
const PANEL = 50;
const GATEWAY = 158;
const REMOTE = 127;
const old = { supportStorage: false };
const unitInfoList = [unitInfo(), unitInfo()];

/**
 * `isFine` means no update hint, `isMixed` that the long ping is sent, and `isEditable` that rooms
 * and scenes may be edited. An unsupported network is mixed as well, since isUpdateFirmware
 * returns early only for a supported one.
 */
type Case = [
  what: string,
  devices: typeof constant.ALL_DEVICES,
  isFine: boolean,
  isMixed: boolean,
  isEditable: boolean,
];
/**
 * The last case parts the two counts: without gateways one of two devices lacks storage (1 < 2,
 * fine), with them both do (2 < 2 fails, not editable).
 */
const networks: Case[] = [
  ['current devices', [device(A, LAMP), device(B, PANEL)], true, false, true],
  ['an old lamp among them', [device(A, LAMP), device(B, LAMP, old)], true, true, true],
  ['an old panel', [device(A, LAMP), device(B, PANEL, old)], false, true, false],
  ['an old lamp of two units', [device(A, LAMP), device(B, LAMP, { ...old, unitInfoList })], false, true, false],
  ['an old gateway among them', [device(A, LAMP), device(B, GATEWAY, old)], true, false, true],
  ['an old lamp and an old gateway', [device(A, LAMP, old), device(B, GATEWAY, old)], true, true, false],
];

// isUpdateFirmware only ever turns the long ping on, so it has to be turned off here between
// cases.
beforeEach(() => {
  hints.mockClear();
  toast.set(undefined);
  constant.IS_PING_TYPE_NORMAL = false;
});

test.each(networks)('a network of %s', (_, devices, isFine, isMixed, isEditable) => {
  constant.ALL_DEVICES = devices;
  const calls = recordCalls();
  isUpdateFirmware();
  expect(hints).toHaveBeenCalledTimes(isFine ? 0 : 1);
  expect(constant.IS_PING_TYPE_NORMAL).toBe(isMixed);
  expect(calls.map(([name]) => name)).toEqual(isMixed ? ['pingDelay'] : []);

  // isUpdateFirmware may have hinted already. Of the next two calls only isSupportStorage hints;
  // isExitSupportStorage just answers.
  hints.mockClear();
  expect([isExitSupportStorage(), isSupportStorage()]).toEqual([isEditable, isEditable]);
  expect(hints).toHaveBeenCalledTimes(isEditable ? 0 : 1);
  // Whatever page is on show.
  expect(toast.value?.text).toBe(isEditable ? undefined : I18n.t('firmware_ota_tips1'));
});

// With no device reported, the count or a home entry that isn't battery-powered decides between
// waiting and adding a first device. Neither is a matter of firmware, so no hint is sent.
test.each([
  ['holds no device', 0, [], 'add_device_first'],
  ['holds only a remote', 0, [entry(A, { pid: REMOTE })], 'add_device_first'],
  ['has yet to hear of its devices', 3, [], 'ping_toast1'],
  ['knows them from before', 0, [entry(A)], 'ping_toast1'],
] as const)('who wants to edit a home that %s is told so', (_, count, devices, text) => {
  enterHome({ devices: [...devices] });
  Object.assign(constant, { ALL_DEVICES: [], ALL_DEVICES_NUM: count });
  expect(isSupportStorage()).toBe(false);
  expect([toast.value?.text, hints.mock.calls]).toEqual([I18n.t(text), []]);
});

test('a single device is asked for its own storage; one that is asleep has some', () => {
  constant.ALL_DEVICES = [device(A, LAMP), device(B, LAMP, old)];
  expect([A, B, 'AA:BB:CC:00:00:03'].map(isSupportStorageEdit)).toEqual([true, false, true]);
  expect(hints).toHaveBeenCalledTimes(1);
});
