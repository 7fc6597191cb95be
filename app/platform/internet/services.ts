import { NativeModules, Platform } from 'react-native';
import Zeroconf, { type Service } from 'react-native-zeroconf';

const isIPv4 = (address: string) => /^\d+(\.\d+){3}$/.test(address);

/** iPhones tell a name that only they can resolve; Android tells the address as the name, which may be of IPv6. */
function hostOf({ host = '', addresses = [] }: Partial<Service>) {
  if (host.includes(':')) return undefined;
  return Platform.OS === 'ios' ? addresses.find(isIPv4) : host;
}

/**
 * Looks for a service in the local network (DNS-SD), and tells the hosts that offer it, some more than once. The result
 * ends the search.
 */
export function findServices(type: string, protocol: string, found: (host: string) => void): () => void {
  if (!NativeModules.RNZeroconf) return () => {};
  const browser = new Zeroconf();
  browser.on('resolved', service => {
    const host = hostOf(service);
    if (host) found(host);
  });
  browser.scan(type, protocol);
  return () => {
    browser.stop();
    browser.removeDeviceListeners();
  };
}
