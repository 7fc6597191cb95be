import { Platform } from 'react-native';
import { requestBluetooth } from '../platform/bluetooth';
import { requestStorage } from '../platform/files';
import { requestLocation } from '../platform/location';
import { appEvents } from './events';
import { type StoreKey, SyncStorage } from './SyncStorage';

async function ask(request: () => Promise<boolean>, key?: StoreKey) {
  try {
    if ((await request()) && key) SyncStorage.putValue(key, '1');
  } catch (error) {
    console.warn('RequestPermissionUtil: a permission could not be asked for', error);
  }
}

export const RequestPermissionUtil = {
  /**
   * Asks Android for what finding devices and keeping files need, and remembers what was granted under `location` and
   * `readWrite`. What was refused is asked for again the next time.
   */
  async requestPermission() {
    if (Platform.OS !== 'android') return;
    appEvents.emit('requst_permission', 1);
    await ask(requestBluetooth);
    await ask(requestLocation, 'location');
    await ask(requestStorage, 'readWrite');
    appEvents.emit('requst_permission', 0);
  },
};
