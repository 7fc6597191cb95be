import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { eventually, journey } from '../journey';
import { seededStore } from '../seed';

async function openRhythm(page: Page, lamp: string) {
  const edit = page.getByRole('menuitem', { name: 'Edit' });
  // The menu stays closed until all devices have reported.
  await eventually(async () => {
    if (!(await edit.isVisible())) await page.getByRole('switch', { name: lamp }).click({ button: 'right' });
    return edit.isVisible();
  });
  await edit.click();
  await page.getByRole('button', { name: 'Rhythm', exact: true }).click();
}

journey(
  'a lamp gets a rhythm with bedtime at midnight, and the kitchen a copy of it',
  { store: seededStore() },
  async ({ page }) => {
    const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
    await page.getByRole('tab', { name: 'Bedroom' }).click();
    await openRhythm(page, 'Bedroom lamp');
    await page.getByRole('switch', { name: 'Rhythm switch', checked: false }).click();

    // Midnight lies straight below noon.
    const noon = (await page.getByRole('slider', { name: 'Noon' }).boundingBox()) ?? assert.fail('There is no dial');
    await page.getByRole('slider', { name: 'Fall asleep' }).hover();
    await page.mouse.down();
    await page.mouse.move(noon.x + noon.width / 2, noon.y + 310, { steps: 8 });
    await page.mouse.up();

    await button(/^Noon/).click();
    await page.getByRole('slider', { name: 'Level' }).press('PageDown');
    await page.keyboard.press('PageDown');
    await page.keyboard.press('Escape');
    await button('Done').click();
    await button('Next Step').click();
    await page.getByRole('checkbox', { name: 'Kitchen', exact: true }).click();
    await button('Confirm').click();
    await button('Rhythm').waitFor();

    await page.keyboard.press('Escape');
    await page.getByRole('tab', { name: 'Kitchen' }).click();
    await openRhythm(page, 'Dining lamp');
    await page.getByRole('switch', { name: 'Rhythm switch', checked: true }).waitFor();
    await button(/^Noon, 12:00, Level 80%/).waitFor();
    await button(/^Fall asleep, 24:00/).waitFor();
  },
);
