import type { Page } from 'playwright-core';
import { journey } from '../journey';
import { seededStore } from '../seed';

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click();

journey(
  'a home is shared: a second phone reads the code from a picture and switches a lamp',
  { store: seededStore() },
  async ({ page, openPhone }) => {
    await page.getByRole('tab', { name: 'Mine' }).click();
    await press(page, 'Network management');
    await press(page, /^Home, Connected/);
    await press(page, 'Share the net');
    const picture = await page.getByRole('img', { name: 'Share the net' }).screenshot();

    const other = await openPhone({ store: seededStore({ network: 'workshop' }) });
    await other.getByRole('tab', { name: 'Mine' }).click();
    await press(other, /^Scan/);
    const [album] = await Promise.all([other.waitForEvent('filechooser'), press(other, 'Album')]);
    await album.setFiles({ name: 'code.png', mimeType: 'image/png', buffer: picture });
    await other.getByRole('tab', { name: 'Bedroom' }).click();
    await other.getByRole('switch', { name: 'Bedroom lamp', checked: false }).click();
    await other.getByRole('switch', { name: 'Bedroom lamp', checked: true }).waitFor();
  },
);
