/*
 * Adds a curtain in a room that does not exist yet, and opens it. The room is made while the
 * device is being added, and has to appear under the other device tabs too, not just where it was
 * made.
 */
import { journey } from '../journey';
import { seededStore } from '../seed';
import { press } from '../steps';

journey(
  'a new curtain gets a new room, which every tab then has, and opens',
  { store: seededStore() },
  async ({ page }) => {
    await page.getByRole('tab', { name: 'Curtain' }).click();
    // The curtain already in the home must be on show before a new one is added.
    await page.getByRole('button', { name: 'Curtain, Curtains stop' }).waitFor();
    await press(page, 'Add new device');
    await page.getByRole('menuitem', { name: 'Add new device' }).click();
    // A lamp that is held to the phone is listed as a curtain too, until it has been touched.
    await page.getByRole('radio', { name: 'Curtain, C2:10:00:00:00:68' }).click();
    await press(page, 'Confirm');
    await page.getByRole('textbox', { name: 'Name' }).fill('Sunshade');
    await page.getByRole('radio', { name: 'New Room' }).click();
    // The radio and the text field share one name, so the role tells them apart; the radio is
    // chosen before the field is filled.
    await page.getByRole('textbox', { name: 'New Room' }).fill('Patio');
    await press(page, 'Confirm');

    // Nobody clicks the new tab: the app itself has to move to the room of the new curtain.
    await page.getByRole('tab', { name: 'Patio', selected: true }).waitFor();
    await press(page, 'Sunshade, Curtain up');
    // The slider must reach 100, which shows that the command was followed and not just sent.
    await page.getByRole('slider', { name: 'Sunshade' }).and(page.locator('[aria-valuenow="100"]')).waitFor();
    for (const name of ['Light', 'Sensor']) {
      await page.getByRole('tab', { name, exact: true }).click();
      await page.getByRole('tab', { name: 'Patio' }).waitFor();
    }
  },
);
