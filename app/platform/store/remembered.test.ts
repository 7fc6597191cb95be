/*
 * Puts the wrapper over the real localStorage and counts the reads that get through to it, then
 * lets one write fail to see which text it still answers.
 */
import { remembered } from './remembered';

test('each text is read once, and what could not be written is not remembered', () => {
  localStorage.clear();
  localStorage.setItem('using', '11');
  const read = jest.spyOn(localStorage, 'getItem');
  const store = remembered(localStorage);
  expect([store.getItem('using'), store.getItem('using'), store.getItem('data'), store.getItem('data')]).toEqual([
    '11',
    '11',
    null,
    null,
  ]);
  // Four reads of two keys: a null is remembered like a text, so the missing 'data' costs one
  // query too.
  expect(read).toHaveBeenCalledTimes(2);

  store.setItem('data', '{}');
  store.removeItem('using');
  expect([store.getItem('data'), store.getItem('using')]).toEqual(['{}', null]);
  expect([localStorage.getItem('data'), localStorage.getItem('using')]).toEqual(['{}', null]);

  jest.spyOn(localStorage, 'setItem').mockImplementationOnce(() => {
    throw new Error('The phone is full');
  });
  expect(() => store.setItem('data', '{"data":[]}')).toThrow();
  expect(store.getItem('data')).toBe('{}');
});
