/*
 * Collects a line of text for each setting that would stop a release, and an empty list lets it
 * pass. Servers are gone through first, because that loop also finds out whether one lies beyond
 * this machine, which the check of the key then needs.
 */
import type { settings } from '../app/core/settings';

type Settings = Record<keyof typeof settings, string>;

/** Every setting that names a server, with the schemes that encrypt what goes there. */
const SERVERS: [name: keyof Settings, ...schemes: string[]][] = [
  ['CONFIG_SERVER', 'https'],
  ['API_SERVER', 'https'],
  ['API_SERVER_V5', 'https'],
  ['IMAGE_SERVER', 'https'],
  ['HELP_PAGES', 'https'],
  ['PRIVACY_PAGES', 'https'],
  ['PUSH_SERVER', 'wss'],
  ['MQTT_BROKER', 'mqtts', 'wss'],
  ['LOG_BROKER', 'mqtts', 'wss'],
];

const LOOPBACK = /^(localhost|127(\.\d+){3}|\[::1\])$/;

/** What would make a release with these settings unsafe, or unable to reach its servers. */
export function faultsOf(given: Settings): string[] {
  const faults: string[] = [];
  const fault = (name: string, text: string) => faults.push(`EXPO_PUBLIC_${name} ${text}`);
  let isPublic = false;

  for (const [name, ...schemes] of SERVERS.filter(([name]) => given[name])) {
    if (!URL.canParse(given[name])) {
      fault(name, 'is no address.');
      continue;
    }
    const { protocol, hostname, port } = new URL(given[name]);
    const scheme = protocol.slice(0, -1);
    const isBroker = name === 'MQTT_BROKER' || name === 'LOG_BROKER';
    if (!isBroker && !given[name].endsWith('/')) fault(name, 'has to end in "/".');
    // A server on this machine may go unencrypted and doesn't count as public.
    if (LOOPBACK.test(hostname)) continue;

    isPublic = true;
    if (!schemes.includes(scheme)) fault(name, `has to be ${schemes.join(' or ')}: passwords and user ids go there.`);
    if (!isBroker || scheme !== 'mqtts') continue;
    if (!port) fault(name, 'has to name its port.');
    if (!given[`${name}_CERTIFICATE`]) fault(`${name}_CERTIFICATE`, 'is missing: Android trusts a broker by it alone.');
  }

  if (!/^[\da-f]{64}$/i.test(given.CIPHER_KEY)) fault('CIPHER_KEY', 'has to be 64 hexadecimal digits.');
  else if (isPublic && /^0+$/.test(given.CIPHER_KEY))
    fault('CIPHER_KEY', 'is still the placeholder, which everybody knows.');
  return faults;
}
