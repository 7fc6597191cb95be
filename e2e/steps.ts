import type { Page } from 'playwright-core';
import encodeQR from 'qr';
import { INDEX_KEY, isNode } from '../app/platform/mesh/simulated/records';
import { themeCode } from '../devcloud/servers/pages';
import { eventually } from './journey';

// What every journey does, by the names that a screen reader would say.

export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
export const press = (page: Page, name: string | RegExp) => button(page, name).click();
export const tick = (page: Page, name: string) => page.getByRole('checkbox', { name, exact: true }).click();
export const fill = (page: Page, name: string, text: string) => page.getByLabel(name, { exact: true }).fill(text);

/** Of two tabs with one name, that of the lower bar. */
export const show = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).last().click();

/** Opens the menu of a lamp in its room. */
export async function openMenu(page: Page, room: string, lamp: string) {
  await page.getByRole('tab', { name: room }).click();
  // It stays closed until all devices have reported.
  await eventually(async () => {
    if (await page.getByRole('menu').isVisible()) return true;
    await page.getByRole('switch', { name: lamp }).dispatchEvent('contextmenu');
    return false;
  });
}

export const item = (page: Page, name: string) => page.getByRole('menuitem', { name, exact: true });

/** Of an open dialog, which lies over a page with a button of that name. */
export const confirm = (page: Page) => page.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click();

/** Starts the app anew. A browser that still steps back over a closed dialog would give the reload up. */
export async function restart(page: Page) {
  await page.waitForFunction('!history.state?.entries');
  await page.reload();
}

/** Adds the first new device of a kind to the first room of a tab. */
export async function addDevice(page: Page, tab: string, kind: RegExp, name: string) {
  await show(page, tab);
  await button(page, 'Add new device').first().click();
  await item(page, 'Add new device').click();
  await page.getByRole('radio', { name: kind }).click();
  await confirm(page);
  await fill(page, 'Name', name);
  await confirm(page);
  await page.getByRole('dialog').waitFor({ state: 'detached' });
}

/** Reads a code from a picture in the album. */
export async function readPicture(page: Page, buffer: Buffer) {
  const [album] = await Promise.all([page.waitForEvent('filechooser'), press(page, 'Album')]);
  await album.setFiles({ name: 'code', mimeType: 'image/png', buffer });
}

/** The code of a theme, as a shop would print it. */
export const themePicture = (origin: string, uid: string) =>
  Buffer.from(encodeQR(themeCode(origin, uid), 'gif', { scale: 6 }));

/** Opens the settings of a lamp from its room. */
export async function edit(page: Page, room: string, lamp: string) {
  await openMenu(page, room, lamp);
  await page.getByRole('menuitem', { name: 'Edit', exact: true }).click();
}

/** Opens a sensor by its row, which stays closed until all devices have reported. */
export const openSensor = (page: Page, name: RegExp) =>
  eventually(async () => {
    if (await button(page, 'Save').isVisible()) return true;
    await button(page, name).click({ timeout: 1000 });
    return false;
  });

/** Whether a simulated lamp really shines, by its record in the browser's store. */
export async function isKeptLit(page: Page, name: string) {
  const records = await page.evaluate(
    prefix => Object.keys(localStorage).flatMap(key => (key.startsWith(prefix) ? JSON.parse(localStorage[key]) : [])),
    `${INDEX_KEY}/`,
  );
  return records.some(record => isNode(record) && record.stored.name === name && record.units[0].light.on);
}
