/*
 * Binds a key of a wall panel to a lamp, presses that key on the simulated panel, and looks at the
 * binding again after a reload. Finding the panel is the hard part, as it lies far down the list,
 * so both visits share one helper.
 */
import { devicesOf } from '../devices';
import { eventually, journey } from '../journey';
import { seededStore } from '../seed';
import { button, press, show, tick } from '../steps';

journey(
  'a key is bound to a lamp and named, switches it, and is the same after a reload',
  { store: seededStore() },
  async ({ page }) => {
    // Looks for Key 3 on both visits, so the button has to keep that label even after the key is
    // named Floor.
    async function openKey() {
      const panel = button(page, /^Living room panel/);
      await show(page, 'Living room');
      // The wheel scrolls what lies under the pointer, so the pointer is first put over the list.
      await page.mouse.move(200, 400);
      // It is at the end of the list, and opens only when all devices have reported.
      await eventually(async () => {
        if (await button(page, 'Key 3').isVisible()) return true;
        await page.mouse.wheel(0, 2000);
        // evaluateAll does not wait and gets an empty array when no row matches, so a round
        // without the panel does nothing and the next one scrolls on.
        await panel.evaluateAll(rows => rows.map(row => (row as HTMLElement).click()));
        return false;
      });
      await press(page, 'Key 3');
    }

    await openKey();
    await press(page, 'Function:, Please select');
    await page.getByRole('radio', { name: /^Switching/ }).click();
    await press(page, 'Light, No');
    await tick(page, 'Floor lamp');
    await press(page, 'Confirm');
    await page.getByRole('textbox', { name: 'Name', exact: true }).fill('Floor');
    await press(page, 'Confirm');
    await page.getByText('Successful operation').waitFor();

    // The device counts its keys from zero, so 2 is Key 3.
    await devicesOf(page).press('Living room panel', 2);
    await press(page, 'Cancel');
    await press(page, 'Back');
    await page.mouse.move(200, 400);
    // Scrolls back up, since the search for the panel had left the list at its end.
    await page.mouse.wheel(0, -2000);
    await page.getByRole('switch', { name: 'Floor lamp', checked: true }).waitFor();

    await page.reload();
    await openKey();
    await page.getByRole('radio', { name: 'Floor', checked: true }).waitFor();
    await button(page, 'Function:, Switching').waitFor();
    await button(page, 'Light, Floor lamp, 1 Light').waitFor();
  },
);
