/*
 * Starts the app on a partly broken store, then opens two tabs that share it, each in a different
 * home. The stored homes are read back from localStorage to see what the tabs wrote. Home comes
 * before Cottage in the seeded list, and the checks rely on that order.
 */
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import type { HomeDocument } from '../../app/core/home/homeTypes';
import { eventually, journey } from '../journey';
import { seededStore } from '../seed';

const homesOf = (store: Record<string, string>) => (JSON.parse(store.data) as HomeDocument).data;

const store = seededStore();
const homes = [...homesOf(store), ...homesOf(seededStore({ network: 'cottage' }))];

/**
 * Wraps the page's raw text as a store, so the same parser serves both the seed and what the app
 * has written.
 */
const storedHomes = async (page: Page) => homesOf({ data: (await page.evaluate(() => localStorage.data)) as string });

// The damage is of three kinds: a home that has nothing but a name, a theme whose data is a
// number, and a text that is not JSON. The two sound homes behind the broken one have to survive.
journey(
  'a damaged store is told of, and two tabs each stay in a home of their own',
  {
    store: {
      ...store,
      data: JSON.stringify({ data: [{ name: 'Shed' }, ...homes] }),
      theme: '{"data":7}',
      simulatedMesh: '[',
    },
    expects: [/could not be read/],
  },
  async ({ page }) => {
    await page.getByText('could not be read and were set aside').waitFor();
    await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
    await page.getByRole('tab', { name: 'Bedroom' }).click();

    // A page of the same context shares localStorage with the first, as a second tab does.
    const other = await page.context().newPage();
    await other.goto(page.url());
    await other.getByRole('button', { name: 'Home', exact: true }).click();
    await other.getByRole('radio', { name: 'Cottage' }).click();
    // Index 1 is Cottage because the broken Shed has been set aside. Waiting for its devices makes
    // sure that the second tab has written before the first one reloads.
    await eventually(async () => (await storedHomes(page))[1].netData[0].devices.length > 0);

    // The reloaded tab must come back to Home, although the other tab has chosen Cottage since.
    await page.reload();
    await page.getByRole('tab', { name: 'Bedroom' }).click();
    await page.getByRole('switch', { name: 'Bedroom lamp', checked: false }).click();
    await page.getByRole('switch', { name: 'Bedroom lamp', checked: true }).waitFor();
    const [home, cottage] = (await storedHomes(page)).map(({ netData }) =>
      netData[0].devices.map(({ btAddr }) => btAddr),
    );
    // An address found in both homes would mean that a tab had written its devices into the
    // other's home.
    assert.deepEqual(
      home.filter(btAddr => cottage.includes(btAddr)),
      [],
    );
  },
);
