import { meshEvents, plugIn } from '.';
import type { MeshBackend, MeshEvents, MeshModule } from './contract';

/** A backend that a test lets speak. */
function plugInFake() {
  let say: Parameters<MeshBackend['listen']>[0] = () => {};
  plugIn({
    module: {} as MeshModule,
    listen: handler => {
      say = handler;
    },
  });
  return (name: keyof MeshEvents, data: unknown) => say(name, { data });
}

it('hands on plain values and texts, and what stands in JSON', () => {
  const say = plugInFake();
  const heard: unknown[] = [];
  for (const name of ['version', 'load', 'onDataSent', 'onTagFound'] as const) {
    meshEvents.addListener(name, payload => heard.push(payload));
  }
  say('version', '1.0');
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

it('uses the native module where the build links one', () => {
  jest.isolateModules(() => {
    const { DeviceEventEmitter, TurboModuleRegistry } = require('react-native');
    const native = { isStartService: () => 1, addListener() {}, removeListeners() {} };
    jest.spyOn(TurboModuleRegistry, 'get').mockImplementation(name => (name === 'ZiRuzUdi' ? native : null));
    const door: typeof import('.') = require('.');
    expect(door.ZiRuzUdi).toBe(native);
    const heard = jest.fn();
    door.meshEvents.addListener('onMeshStatus', heard);
    DeviceEventEmitter.emit('onMeshStatus', { data: 1 });
    expect(heard).toHaveBeenCalledWith(1);
  });
});
