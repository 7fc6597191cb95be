/** The store of a test: empty at its start, in memory. */
const records = new Map<string, string>();

jest.mock('expo-sqlite/localStorage/install', () => undefined);
jest.mock('@react-native-community/netinfo', () => require('@react-native-community/netinfo/jest/netinfo-mock.js'));

Object.defineProperty(globalThis, 'localStorage', {
  configurable: true,
  value: {
    getItem: (key: string) => records.get(key) ?? null,
    setItem: (key: string, value: string) => void records.set(key, String(value)),
    removeItem: (key: string) => void records.delete(key),
    clear: () => records.clear(),
    key: (index: number) => [...records.keys()][index] ?? null,
    get length() {
      return records.size;
    },
  } satisfies Storage,
});
