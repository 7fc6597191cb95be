/*
 * Drives the app through adding a timer and then changing its days, and checks what the gateway
 * has stored after each. The journey presses what a user would, while `document` reads the
 * gateway's own record, so a screen that only looks right doesn't pass. The first reading is kept,
 * and the second is compared with it.
 */
import assert from 'node:assert/strict';
import { devicesOf } from '../devices';
import { journey } from '../journey';
import { seededStore } from '../seed';
import { press, show, tick } from '../steps';

journey(
  'the gateway gets a timer for a coloured lamp and a curtain, and another time leaves its actions alone',
  { store: seededStore() },
  async ({ page }) => {
    const document = async () => (await devicesOf(page).device('Platform gateway')).sceneConfig;
    async function repeat(name: string) {
      await press(page, /^Repeat/);
      await page.getByRole('radio', { name }).click();
      await press(page, 'Done');
    }

    await show(page, 'Light');
    await show(page, 'Living room');
    // Goes on only once the strip shows as switched on.
    await page.getByRole('switch', { name: 'Colour strip', checked: true }).waitFor();
    await show(page, 'Mine');
    await press(page, 'Auto scene');
    await page.getByRole('switch', { name: 'Timer: Working day 7:00' }).waitFor();

    await press(page, 'Add auto scene');
    await repeat('Weekend');
    await press(page, 'Next Step');
    await press(page, /^Associated equipment/);
    await tick(page, 'Colour strip');
    await show(page, 'Curtain');
    await tick(page, 'Bay window');
    await press(page, 'Confirm');
    await press(page, 'Done');
    await page.getByText('2 Devices').waitFor();
    await press(page, 'Done');
    await press(page, 'Colour strip, Level 60%, RGB, Bay window, Level 60%');
    const saved = await document();
    assert.equal(saved?.bridgeName, 'Home bridge');
    // The new timer comes last, with one action per ticked device: `hsl` for the strip, then
    // `level` for the curtain.
    assert.deepEqual(
      saved?.advancedScene?.map(({ actions }) => actions.map(({ action }) => action)),
      [['level'], ['onoff'], ['hsl', 'level']],
    );

    await press(page, /^Weekend/);
    await repeat('Customize');
    await tick(page, 'Friday');
    await tick(page, 'Monday');
    await press(page, 'Done');
    await press(page, 'Next Step');
    await press(page, 'Done');
    // The label follows the week, though Friday was ticked first.
    await page.getByRole('switch', { name: /^Timer: Monday · Friday/ }).waitFor();
    assert.deepEqual((await document())?.advancedScene, saved?.advancedScene);
  },
);
