/*
 * Lays a few settings over the app's own and checks which names `faultsOf` complains about, in
 * their order.
 */
import { settings } from '../app/core/settings';
import { settingsFor } from '../devcloud/settings';
import { faultsOf } from './faultsOf';

/**
 * Two digits 32 times over make the 64 that a key needs.
 */
const CIPHER_KEY = 'a7'.repeat(32);

test.each([
  [{}, []],
  [settingsFor('127.0.0.1:9081'), []],
  [{ CIPHER_KEY, API_SERVER: 'https://api.test/', PUSH_SERVER: 'wss://push.test/' }, []],
  [{ API_SERVER: 'https://api.test/' }, ['CIPHER_KEY']],
  [{ CIPHER_KEY: 'secret' }, ['CIPHER_KEY']],
  [
    { CIPHER_KEY, CONFIG_SERVER: 'http://localhost.test/', LOG_BROKER: 'mqtt://log.test:1' },
    ['CONFIG_SERVER', 'LOG_BROKER'],
  ],
  [{ CIPHER_KEY, API_SERVER: 'api.test/', API_SERVER_V5: 'https://api.test' }, ['API_SERVER', 'API_SERVER_V5']],
  [{ CIPHER_KEY, MQTT_BROKER: 'mqtts://broker.test:1443' }, ['MQTT_BROKER_CERTIFICATE']],
])('a build with %j is stopped by %j', (given, names) => {
  // Only the name is compared: `EXPO_PUBLIC_API_SERVER has to…` gives `API_SERVER`, so wording may
  // change freely.
  const faults = faultsOf({ ...settings, ...given });
  expect(faults.map(fault => /^EXPO_PUBLIC_(\w+)/.exec(fault)?.[1])).toEqual(names);
});
