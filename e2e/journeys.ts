/** What people do most, on the built app: `npm run build`, then `npm run e2e`. */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { type App, type AppOptions, openApp } from './app';
import { seededStore } from './seed';
import { serve } from './serve';

/**
 * Set by `before`, so it may be read inside a test but not while the tests are being declared.
 */
let server: Awaited<ReturnType<typeof serve>>;

before(async () => {
  server = await serve('dist');
});
after(() => server.close());

/** A visit to the app, which must not complain about anything; without a store it is the first one. */
async function visit(store: AppOptions['store'], journey: (page: App['page']) => Promise<void>) {
  const { page, complaints, close } = await openApp({ address: server.address, store });
  // Holds for whatever the journey waits for on this page; `openApp` has its own, longer limit for
  // the first load.
  page.setDefaultTimeout(15_000);
  try {
    await journey(page);
    // Reached only when the journey has gone through, so a step that fails is reported itself and
    // not hidden behind the complaints it caused. The browser is closed either way.
    assert.deepEqual(complaints, []);
  } finally {
    await close();
  }
}

test('a newcomer joins the home around, switches a lamp on, and finds it on the next time', () =>
  visit({}, async page => {
    await page.getByRole('button', { name: 'Agree and use' }).click();
    await page.getByRole('button', { name: 'Workshop' }).click();
    // The first home is left again at its password, so the join that follows also shows that a
    // cancelled one does no harm.
    await page.getByLabel('Password', { exact: true }).press('Escape');
    await page.getByRole('button', { name: 'Home', exact: true }).click();
    await page.getByLabel('Password', { exact: true }).fill('1234');
    await page.getByRole('button', { name: 'Confirm' }).click();
    await page.getByRole('tab', { name: 'Bedroom' }).click();
    // The wanted state is part of the locator: the click waits until the lamp is shown as off, and
    // can't switch off one that is already on.
    await page.getByRole('switch', { name: 'Bedroom lamp', checked: false }).click();
    await page.getByRole('switch', { name: 'Bedroom lamp', checked: true }).waitFor();
    // The lamp has its command as soon as it answers.
    await page.waitForTimeout(500);

    await page.reload();
    await page.getByRole('switch', { name: 'Bedroom lamp', checked: true }).waitFor();
  }));

test('a finger that rests on a lamp opens its menu, by which the lamp is deleted', () =>
  visit(seededStore(), async page => {
    await page.getByRole('tab', { name: 'Kitchen' }).click();
    const lamp = page.getByRole('switch', { name: 'Pantry lamp' });
    const remove = page.getByRole('menuitem', { name: 'Delete', exact: true });
    // Raw touch events are sent through Chromium's debugging protocol, because the finger has to
    // stay down for a time between start and end.
    const chromium = await page.context().newCDPSession(page);
    // The menu stays closed until all devices have reported.
    for (let attempt = 0; attempt < 15 && !(await remove.isVisible()); attempt++) {
      // Measured anew for each try, since the lamp may have moved meanwhile. A lamp at (20, 200)
      // is touched at (100, 230), inside it and not on its corner.
      const { x, y } = (await lamp.boundingBox()) ?? assert.fail('The lamp is not on show');
      await chromium.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 80, y: y + 30 }] });
      await page.waitForTimeout(800);
      // The list names the fingers that are still down, so it is empty when the only one lifts.
      await chromium.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
      await page.waitForTimeout(200);
    }
    await remove.click();
    await page.getByRole('button', { name: 'Confirm' }).click();
    await lamp.waitFor({ state: 'detached' });
  }));
