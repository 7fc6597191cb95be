/*
 * Runs `findServices` against a fake native half, with resolved services sent as device events.
 */
import { DeviceEventEmitter, NativeModules, Platform } from 'react-native';

const native = { scan: jest.fn(), stop: jest.fn() };
// The library looks for its native half as it is loaded.
NativeModules.RNZeroconf = native;
/**
 * An import would be hoisted above the assignment of the fake; `require` runs where it stands.
 */
const { findServices }: typeof import('./services') = require('./services');

/**
 * On iOS "both" gives its first IPv4 address, and the others have none. On Android the host
 * counts, and "fe80::2" drops out for its colon.
 */
const services = [
  { name: 'both', host: 'hub.local.', addresses: ['fe80::1', '192.168.1.5', '192.168.1.6'] },
  { name: 'six', host: 'fe80::2', addresses: ['fe80::2'] },
  { name: 'unresolved', host: 'nas.local.', addresses: [] },
];

test.each([
  ['ios', ['192.168.1.5']],
  ['android', ['hub.local.', 'nas.local.']],
] as const)('on %s a search tells %j, until it is ended', (system, hosts) => {
  jest.replaceProperty(Platform, 'OS', system);
  native.stop.mockClear();
  const found: string[] = [];
  const report = () => {
    for (const service of services) DeviceEventEmitter.emit('RNZeroconfResolved', service);
  };
  const end = findServices('mqtt', 'tcp', host => found.push(host));
  report();
  end();
  // A listener that outlived `end` would add the hosts a second time.
  report();
  expect([found, native.scan.mock.lastCall.slice(0, 2)]).toEqual([hosts, ['mqtt', 'tcp']]);
  expect(native.stop).toHaveBeenCalledTimes(1);
});
