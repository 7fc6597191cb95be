/** What people do most, on the built app: `npm run build`, then `npm run e2e`. */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { type App, type AppOptions, openApp } from './app';
import { serve } from './serve';

let server: Awaited<ReturnType<typeof serve>>;

before(async () => {
  server = await serve('dist');
});
after(() => server.close());

/** A visit to the app, which must not complain about anything; without a store it is the first one. */
async function visit(store: AppOptions['store'], journey: (page: App['page']) => Promise<void>) {
  const { page, complaints, close } = await openApp({ address: server.address, store });
  page.setDefaultTimeout(15_000);
  try {
    await journey(page);
    assert.deepEqual(complaints, []);
  } finally {
    await close();
  }
}

test('a newcomer joins the home around, switches a lamp on, and finds it on the next time', () =>
  visit({}, async page => {
    await page.getByRole('button', { name: 'Agree and use' }).click();
    await page.getByRole('button', { name: 'Workshop' }).click();
    await page.getByLabel('Password', { exact: true }).press('Escape');
    await page.getByRole('button', { name: 'Home', exact: true }).click();
    await page.getByLabel('Password', { exact: true }).fill('1234');
    await page.getByRole('button', { name: 'Confirm' }).click();
    await page.getByRole('tab', { name: 'Bedroom' }).click();
    await page.getByRole('switch', { name: 'Bedroom lamp', checked: false }).click();
    await page.getByRole('switch', { name: 'Bedroom lamp', checked: true }).waitFor();
    // The lamp has its command as soon as it answers.
    await page.waitForTimeout(500);

    await page.reload();
    await page.getByRole('switch', { name: 'Bedroom lamp', checked: true }).waitFor();
  }));
