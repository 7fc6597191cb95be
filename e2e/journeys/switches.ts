import { devicesOf } from '../devices';
import { eventually, journey } from '../journey';
import { seededStore } from '../seed';

journey(
  'a key is bound to a lamp and named, switches it, and is the same after a reload',
  { store: seededStore() },
  async ({ page }) => {
    const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
    async function openKey() {
      // A panel opens only when all devices have reported.
      await eventually(async () => {
        if (await button('Key 3').isVisible()) return true;
        await page.getByRole('tab', { name: 'Living room' }).click({ timeout: 2000 });
        await page.mouse.move(200, 400);
        await page.mouse.wheel(0, 2000);
        await button(/^Living room panel/).click({ timeout: 2000 });
        return false;
      });
      await button('Key 3').click();
    }

    await openKey();
    await button('Function:, Please select').click();
    await page.getByRole('radio', { name: /^Switching/ }).click();
    await button('Light, No').click();
    await page.getByRole('checkbox', { name: 'Floor lamp' }).click();
    await button('Confirm').click();
    await page.getByRole('textbox', { name: 'Name', exact: true }).fill('Floor');
    await button('Confirm').click();
    await page.getByText('Successful operation').waitFor();

    await devicesOf(page).press('Living room panel', 2);
    await button('Cancel').click();
    await button('Back').click();
    await page.mouse.move(200, 400);
    await page.mouse.wheel(0, -2000);
    await page.getByRole('switch', { name: 'Floor lamp', checked: true }).waitFor();

    await page.reload();
    await openKey();
    await page.getByRole('radio', { name: 'Floor', checked: true }).waitFor();
    await button('Function:, Switching').waitFor();
    await button('Light, Floor lamp, 1Lights').waitFor();
  },
);
