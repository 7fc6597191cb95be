/*
 * Drives the home document through edits and readings, and checks both what readers get and what
 * the store holds. Every test begins with an empty store, and those that need a current home write
 * its network id under `using`. The last group plants damaged texts under `data`, then looks for
 * the copies set aside and the notices.
 */
import { SyncStorage } from '../SyncStorage';
import { storeNotices } from '../storeNotices';
import { batteryEntry } from './batteryEntry';
import { currentNet, devicesByAddress, editHomes, editNet, readHomes } from './homes';
import { newHome } from './newHome';

const home = (netId: string) => newHome({ netId, name: `Home ${netId}`, password: '1234' });

beforeEach(() => localStorage.clear());

test('the current home is the first whose network is in use, and only it is edited', () => {
  // Two homes share network 12, so an edit that took the last match, or both, would show in the
  // names below.
  editHomes(homes => homes.push(home('11'), home('12'), home('12')));
  expect(currentNet()).toBeUndefined();
  expect(editNet(net => net.name)).toBeUndefined();

  SyncStorage.putValue('using', '12');
  editNet(net => {
    net.name = 'Villa';
  });
  expect(readHomes().map(entry => entry.netData[0].name)).toEqual(['Home 11', 'Villa', 'Home 12']);
  expect(JSON.parse(SyncStorage.getText('data')).data[1].netData[0].name).toBe('Villa');
});

test('without a current home nothing is stored', () => {
  SyncStorage.putValue('using', '0');
  editNet(() => undefined);
  // With no matching home `editNet` returns before any write, so the key is still missing, which
  // reads as 0.
  expect(SyncStorage.getValue('data')).toBe(0);
});

test('an edit that fails changes nothing', () => {
  editHomes(homes => homes.push(home('11')));
  expect(() =>
    editHomes(homes => {
      // The pop hits the parsed copy itself. The failure makes the next reading parse the stored
      // text again, which still has the home.
      homes.pop();
      throw new Error('half way');
    }),
  ).toThrow('half way');
  expect(readHomes()).toHaveLength(1);
});

test('the devices by address are those after the last edit, also when that edit has asked for them', () => {
  editHomes(homes => homes.push(home('11')));
  SyncStorage.putValue('using', '11');
  const addresses = () => [...devicesByAddress(readHomes()[0].netData[0]).keys()];
  expect(addresses()).toEqual([]);

  editNet(net => {
    net.devices.push(batteryEntry('A', 1, 1));
    // Asking here builds a table with A alone. It has to be dropped when the edit ends, or B would
    // be missing below.
    expect(addresses()).toEqual(['A']);
    net.devices.push(batteryEntry('B', 1, 1));
  });
  expect(addresses()).toEqual(['A', 'B']);
});

describe('a damaged document', () => {
  const setAside = () =>
    Array.from({ length: localStorage.length }, (_, i) => localStorage.key(i) ?? '')
      .filter(key => key.startsWith('data.broken.'))
      .map(key => localStorage.getItem(key));

  beforeEach(() => {
    jest.spyOn(console, 'warn').mockImplementation();
    storeNotices.set([]);
  });
  afterEach(() => jest.restoreAllMocks());

  test('that cannot be read is set aside, not overwritten, and the user is told', () => {
    SyncStorage.putValue('data', '{"data":[{"name":"Vil');
    expect(readHomes()).toEqual([]);
    editHomes(homes => homes.push(home('11')));
    // The first reading already set the text aside and stored an empty document, so the edit makes
    // no second copy.
    expect(setAside()).toEqual(['{"data":[{"name":"Vil']);
    expect(storeNotices.value).toEqual(['homes_set_aside']);
  });

  test('keeps its homes, completed, and sets aside only what can’t be one', () => {
    // The number 12 becomes a text and the room id '3' a number; the null room is dropped, and a
    // scene that is no list becomes an empty one.
    const net = { netId: 12, rooms: [{ roomId: '3', name: 'Hall', isUpdateName: false }, null], scene: 'x' };
    SyncStorage.putValue('data', JSON.stringify({ data: [{ name: 'Shed' }, { name: 'Villa', netData: [net] }] }));
    expect(readHomes()).toMatchObject([
      {
        name: 'Villa',
        netData: [
          { netId: '12', rooms: [{ roomId: 3, groups: [], isUpdateName: false }], scene: [], quick: [], devices: [] },
        ],
      },
    ]);
    expect(setAside()).toEqual(['{"data":[{"name":"Shed"}]}']);
  });

  test('carries what the store has no room to set aside', () => {
    SyncStorage.putValue('data', '{"data":[{"name":"Shed"}]}');
    const { setItem } = localStorage;
    jest.spyOn(localStorage, 'setItem').mockImplementation((key, text) => {
      if (key !== 'data') throw new Error('full');
      setItem(key, text);
    });
    editHomes(homes => homes.push(home('11')));
    // The refused copy went into the document under its own key, and the edit writes it back along
    // with the new home.
    expect(localStorage.getItem('data')).toContain('Shed');
    expect(storeNotices.value).toEqual(['store_refused', 'homes_set_aside']);
  });
});
