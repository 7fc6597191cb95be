/*
 * Changes several settings of one lamp in a single visit, saves, and compares them after a reload.
 * The lamp is found again by its new room and name, so these are checked on the way to the other
 * settings.
 */
import { eventually, journey } from '../journey';
import { seededStore } from '../seed';
import { edit, press } from '../steps';

journey(
  'a driver gets a name, a new room, a current and a maximum, and has them all after a reload',
  { store: seededStore() },
  async ({ page }) => {
    await edit(page, 'Kitchen', 'Worktop light');
    await press(page, 'Current, 300mA');
    await page.getByRole('radio', { name: '150mA' }).click();
    await press(page, 'Done');
    // Declines the question that follows the change of the current.
    await press(page, 'No');
    const maximum = page.getByRole('slider', { name: 'Max dim level' });
    // The click lands in the middle of the slider. Which level that gives is not assumed: its text
    // is read and kept for the comparison after the reload.
    await maximum.click();
    const percent = await maximum.getAttribute('aria-valuetext');
    await page.getByRole('textbox', { name: 'Name', exact: true }).fill('Beam light');
    await page.getByRole('textbox', { name: 'New Room' }).fill('Attic');
    await press(page, 'Save');
    await page.getByRole('tab', { name: 'Attic' }).click();
    await page.getByRole('switch', { name: 'Beam light' }).waitFor();
    // The range reaches the store some time after Save, and a reload before that would lose it.
    await eventually(() => page.evaluate(() => JSON.stringify(localStorage).includes('levelRange')));

    await page.reload();
    await edit(page, 'Attic', 'Beam light');
    await page.getByRole('button', { name: 'Current, 150mA' }).waitFor();
    // The locator looks the slider up afresh in the reloaded page, and polling gives it time to
    // take its stored value.
    await eventually(async () => (await maximum.getAttribute('aria-valuetext')) === percent);
  },
);
