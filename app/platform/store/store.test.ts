/*
 * Checks forgiving over a table with limited room, and perTab over one shared table and a further
 * one for each tab. Both wrap tables in memory that the tests can also read directly, to see what
 * really got written.
 */
import { forgiving, storeEvents } from './forgiving';
import { perTab } from './perTab';
import type { Store } from './remembered';

/** Holds so many characters. */
function table(room = Number.POSITIVE_INFINITY): Store {
  let texts = new Map<string, string>();
  return {
    getItem: key => texts.get(key) ?? null,
    setItem(key, text) {
      // Tried on a copy, so that a refused write leaves the table as it was.
      const after = new Map(texts).set(key, text);
      if ([...after.values()].join('').length > room) throw new Error('full');
      texts = after;
    },
    removeItem: key => void texts.delete(key),
  };
}

test('what a full store refuses is told once, holds meanwhile, and is written when there is room again', () => {
  const refused = jest.fn();
  storeEvents.addListener('refused', refused);
  const phone = table(6);
  const store = forgiving(phone);
  expect([store.setItem('a', '1234'), store.setItem('b', '567'), store.setItem('b', '890')]).toEqual([
    true,
    false,
    false,
  ]);
  expect([store.getItem('b'), phone.getItem('b')]).toEqual(['890', null]);
  expect(refused).toHaveBeenCalledTimes(1);

  // With 'a' down to one character the waiting '890' fits, 4 of 6. Nothing is unsaved then, so
  // refusing 'c', which would make 8, is told anew.
  store.setItem('a', '1');
  expect(phone.getItem('b')).toBe('890');
  store.setItem('c', '1234');
  expect(refused).toHaveBeenCalledTimes(2);
});

test('each tab stays in its home, also over a reload, and a new one opens the last', () => {
  const [browser, firstTab] = [table(), table()];
  browser.setItem('using', '11');
  const open = (tab = table()) => perTab(browser, tab, ['using']);
  const [first, second] = [open(firstTab), open()];
  expect(first.getItem('using')).toBe('11');

  second.setItem('using', '12');
  second.setItem('data', 'homes');
  expect([first.getItem('using'), first.getItem('data')]).toEqual(['11', 'homes']);
  // A second perTab over firstTab is a reload: its map is empty, but the tab's table still has 11.
  expect([open(firstTab).getItem('using'), open().getItem('using')]).toEqual(['11', '12']);
});
