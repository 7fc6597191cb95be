/*
 * Changes a rhythm on one lamp by mouse and keyboard, hands it to a room, and reads it back from a
 * lamp there. The dial is dragged by screen position, the level is lowered by keys. The Dining
 * lamp is not touched before the end, so what it shows came with the copy.
 */
import assert from 'node:assert/strict';
import { journey } from '../journey';
import { seededStore } from '../seed';
import { button, edit, press, tick } from '../steps';

journey(
  'a lamp gets a rhythm with bedtime at midnight, and the kitchen a copy of it',
  { store: seededStore() },
  async ({ page }) => {
    await edit(page, 'Bedroom', 'Bedroom lamp');
    await press(page, 'Rhythm');
    await page.getByRole('switch', { name: 'Rhythm switch', checked: false }).click();

    // Midnight lies straight below noon.
    const noon = (await page.getByRole('slider', { name: 'Noon' }).boundingBox()) ?? assert.fail('There is no dial');
    // Hovering puts the pointer on the middle of the handle, so the button goes down on it and the
    // drag takes hold.
    await page.getByRole('slider', { name: 'Fall asleep' }).hover();
    await page.mouse.down();
    // Half the width leads to the middle of the noon handle: a box at x 180 that is 40 wide gives
    // 200. The eight steps send moves in between, as a hand would, rather than one jump.
    await page.mouse.move(noon.x + noon.width / 2, noon.y + 310, { steps: 8 });
    await page.mouse.up();

    await press(page, /^Noon/);
    await page.getByRole('slider', { name: 'Level' }).press('PageDown');
    await page.keyboard.press('PageDown');
    await page.keyboard.press('Escape');
    await press(page, 'Done');
    await press(page, 'Next Step');
    await tick(page, 'Kitchen');
    await press(page, 'Confirm');
    await button(page, 'Rhythm').waitFor();

    await page.keyboard.press('Escape');
    await edit(page, 'Kitchen', 'Dining lamp');
    await press(page, 'Rhythm');
    await page.getByRole('switch', { name: 'Rhythm switch', checked: true }).waitFor();
    await button(page, /^Noon, 12:00, Level 80%/).waitFor();
    // Bedtime at midnight reads 24:00, the end of the day, and not 0:00.
    await button(page, /^Fall asleep, 24:00/).waitFor();
  },
);
