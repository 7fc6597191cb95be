/*
 * Plugs a fake backend into the door and checks what comes out at the listeners of `meshEvents`. A
 * test speaks raw payloads through the function that `plugInFake` returns; the door checks each
 * against its shape and emits it or drops it with a warning. The last test does without the fake
 * and loads the door afresh, to see it pick up a native module.
 */
import { device } from '../../mesh/testing';
import { meshEvents, plugIn } from '.';
import type { MeshBackend, MeshEvents, MeshModule } from './contract';

/** A backend that a test lets speak. */
function plugInFake() {
  // Replaced as soon as `plugIn` runs, because that calls `listen` at once. The function returned
  // below looks `say` up at each call, so it reaches the door's handler and not this empty one.
  let say: Parameters<MeshBackend['listen']>[0] = () => {};
  plugIn({
    module: {} as MeshModule,
    listen: handler => {
      say = handler;
    },
  });
  // The door reads the payload from the `data` of an event, so the bare value is wrapped here.
  return (name: keyof MeshEvents, data: unknown) => say(name, { data });
}

it('hands on plain values and texts, and what stands in JSON', () => {
  const say = plugInFake();
  const heard: unknown[] = [];
  for (const name of ['version', 'load', 'onDataSent', 'onTagFound'] as const) {
    meshEvents.addListener(name, payload => heard.push(payload));
  }
  say('version', '1.0');
  // A falsy payload has to get through: the door tests whether there was a result, not whether its
  // value is truthy.
  say('load', 0);
  say('onDataSent', '{"uuid":"a","data":[1]}');
  say('onTagFound', 'AA:BB:CC:DD:EE:FF');
  expect(heard).toEqual(['1.0', 0, { uuid: 'a', data: [1] }, 'AA:BB:CC:DD:EE:FF']);
});

it('drops a payload that it cannot read, but not an event whose arrival is all that counts', () => {
  const warning = jest.spyOn(console, 'warn').mockImplementation();
  const say = plugInFake();
  const heard = jest.fn();
  meshEvents.addListener('allDevices', heard);
  meshEvents.addListener('onOnoffStatus', heard);
  say('allDevices', '[{');
  expect(heard).not.toHaveBeenCalled();
  expect(warning).toHaveBeenCalledTimes(1);
  say('onOnoffStatus', '');
  expect(heard).toHaveBeenCalledTimes(1);
  warning.mockRestore();
});

describe('shapes', () => {
  const lamp = device('AA:BB:CC:DD:EE:01', 62);
  const powerOn = { srcType: 2, addr: [1, 0, 0, 0, 0, 0xaa] };
  const [unit] = lamp.unitInfoList;
  const ids = { companyId: 32771, productId: 62 };
  // Sixteen bits read with a sign: -32765 + 65536 = 32771, and -25536 + 65536 = 40000.
  const signed = { ...lamp, companyId: -32765, unitInfoList: [{ ...unit, level: -25536 }] };
  const cutNames = (name: string) => ({ sceneNames: { 1: name } });
  const { hsl: _hsl, ...unitWithoutColour } = lamp.unitInfoList[0];

  // Columns: title, event, payload, and what the listener gets, where `undefined` means that
  // nothing is emitted. Lists of devices lose only their bad entries, while tables of names and
  // groups fail as a whole.
  it.each<[string, keyof MeshEvents, unknown, unknown]>([
    ['a number as a text', 'deviceNum', '12', 12],
    ['a field that nobody knows', 'onSceneOff', { sceneId: '7', more: 1 }, { sceneId: 7 }],
    ['a unit without colour', 'allDevices', [{ ...lamp, unitInfoList: [unitWithoutColour] }], [lamp]],
    [
      'ids and levels with a sign',
      'allDevices',
      [signed],
      [{ ...lamp, ...ids, unitInfoList: [{ ...unit, level: 40000 }] }],
    ],
    ['a name that was cut within a character', 'allStoreSceneNames', cutNames('客厅\ufffd'), cutNames('客厅')],
    ['a bad device among good ones', 'allDevices', [null, { ...lamp, vAddr: 'x' }, lamp], [lamp]],
    ['a name that is absent', 'allStoreGroupNames', { groupNames: { 1: null } }, { groupNames: { 1: '' } }],
    ['a power-on state without a record', 'onPowerupStateChanged', powerOn, { ...powerOn, data: [] }],
    ['a network without a table of names', 'groupNameManagementGet', null, { groupList: [] }],
    ['one bad name among good ones', 'allStoreSceneNames', { sceneNames: { 1: 'Dinner', 2: {} } }, undefined],
    ['a list in place of the names', 'allStoreGroupNames', { groupNames: [] }, undefined],
    ['a group without id', 'groupNameManagementGet', { groupList: [{ groupId: 1 }, { name: 'Hall' }] }, undefined],
    ['an empty text for a number', 'onSceneOff', { sceneId: '' }, undefined],
  ])('%s', (_, name, payload, expected) => {
    const warning = jest.spyOn(console, 'warn').mockImplementation();
    const heard = jest.fn();
    const subscription = meshEvents.addListener(name, heard);
    // `typeof null` is 'object' too, so null travels as the JSON text "null"; strings go as they
    // are.
    plugInFake()(name, typeof payload === 'object' ? JSON.stringify(payload) : payload);
    expect(heard.mock.calls).toEqual(expected === undefined ? [] : [[expected]]);
    subscription.remove();
    warning.mockRestore();
  });

  it('keeps what it refuses out of the log', () => {
    const warning = jest.spyOn(console, 'warn').mockImplementation();
    plugInFake()('onHomeidShareRecv', '{"homeid":null,"password":"7391"}');
    // The warning names the event and the field that failed, but no value, so the password next to
    // it stays out of the log.
    expect(warning.mock.calls).toEqual([['mesh: onHomeidShareRecv could not be read, at homeid']]);
    warning.mockRestore();
  });
});

it('uses the native module where the build links one', () => {
  jest.isolateModules(() => {
    const { DeviceEventEmitter, TurboModuleRegistry } = require('react-native');
    const native = { isStartService: () => 1, addListener() {}, removeListeners() {} };
    jest.spyOn(TurboModuleRegistry, 'get').mockImplementation(name => (name === 'ZiRuzUdi' ? native : null));
    // Has to come after the spy, since the module plugs its backend in while it loads.
    const door: typeof import('.') = require('.');
    expect(door.ZiRuzUdi).toBe(native);
    const heard = jest.fn();
    door.meshEvents.addListener('onMeshStatus', heard);
    DeviceEventEmitter.emit('onMeshStatus', { data: 1 });
    expect(heard).toHaveBeenCalledWith(1);
  });
});
