/*
 * Checks the three choosers by mounting each one, finishing it with or without a pick, and looking
 * at what its callback received.
 */
import { constant } from '../../../core/constant';
import { nameMode } from '../../colour/sceneModes';
import { mount } from '../../common/settings/testing';
import { EditVovirodSensorTime } from './EditVovirodSensorTime';
import { SelectSceneMode } from './SelectSceneMode';
import { VovirodSelectLevel } from './VovirodSelectLevel';

const callback = jest.fn();
beforeEach(() => callback.mockClear());

test.each([0, 20, 3725])('a time of %i s that is left alone is handed back as it came', time => {
  mount(EditVovirodSensorTime, { name: '', time, callback }).finish();
  expect(callback.mock.calls).toEqual([[{ time }]]);
});

test('a level that is not listed stays until another one is chosen', () => {
  const list = mount(VovirodSelectLevel, { level: 20, callback });
  // Since 20 is not listed, this first finish must not call back; the single call comes from the
  // pick of 5.
  list.finish();
  list.pick(5);
  list.finish();
  expect(callback.mock.calls).toEqual([[{ level: 5 }]]);
});

test.each([
  { theme: '2', count: 10, name: 'Sunset glow' },
  { theme: constant.JA_FYRDAL_THEME_UID, count: 17, name: 'Desk' },
])('theme $theme has $count modes for scenes', ({ theme, count, name }) => {
  // Set before mounting, because the list of modes depends on it; value 3 then gets its name from
  // the usual modes or from nameMode.
  constant.THEME_UID = theme;
  nameMode(3, 'Desk');
  const list = mount(SelectSceneMode, { title: '', mode: 3, callback });
  expect(list.state.table.options.map(({ value }) => value)).toEqual([...Array(count).keys()]);
  list.finish();
  expect(callback.mock.calls).toEqual([[{ name, value: 3 }]]);
});
