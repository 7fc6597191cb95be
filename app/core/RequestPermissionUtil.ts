import { Platform } from 'react-native';
import { requestStorage } from '../platform/files';
import { requestLocation } from '../platform/location';
import { appEvents } from './events';
import { type StoreKey, SyncStorage } from './SyncStorage';

async function ask(key: StoreKey, request: () => Promise<boolean>) {
  try {
    if (await request()) SyncStorage.putValue(key, '1');
  } catch (error) {
    console.warn(`RequestPermissionUtil: ${key} could not be asked for`, error);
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
    await ask('location', requestLocation);
    await ask('readWrite', requestStorage);
    appEvents.emit('requst_permission', 0);
  },
};
