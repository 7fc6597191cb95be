import { eventually, journey } from '../journey';
import { seededStore } from '../seed';

journey('the keyboard alone works tabs, switches, sliders and menus', { store: seededStore() }, async ({ page }) => {
  const hasFocus = (role: 'tab' | 'menuitem' | 'button', name: string) =>
    page.getByRole(role, { name, exact: true }).and(page.locator(':focus')).waitFor();

  await page.getByRole('tab', { name: 'Living room' }).click();
  const lamp = page.getByRole('switch', { name: 'Ceiling lamp' });
  await lamp.and(page.getByRole('switch', { checked: true })).press('Space');
  await lamp.and(page.getByRole('switch', { checked: false })).waitFor();
  await page.keyboard.press('Tab');
  await page.keyboard.press('End');
  await lamp.and(page.getByRole('switch', { checked: true })).waitFor();

  await page.getByRole('tab', { name: 'Living room' }).press('ArrowRight');
  await hasFocus('tab', 'Bedroom');
  await page.getByRole('switch', { name: 'Bedroom lamp' }).waitFor();

  await page.getByRole('button', { name: 'Add new device' }).press('Enter');
  await hasFocus('menuitem', 'Add new device');
  await page.keyboard.press('ArrowUp');
  await hasFocus('menuitem', 'Cancel');
  // The browser's Back closes the menu, not the app.
  await eventually(() => page.evaluate(() => history.state?.entries === 1));
  await page.goBack();
  await hasFocus('button', 'Add new device');

  await page.getByRole('button', { name: 'Bedroom lamp, Colors' }).press('Enter');
  await page.getByRole('heading', { name: 'Bedroom lamp' }).waitFor();
  await page.keyboard.press('Tab');
  await hasFocus('button', 'Back');
  await page.keyboard.press('Escape');
  await hasFocus('button', 'Bedroom lamp, Colors');
});
