/*
 * Tells whether the browser is online, on request or at each change, read afresh from
 * `navigator.onLine` each time.
 */
import type { Subscription } from '../Emitter';
import type { Connection } from './network';

// Browsers don't tell what they are connected through.
const connection = (): Connection => ({ isConnected: navigator.onLine, ssid: '', bssid: '' });

export const network = {
  read: async () => connection(),
  onChange(listener: (connection: Connection) => void): Subscription {
    // Both events share this one function, and `remove` needs the same reference to take it off
    // again.
    const changed = () => listener(connection());
    window.addEventListener('online', changed);
    window.addEventListener('offline', changed);
    return {
      remove() {
        window.removeEventListener('online', changed);
        window.removeEventListener('offline', changed);
      },
    };
  },
};
