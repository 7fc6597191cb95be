/** What people do most, on the built app: `npm run build`, then `npm run e2e`. */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { type App, type AppOptions, openApp } from './app';
import { seededStore } from './seed';
import { serve } from './serve';

let server: Awaited<ReturnType<typeof serve>>;

before(async () => {
  server = await serve('dist');
});
after(() => server.close());

/** One visit to the app, in which nothing may be complained about. */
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

test('the first start asks for consent, and then opens the app', () =>
  visit({}, async page => {
    await page.getByRole('button', { name: 'Agree and use' }).click();
    await page.getByRole('tablist').waitFor();
  }));

test('who has a home gets to it without a question', () =>
  visit(seededStore(), async page => {
    await page.getByRole('tablist').waitFor();
  }));
