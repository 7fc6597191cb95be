import { SyncStorage } from './SyncStorage';

beforeEach(() => localStorage.clear());

test('what was withdrawn reads like what was never written', () => {
  expect([SyncStorage.getValue('using'), SyncStorage.getText('using')]).toEqual([0, '']);
  for (const [value, text] of [
    ['12', '12'],
    ['0', ''],
    ['', ''],
    ['false', 'false'],
  ]) {
    SyncStorage.putValue('using', value);
    expect(SyncStorage.getText('using')).toBe(text);
  }
});
