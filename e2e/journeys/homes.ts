/*
 * Furnishes a new home with devices, a room, a group, a scene and a key that switches the group,
 * deletes what was built on the devices, and builds the like again under other names. The devices
 * stay throughout, so anything left over from the first round could act on the second. The helpers
 * count on the screen that the one before leaves open, so their order matters; `makeScene` goes to
 * the Home tab itself. The last steps press the old key and check that the lamp stays dark.
 */
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { devicesOf } from '../devices';
import { journey } from '../journey';
import { addDevice, button, confirm, fill, isKeptLit, item, press, restart, show, tick } from '../steps';

/**
 * Without `checked` either state matches. The first match is taken, as a panel with several relays
 * can show more than one switch of the same name.
 */
const lamp = (page: Page, name: string, checked?: boolean) =>
  page.getByRole('switch', { name, exact: true, checked }).first();

async function openMenu(page: Page, row: ReturnType<typeof button>, entry: string) {
  // The event is sent to the row directly, which opens the menu without a long touch.
  await row.dispatchEvent('contextmenu');
  await item(page, entry).click();
}

async function makeRoom(page: Page, name: string) {
  await press(page, 'Edit room');
  await press(page, 'Add room');
  await page.getByRole('textbox').fill(name);
  await confirm(page);
  await button(page, name).waitFor();
  await press(page, 'Back');
}

/** A group of a lamp and the first relay of the panel. */
async function makeGroup(page: Page, name: string) {
  await openMenu(page, lamp(page, 'Hall lamp'), 'Edit');
  await press(page, 'Group, Group & Manage');
  // Each relay of the panel has its own checkbox under the same name, hence the first.
  await page.getByRole('checkbox', { name: 'Hall panel' }).first().click();
  await press(page, 'Confirm');
  await page.getByRole('textbox').fill(name);
  await confirm(page);
  await lamp(page, name).waitFor();
}

async function makeScene(page: Page, name: string, member: string) {
  await show(page, 'Home');
  await press(page, 'Add a scene');
  await fill(page, 'Scene', name);
  await press(page, 'Next Step');
  await tick(page, member);
  await press(page, 'Confirm');
  await press(page, 'Done');
  await button(page, name).waitFor();
}

/**
 * Confirms but doesn't wait for the room to go, because the app may refuse; the caller checks
 * which of the two happened.
 */
async function deleteRoom(page: Page, name: string) {
  await press(page, `Edit, ${name}`);
  await item(page, 'Delete').click();
  await confirm(page);
}

journey('a new home is furnished, and what is deleted and made anew has no past', {}, async ({ page }) => {
  await press(page, 'Agree and use');
  await press(page, 'Create network');
  await press(page, 'Use default');
  await fill(page, 'Name', 'Villa');
  await fill(page, 'Password', '1234');
  await press(page, 'Done');

  await addDevice(page, 'Light', /^Light, .*:65$/, 'Hall lamp');
  await addDevice(page, 'Light', /^On\/Off, /, 'Hall panel');
  await addDevice(page, 'Curtain', /^Curtain, .*:68$/, 'Hall curtain');
  // The remote has to be put into the simulated surroundings before the app can find it.
  await devicesOf(page).place('sixKeyRemote');
  await addDevice(page, 'Light', /^On\/Off, /, 'Hall remote');

  await makeRoom(page, 'Study');
  // The scene is made after the group because the group is its member.
  await makeGroup(page, 'Evening');
  await makeScene(page, 'Reading', 'Evening');

  await show(page, 'Light');
  await press(page, 'Hall panel');
  await press(page, 'Key 3');
  await press(page, 'Function:, Please select');
  await page.getByRole('radio', { name: /^Switching/ }).click();
  await press(page, 'Light, No');
  await tick(page, 'Evening');
  await press(page, 'Confirm');
  await press(page, 'Confirm');
  await page.getByText('Successful operation').waitFor();
  await press(page, 'Cancel');
  await press(page, 'Back');
  // Keys are counted from 0 here, so 2 is "Key 3", which was just set to switch the group. The
  // first press turns it on and the second off.
  await devicesOf(page).press('Hall panel', 2);
  await lamp(page, 'Evening', true).waitFor();
  await devicesOf(page).press('Hall panel', 2);
  await lamp(page, 'Evening', false).waitFor();

  await openMenu(page, lamp(page, 'Evening'), 'Delete');
  await confirm(page);
  await show(page, 'Home');
  await press(page, 'My Scene');
  await openMenu(page, button(page, 'Reading'), 'Delete');
  await confirm(page);
  await press(page, 'Back');
  await show(page, 'Light');
  await press(page, 'Edit room');
  await deleteRoom(page, 'Study');
  await button(page, 'Study').waitFor({ state: 'detached' });
  // This room still holds devices, so the app must refuse; the confirmation after the message
  // closes it.
  await deleteRoom(page, 'Living room');
  await page.getByText('Please delete other types of device before deleting the room').waitFor();
  await confirm(page);
  await press(page, 'Back');

  await makeRoom(page, 'Nursery');
  await makeGroup(page, 'Night');
  await makeScene(page, 'Story', 'Night');
  // The restart makes the app show the second round from what it has stored.
  await restart(page);
  await show(page, 'Living room');
  await lamp(page, 'Night', false).waitFor();
  await button(page, 'Hall panel').waitFor();
  await button(page, 'Hall remote').waitFor();
  // The key that used to switch the deleted group. The new group holds the same lamp, so a
  // leftover link to it would light the lamp, which the last line rules out.
  await devicesOf(page).press('Hall panel', 2);
  await show(page, 'Curtain');
  await button(page, 'Hall curtain').waitFor();
  assert.equal(await isKeptLit(page, 'Hall lamp'), false);
});
