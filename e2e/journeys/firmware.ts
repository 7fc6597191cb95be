/*
 * Updates firmware in the two ways that the app offers, for all devices of a type from the
 * settings and for one battery sensor from its own screen. Both journeys steer the simulated
 * devices through `devicesOf`, and do so before the step that depends on it. The version in a
 * button's label, before and after, tells whether the update took hold.
 */
import { devicesOf } from '../devices';
import { eventually, journey } from '../journey';
import { seededStore } from '../seed';
import { button, isKeptLit, press, show } from '../steps';

// The refused update writes this warning or error to the console, which would fail the journey if
// it weren't expected.
journey(
  'firmware that the curtains refuse is told as failed; the second try installs it, and then all are the latest',
  { store: seededStore(), expects: [/firmware: the mesh update ended/] },
  async ({ page }) => {
    await page.getByRole('tab', { name: 'Light', exact: true }).click();
    await page.getByRole('tab', { name: 'Living room' }).click();
    await page.getByRole('switch', { name: 'Ceiling lamp', checked: true }).waitFor();
    await page.getByRole('tab', { name: 'Mine' }).click();
    await press(page, 'Setting');
    await press(page, 'Firmware upgrade');

    // The failed round comes first and must leave the old version in place: the second round
    // presses the same entry, from 1.8 to 2.0, and would not find it otherwise.
    for (const refusesImage of [true, false]) {
      await devicesOf(page).spoilUpdates({ refusesImage });
      await press(page, /61700 1\.8 → 61700 2\.0/);
      await press(page, 'Update firmware');
      await page.getByText(refusesImage ? 'Update failed' : 'Update completed').waitFor();
      await press(page, 'Back');
    }

    await press(page, 'Check for updates');
    await page.getByText('All are the latest version').waitFor();
  },
);

journey(
  'a battery sensor is updated from its own screen, and then the phone is back in its network',
  { store: seededStore() },
  async ({ page }) => {
    const wake = () => devicesOf(page).trigger('Door sensor');
    const lamp = (checked: boolean) => page.getByRole('switch', { name: 'Ceiling lamp', checked });
    await show(page, 'Living room');
    await lamp(true).waitFor();
    await show(page, 'Sensor');
    // It stays closed until all devices have reported.
    await eventually(async () => {
      if (!(await button(page, 'Door sensor').isVisible())) return button(page, 'More').isVisible();
      await button(page, 'Door sensor').click({ timeout: 1000 });
      return false;
    });
    await press(page, 'More');
    // The sensor is triggered right before its version is opened, and again right before the
    // update starts.
    await wake();
    await press(page, /^Current version.*61710 1\.8/);
    await press(page, /61710 1\.8 → 61710 1\.9/);
    await wake();
    await press(page, 'Update firmware');
    await page.getByText('Update completed').waitFor();

    await press(page, 'Back');
    await press(page, 'Check for updates');
    await page.getByText('All are the latest version').waitFor();
    await press(page, 'Back');
    // The sensor's own screen has to show the new version as well, not just the list of updates.
    await button(page, /^Current version.*61710 1\.9/).waitFor();
    for (let screens = 2; screens > 0; screens -= 1) await press(page, 'Back');
    await show(page, 'Light');
    await show(page, 'Living room');
    // Waits for the lamp to be shown as on and switches it off. That the lamp itself goes dark
    // proves that the phone reaches the network again after the update.
    await lamp(true).click();
    await eventually(async () => !(await isKeptLit(page, 'Ceiling lamp')));
  },
);
