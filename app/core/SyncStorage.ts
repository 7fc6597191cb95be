import { store } from '../platform/store';

/** What is stored. Structures are JSON texts; each has one reader and writer beside its type. */
export type StoreKey =
  // Homes: all of them, the network id of the current one and its uid in the cloud, and the scenes of classrooms
  | 'data'
  | `data.broken.${number}`
  | 'using'
  | 'homeUid'
  | 'scene'
  | 'beaconScene'
  | 'beaconData'
  // The account: its phone number, its enciphered id, and the customer's own server
  | 'phone'
  | 'token'
  | 'ipData'
  | 'educateLoginName'
  // Settings
  | 'language'
  | 'auto'
  | 'finger'
  | 'central'
  | 'scanNum'
  | 'adminPwd'
  | 'robotParameter'
  | 'fyrdalJaData'
  // "false" once a gateway has taken its server configuration
  | 'isGateWayServerConfig'
  // Where the phone was last; with a home's uuid before it, where that home is
  | `${string}latitude`
  | `${string}longitude`
  // The chosen theme, its scanned code, all that the phone knows, and the product catalogue
  | 'themeUid'
  | 'themeUrl'
  | 'theme'
  | 'apperance'
  // "1" once the user has agreed
  | 'firstUsing'
  | 'location'
  | 'readWrite';

/** What a key without a record reads as. */
const ABSENT = 0;

/**
 * Everything that survives a restart, as texts by key. There is no delete: a value is withdrawn by writing "0".
 */
export const SyncStorage = {
  getValue: (key: StoreKey): string | typeof ABSENT => store.getItem(key) ?? ABSENT,

  /** The text of a key, "" when it is absent or withdrawn ("0" and the empty text mean the same). */
  getText(key: StoreKey): string {
    const value = SyncStorage.getValue(key);
    return Number(value) === 0 ? '' : String(value);
  },

  /** False when the store refuses it. The value then holds until the app ends, and the user is told. */
  putValue: (key: StoreKey, value: string) => store.setItem(key, value),
};
