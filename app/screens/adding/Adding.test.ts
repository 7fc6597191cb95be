/*
 * Checks what the add menu offers for each kind of page and theme, that an empty room adds one
 * more entry, and that the demo home gets a message in place of the menu.
 */
import { constant } from '../../core/constant';
import type { AddingHost } from './AddingHost';
import { openPage, said } from './testing';

const first = ['Add new device', 'Add Device-relay', 'Batch add devices'];
const find = 'Discovery of battery devices in the network';

// Labels are compared in order. Theme 3 takes the help entry from a light page but not from a
// curtain page.
test.each<[AddingHost['kind'], string, string[]]>([
  ['light', '2', [...first, find, 'Help center']],
  ['light', '3', [...first, find]],
  ['light', '4', [...first, find, 'Edit group', 'Help center']],
  ['light', '17', first],
  ['curtain', '3', ['Add new device', 'Help center']],
  ['sensor', '2', ['Add new device', find, 'Help center']],
])('the page for each %s offers in theme %s what it can do', async (kind, theme, labels) => {
  const adding = await openPage(kind);
  // Setting the theme after opening is early enough, because `menu` reads it on each call.
  constant.THEME_UID = theme;
  expect(adding.menu(false).map(({ label }) => label)).toEqual(labels);
  constant.THEME_UID = constant.DEFAULT_THEME_UID;
});

test('an empty room can also be changed', async () => {
  const manageRooms = jest.fn();
  const adding = await openPage('light', { manageRooms });
  adding.openEmptyRoomHint();
  // The entry for managing rooms comes last in the list, hence `at(-1)`.
  adding.menu(true).at(-1)?.onPress();
  expect([adding.state.dialog?.kind, manageRooms.mock.calls.length]).toEqual(['menu', 1]);
});

test('nothing is added to the demo home', async () => {
  const adding = await openPage();
  constant.MESH_DEMO = 1;
  adding.openMenu();
  // Set back before the check, so that a failed expectation doesn't leave the demo on for the next
  // test.
  constant.MESH_DEMO = 0;
  expect([adding.state.dialog, said()]).toEqual([undefined, expect.stringContaining('demo')]);
});
