/*
 * Follows a theme through two phones. The first reads it from a made picture and then shows a code
 * of its own; a screenshot of that code is what the second phone reads. The second has to be
 * served before the first clears its theme, because clearing takes the code off the screen.
 */
import type { Page } from 'playwright-core';
import { journey } from '../journey';
import { seededStore } from '../seed';
import { press, readPicture, themePicture } from '../steps';

/** Opens the theme screen, and tells where the app's themes come from. */
async function openThemes(page: Page) {
  await page.getByRole('tab', { name: 'Mine' }).click();
  await press(page, 'Setting');
  // The wait for the request is set up before the press that causes it, or a quick request could
  // slip by unseen.
  const [asked] = await Promise.all([page.waitForRequest(/themeLanguages/), press(page, 'Theme')]);
  return new URL(asked.url()).origin;
}

/**
 * The image is there while a theme is installed, so its coming and going tells whether installing
 * and clearing worked.
 */
const codeOn = (page: Page) => page.getByRole('img', { name: 'Theme' });

async function install(page: Page, code: Buffer) {
  await press(page, 'Get theme');
  await readPicture(page, code);
  await codeOn(page).waitFor();
}

journey(
  'a theme is read from a picture, handed on to a second phone by its code, and cleared',
  { store: seededStore() },
  async ({ page, openPhone }) => {
    const origin = await openThemes(page);
    await install(page, themePicture(origin, '3'));
    const code = codeOn(page);

    const second = await openPhone({ store: seededStore() });
    await openThemes(second);
    await install(second, await code.screenshot());
    await press(second, 'Back');
    await press(second, 'Back');
    await second.getByRole('tab', { name: 'Sensor' }).waitFor();
    // Waiting for Sensor first proves that the tabs are drawn; on a screen without tabs, the
    // absence of Curtain would mean nothing.
    await second.getByRole('tab', { name: 'Curtain' }).waitFor({ state: 'detached' });

    await press(page, 'Clear theme');
    await code.waitFor({ state: 'detached' });
    await press(page, 'Back');
    await press(page, 'Back');
    await page.getByRole('tab', { name: 'Curtain' }).waitFor();
  },
);
