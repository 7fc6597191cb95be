/*
 * Sets one of a lamp's two lights and then its sensing, comparing the screen with the state of the
 * simulated device. The sensing values are saved and reopened twice, once for each period. Row
 * labels contain the current value, so pressing or awaiting a row by its full label also checks
 * that value.
 */
import assert from 'node:assert/strict';
import { devicesOf } from '../devices';
import { eventually, journey } from '../journey';
import { seededStore } from '../seed';
import { button, fill, press, show, tick } from '../steps';

journey(
  'one light of a desk lamp is dimmed by itself, and its sensing is there again at the next visit',
  { store: seededStore() },
  async ({ page }) => {
    // Names match by substring unless exact is set, so 5% would also match a choice such as 15%.
    const choose = (name: string) => page.getByRole('radio', { name, exact: true }).click();
    const lights = async () => (await devicesOf(page).device('Reading lamp')).units.map(({ light }) => light);
    const upLight = 'Reading lamp(Up light)';

    await show(page, 'Light');
    await show(page, 'Office');
    await press(page, 'Reading lamp, Colors');
    await choose('Down light');
    await fill(page, 'Please enter level:', '30');
    await page.keyboard.press('Enter');
    // A level of 30 % is 30 * 655 = 19650 on the device. The command takes time to arrive, hence
    // the polling; the other light is then read once, and must have stayed off.
    await eventually(async () => (await lights())[1].level === 30 * 655);
    assert.equal((await lights())[0].on, false);
    await choose('Full control');
    await page.getByRole('switch', { name: /Level 30%/ }).waitFor();

    await press(page, 'Sensing');
    await tick(page, upLight);
    await press(page, `${upLight}, Time 0s`);
    await choose('20s');
    await press(page, 'Done');
    await press(page, `${upLight}, Level 0%`);
    await choose('5%');
    await press(page, 'Done');
    // The second round changes the period alone, which shows that saving it keeps the 20s and the
    // 5% set before.
    for (const period of ['Night', 'Day']) {
      await press(page, /^Effective period/);
      await page.getByRole('menuitem', { name: period, exact: true }).click();
      await press(page, 'Save');
      await press(page, 'Sensing');
      for (const row of [`${upLight}, Time 20s`, `${upLight}, Level 5%`, `Effective period, ${period}`]) {
        await button(page, row).waitFor();
      }
    }
  },
);
