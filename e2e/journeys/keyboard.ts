/*
 * Drives the app as a user without a mouse would, and asks after most keystrokes which element has
 * the focus. Both journeys start from a seeded store and share one pattern: a local helper joins a
 * role-and-name locator with :focus, so waiting for it fails unless that very element gets the
 * focus. Each step starts where the last one left the focus, so the order of the key presses
 * matters.
 */
import { eventually, journey } from '../journey';
import { seededStore } from '../seed';
import { openMenu, press, show } from '../steps';

journey('the keyboard alone works tabs, switches, sliders and menus', { store: seededStore() }, async ({ page }) => {
  const hasFocus = (role: 'tab' | 'menuitem' | 'button', name: string) =>
    page.getByRole(role, { name, exact: true }).and(page.locator(':focus')).waitFor();

  await page.getByRole('tab', { name: 'Living room' }).click();
  const lamp = page.getByRole('switch', { name: 'Ceiling lamp' });
  // Joining the locator with the checked state makes the press wait until the lamp is shown as on,
  // so that Space surely turns it off.
  await lamp.and(page.getByRole('switch', { checked: true })).press('Space');
  await lamp.and(page.getByRole('switch', { checked: false })).waitFor();
  await page.keyboard.press('Tab');
  await page.keyboard.press('End');
  await lamp.and(page.getByRole('switch', { checked: true })).waitFor();

  // Pressing on a locator focuses it first, so the arrow starts from this tab. The Bedroom lamp
  // then shows without Enter: moving the focus also changes the room.
  await page.getByRole('tab', { name: 'Living room' }).press('ArrowRight');
  await hasFocus('tab', 'Bedroom');
  await page.getByRole('switch', { name: 'Bedroom lamp' }).waitFor();

  await page.getByRole('button', { name: 'Add new device' }).press('Enter');
  await hasFocus('menuitem', 'Add new device');
  await page.keyboard.press('ArrowUp');
  await hasFocus('menuitem', 'Cancel');
  // The browser's Back closes the menu, not the app.
  await eventually(() => page.evaluate(() => history.state?.entries === 1));
  // Without the wait for the menu's own history entry, going back could leave the app instead of
  // closing the menu.
  await page.goBack();
  await hasFocus('button', 'Add new device');

  await page.getByRole('button', { name: 'Bedroom lamp, Colors' }).press('Enter');
  await page.getByRole('heading', { name: 'Bedroom lamp' }).waitFor();
  await page.keyboard.press('Tab');
  await hasFocus('button', 'Back');
  await page.keyboard.press('Escape');
  await hasFocus('button', 'Bedroom lamp, Colors');
});

const aList = 'a list is one stop for the Tab key, and the arrows lead through it';
journey(aList, { store: seededStore() }, async ({ page }) => {
  const hasFocus = (role: 'button' | 'checkbox' | 'radio' | 'switch', name: string | RegExp) =>
    page.getByRole(role, { name }).and(page.locator(':focus')).waitFor();
  await show(page, 'Mine');
  await press(page, 'Network management');
  await press(page, 'Create network');
  await press(page, 'Use default');
  await page.getByRole('radio', { name: /^Private/ }).press('ArrowDown');
  await hasFocus('radio', /^Public/);
  // Tab has to leave the radios at once, although the focus was on the second of them. Shift+Tab
  // then returns to Private, not to Public where the arrow had been.
  await page.keyboard.press('Tab');
  await hasFocus('button', /^Remote Network/);
  await page.keyboard.press('Shift+Tab');
  await hasFocus('radio', /^Private/);

  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  await show(page, 'Light');
  await openMenu(page, 'Living room', 'Ceiling lamp');
  await page.getByRole('menuitem', { name: 'Batch delete' }).press('Enter');
  await page.getByRole('checkbox', { name: 'Ceiling lamp' }).press('Space');
  await page.keyboard.press('ArrowDown');
  await hasFocus('checkbox', 'Floor lamp');
  await page.keyboard.press('ArrowLeft');
  await hasFocus('switch', 'Floor lamp, On/Off');
  await page.keyboard.press('Tab');
  await hasFocus('button', 'Confirm');
  // Leaves the batch deletion without pressing Confirm, so the lamps are still there for what
  // follows.
  await page.keyboard.press('Escape');

  // The wait for the new devices lies above their menu, which has closed by its end.
  await page.getByRole('button', { name: 'Add new device' }).press('Enter');
  await page.getByRole('menuitem', { name: 'Batch add devices' }).press('Enter');
  await page.getByRole('button', { name: 'Yes' }).press('Enter');
  await page.getByRole('dialog', { name: 'Added successful' }).and(page.locator(':focus')).waitFor();
  await page.keyboard.press('Escape');
  // The menu item that began this is gone by now, so the focus has to fall back to the button that
  // opened the menu.
  await hasFocus('button', 'Add new device');
});
