/*
 * Starts from an empty store, as after an installation, and goes through consent, networks and the
 * cloud. One journey makes a home with an account and then moves out of the mesh's reach. The
 * other joins two networks in turn and gives a second phone the same simulated mesh. In both,
 * agreeing comes first, since the app sends no request before it.
 */
import type { Page } from 'playwright-core';
import { ACCOUNT } from '../../devcloud/accounts';
import { eventually, journey } from '../journey';
import { addDevice, fill, isKeptLit, press, readPicture, restart, show, themePicture } from '../steps';

// Who has just installed the app, as every user once has.

const LAMP = /^Light, .*:65$/;

async function join(page: Page, network: string) {
  await press(page, network);
  await fill(page, 'Password', '1234');
  await press(page, 'Confirm');
}

/** Before the consent the app asks nobody; the first request tells where its cloud is. */
async function agree(page: Page) {
  // Listening starts before the press, so the first request cannot be missed.
  const [asked] = await Promise.all([page.waitForRequest(/v3\/productInfos/), press(page, 'Agree and use')]);
  return new URL(asked.url()).origin;
}

journey(
  'a home is made in the cloud, and the next time its lamp is switched from afar',
  { expects: [/WebSocket connection/] },
  async ({ page }) => {
    const origin = await agree(page);
    await press(page, 'Create network');
    await press(page, 'Get theme');
    await readPicture(page, themePicture(origin, '13'));
    await fill(page, 'Account', ACCOUNT.name);
    await fill(page, 'Password', ACCOUNT.pwd);
    await press(page, 'Log in');
    await press(page, 'Create network');
    await fill(page, 'Name', 'Flat');
    await press(page, 'Done');
    await addDevice(page, 'Light', LAMP, 'Hall lamp');

    await restart(page);
    // The checked state is part of the locator, so waiting for it or clicking it also asserts that
    // state.
    const lamp = (checked: boolean) => page.getByRole('switch', { name: 'Hall lamp', exact: true, checked });
    await lamp(false).waitFor();
    // Passed as a string because meshSimulation is a global of the page, unknown to the types
    // here.
    await page.evaluate('meshSimulation.walkAway()');
    // The switch must vanish before the click. Otherwise the click could still hit the one that
    // works nearby, and nothing would be shown about switching from afar.
    await lamp(false).waitFor({ state: 'detached' });
    await lamp(false).click();
    await eventually(() => isKeptLit(page, 'Hall lamp'));
  },
);

journey(
  'an ordinary home that is joined after an edition stays ordinary, on every phone',
  {},
  async ({ page, openPhone }) => {
    await agree(page);
    await join(page, 'Warehouse');
    await page.getByRole('tab', { name: 'Aisles' }).waitFor();
    await press(page, 'Warehouse');
    await press(page, 'Network management');
    await join(page, 'Home');
    await page.getByRole('tab', { name: 'Bedroom' }).waitFor();
    await addDevice(page, 'Light', LAMP, 'New lamp');
    await restart(page);
    await show(page, 'Curtain');

    const store = await page.evaluate(() => ({ ...localStorage }));
    // Keeps the simulated mesh and drops what the app itself stored, so the second phone meets the
    // same devices but still has to agree and join.
    const world = Object.fromEntries(Object.entries(store).filter(([key]) => key.startsWith('simulatedMesh')));
    const other = await openPhone({ store: world });
    await press(other, 'Agree and use');
    await join(other, 'Home');
    // The Curtain tab serves as the sign of an ordinary home, here on a phone that was never in
    // the Warehouse.
    await show(other, 'Curtain');
  },
);
