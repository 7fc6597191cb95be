import { SyncStorage } from '../SyncStorage';
import { currentNet, editHomes, editNet, readHomes } from './homes';
import { newHome } from './newHome';

const home = (netId: string) => newHome({ netId, name: `Home ${netId}`, password: '1234' });

beforeEach(() => localStorage.clear());

test('the current home is the first whose network is in use, and only it is edited', () => {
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
  expect(SyncStorage.getValue('data')).toBe(0);
});

test('an edit that fails changes nothing', () => {
  editHomes(homes => homes.push(home('11')));
  expect(() =>
    editHomes(homes => {
      homes.pop();
      throw new Error('half way');
    }),
  ).toThrow('half way');
  expect(readHomes()).toHaveLength(1);
});

test('homes that cannot be read are set aside, not overwritten', () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {});
  SyncStorage.putValue('data', '{"data":[{"name":"Vil');
  expect(readHomes()).toEqual([]);
  editHomes(homes => homes.push(home('11')));
  const aside = Array.from({ length: localStorage.length }, (_, i) => localStorage.key(i) ?? '').filter(key =>
    key.startsWith('data.broken.'),
  );
  expect(aside.map(key => localStorage.getItem(key))).toEqual(['{"data":[{"name":"Vil']);
  warn.mockRestore();
});
