/*
 * Covers a lamp's life from the first start to its deletion. One journey begins with an empty
 * store, passes the consent and the password, and checks that a lit lamp outlasts a reload. The
 * other works on a seeded store and holds a touch on a lamp until its menu appears.
 */
import assert from 'node:assert/strict';
import { eventually, journey } from '../journey';
import { seededStore } from '../seed';
import { isKeptLit } from '../steps';

/**
 * How long one touch waits for the menu before the finger is lifted and the press tried again.
 */
const LONGEST_PRESS_MS = 3000;

journey('a newcomer joins the home around, switches a lamp on, and finds it on the next time', {}, async ({ page }) => {
  await page.getByRole('button', { name: 'Agree and use' }).click();
  await page.getByRole('button', { name: 'Workshop' }).click();
  await page.getByLabel('Password', { exact: true }).press('Escape');
  await page.getByRole('button', { name: 'Home', exact: true }).click();
  await page.getByLabel('Password', { exact: true }).fill('1234');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await page.getByRole('tab', { name: 'Bedroom' }).click();
  await page.getByRole('switch', { name: 'Bedroom lamp', checked: false }).click();
  await page.getByRole('switch', { name: 'Bedroom lamp', checked: true }).waitFor();
  // The switch moves before the lamp has its command.
  await eventually(() => isKeptLit(page, 'Bedroom lamp'));

  // Reloading before the lamp is kept lit could cut off its command, and the switch would then
  // come back unchecked.
  await page.reload();
  await page.getByRole('switch', { name: 'Bedroom lamp', checked: true }).waitFor();
});

journey(
  'a finger that rests on a lamp opens its menu, by which the lamp is deleted',
  { store: seededStore() },
  async ({ page }) => {
    await page.getByRole('tab', { name: 'Kitchen' }).click();
    const lamp = page.getByRole('switch', { name: 'Pantry lamp' });
    // Without exact this would match Batch delete as well, which the same menu can hold.
    const remove = page.getByRole('menuitem', { name: 'Delete', exact: true });
    // Playwright's own touchscreen can tap but not hold, so the touch goes through the DevTools
    // protocol, which ties this journey to Chromium.
    const chromium = await page.context().newCDPSession(page);
    // The menu stays closed until all devices have reported.
    await eventually(async () => {
      // Measured anew at each attempt, since the row may have moved in the meantime. The offsets
      // put the finger inside the row, away from its top left corner.
      const { x, y } = (await lamp.boundingBox()) ?? assert.fail('The lamp is not on show');
      await chromium.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 80, y: y + 30 }] });
      // The finger is lifted whether the menu came or not; otherwise the next attempt would start
      // a touch while the last one still rests there.
      await remove
        .waitFor({ timeout: LONGEST_PRESS_MS })
        .finally(() => chromium.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] }));
    });
    await remove.click();
    await page.getByRole('button', { name: 'Confirm' }).click();
    await lamp.waitFor({ state: 'detached' });
  },
);
