/*
 * Sets up energy recording on one lamp, copies it to a room, and exports from a lamp of that room.
 * The second lamp is never set up by hand, so its recording proves the copy. The exported file is
 * checked by its name and its content.
 */
import assert from 'node:assert/strict';
import { readFile } from 'node:fs/promises';
import { journey } from '../journey';
import { seededStore } from '../seed';
import { edit, fill, press, tick } from '../steps';

journey(
  'a lamp records its energy, passes that on to a room, and a lamp there exports a file',
  { store: seededStore({ network: 'warehouse' }) },
  async ({ page }) => {
    await edit(page, 'Aisles', 'Aisle 1');
    await press(page, 'Energy consumption statistics');
    await page.getByRole('switch', { name: 'On/Off', exact: true }).click();
    await fill(page, 'Power(w)', '18');
    await press(page, 'Save');
    await press(page, /configuration synchronization/);
    await tick(page, 'Loading bay');
    await press(page, 'Confirm');
    await press(page, 'Back');

    await edit(page, 'Loading bay', 'Dock 2');
    await press(page, 'Energy consumption statistics');
    await page.getByRole('button', { name: 'Intervals, 10min' }).waitFor();
    // The download is awaited from before the press, as the event could otherwise pass unnoticed.
    const [file] = await Promise.all([page.waitForEvent('download'), press(page, 'Export data')]);
    // The name is built from the lamp, twelve capital hex digits and a further part, as in "Dock
    // 2_C21000000065_x.data".
    assert.match(file.suggestedFilename(), /^Dock 2_[\dA-F]{12}_.+\.data$/);
    // Asking for the path waits until the download has ended. The pattern spans the whole text, so
    // even a trailing line break would fail it.
    assert.match(await readFile(await file.path(), 'utf8'), /^011200[\da-f]+$/);
  },
);
