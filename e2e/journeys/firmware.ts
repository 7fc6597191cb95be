import { devicesOf } from '../devices';
import { journey } from '../journey';
import { seededStore } from '../seed';

journey(
  'firmware that the curtains refuse is told as failed; the second try installs it, and then all are the latest',
  { store: seededStore(), expects: [/firmware: the mesh update ended/] },
  async ({ page }) => {
    const press = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).click();
    await page.getByRole('tab', { name: 'Light', exact: true }).click();
    await page.getByRole('tab', { name: 'Living room' }).click();
    await page.getByRole('switch', { name: 'Ceiling lamp', checked: true }).waitFor();
    await page.getByRole('tab', { name: 'Mine' }).click();
    await press('Setting');
    await press('Firmware upgrade');

    for (const refusesImage of [true, false]) {
      await devicesOf(page).spoilUpdates({ refusesImage });
      await press(/61700 1\.8 → 61700 2\.0/);
      await press('Update firmware');
      await page.getByText(refusesImage ? 'Update failed' : 'Update completed').waitFor();
      await press('Back');
    }

    await press('Check for updates');
    await page.getByText('All are the latest version').waitFor();
  },
);
