import { addEventListener, configure, fetch, type NetInfoState } from '@react-native-community/netinfo';
import type { Subscription } from '../Emitter';

export type Connection = {
  isConnected: boolean;
  /** Absent where that can't be told. */
  isWifi?: boolean;
  /** Name and address of the Wi-Fi in use; empty where the phone doesn't tell them. */
  ssid: string;
  bssid: string;
};

// Whether the internet answers is found out by whoever needs it; the library would ask a server of its own.
configure({ shouldFetchWiFiSSID: true, reachabilityShouldRun: () => false });

const connectionOf = (state: NetInfoState): Connection => ({
  isConnected: state.isConnected ?? false,
  isWifi: state.type === 'wifi',
  ssid: (state.type === 'wifi' && state.details.ssid) || '',
  bssid: (state.type === 'wifi' && state.details.bssid) || '',
});

export const network = {
  read: async (): Promise<Connection> => connectionOf(await fetch()),
  onChange: (listener: (connection: Connection) => void): Subscription => ({
    remove: addEventListener(state => listener(connectionOf(state))),
  }),
};
