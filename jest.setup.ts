/** The store of a test: empty at its start, in memory. */
const records = new Map<string, string>();

jest.mock('./app/platform/store', () => require('./app/platform/store/index.web'));
jest.mock('react-native-webview', () => ({ WebView: 'WebView' }));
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

// What is still due when a test ends, such as the question that follows a command, doesn't keep its process alive.
const { setTimeout: start } = globalThis;
globalThis.setTimeout = ((...timer: Parameters<typeof start>) => start(...timer).unref()) as typeof start;

// The app outlives a listener or a view that throws; a test doesn't. One that means it clears the mock.
const mockReportFault = jest.fn();
jest.mock('./app/platform/faults', () => ({ reportFault: mockReportFault }));
afterEach(() => {
  const [fault] = mockReportFault.mock.calls;
  mockReportFault.mockClear();
  if (fault) throw fault[1];
});
