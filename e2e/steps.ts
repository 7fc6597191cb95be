import type { Page } from 'playwright-core';
import { INDEX_KEY, isNode } from '../app/platform/mesh/simulated/records';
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
