/**
 * What the lights tab costs in homes of different sizes: `npm run build`, then `npm run bench`. The figures are script
 * time in ms, as Chromium counts it, with all that follows from an action: the status of a lamp that was switched too.
 */
import type { Page } from 'playwright-core';
import { openApp } from '../e2e/app';
import { seededStore } from '../e2e/seed';
import { serve } from '../e2e/serve';

const SIZES = [20, 100, 500];
const ROUNDS = 5;

/** Until a home has been joined and all its devices have reported. */
const JOIN_MS = 6000;
/** Until a lamp has answered, and has been asked whether it is as the app shows it. */
const SETTLE_MS = 1300;

const pause = (ms: number) => new Promise(resolve => setTimeout(resolve, ms));

const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)];

/**
 * Reads the browser's clock of the page's scripts, in ms. It begins anew with the page, and stands still while other
 * programs have the processor.
 */
async function scriptClock(page: Page) {
  const chromium = await page.context().newCDPSession(page);
  await chromium.send('Performance.enable', { timeDomain: 'threadTicks' });
  return async () => {
    const { metrics } = await chromium.send('Performance.getMetrics');
    return 1000 * (metrics.find(({ name }) => name === 'ScriptDuration')?.value ?? 0);
  };
}

/** Uses the lights of a home with so many lamps, all in one room. */
async function measure(address: string, lamps: number): Promise<Record<string, number>> {
  const { page, close } = await openApp({ address, store: seededStore({ lamps, rooms: ['Hall'] }) });
  const clock = await scriptClock(page);
  const lamp = page.getByRole('switch', { name: 'Lamp 2', exact: true });

  const cost = async (action: () => Promise<unknown>) => {
    const before = await clock();
    await action();
    await pause(SETTLE_MS);
    return (await clock()) - before;
  };
  /** Looks for the place before the clock is read: that is done by scripts too. */
  const press = async (role: 'tab' | 'switch', name: string) => {
    const place = await page.getByRole(role, { name, exact: true }).boundingBox();
    if (!place) throw new Error(`${name} is not on show`);
    return () => page.mouse.click(place.x + place.width / 2, place.y + place.height / 2);
  };
  /** Does something again and again, each time after its opposite. */
  const repeat = async (prepare: () => Promise<unknown>, action: () => Promise<unknown>) => {
    const costs: number[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      await cost(prepare);
      costs.push(await cost(action));
    }
    return median(costs);
  };

  try {
    await lamp.waitFor();
    await page.reload();
    await lamp.waitFor();
    await pause(JOIN_MS);
    const start = await clock();
    const [home, lights] = [await press('tab', 'Home'), await press('tab', 'Light')];
    const [hall, all] = [await press('tab', 'Hall'), await press('tab', 'All devices')];
    const lampSwitch = await press('switch', 'Lamp 2');
    return {
      'start the app': start,
      'open the tab': await repeat(home, lights),
      'open a room': await repeat(all, hall),
      'switch a lamp': await repeat(lampSwitch, lampSwitch),
    };
  } finally {
    await close();
  }
}

const server = await serve(process.argv[2] ?? 'dist');
const table: Record<string, Record<string, number>> = {};
for (const lamps of SIZES) table[`${lamps} lamps`] = await measure(server.address, lamps);
server.close();

const [small, large] = [table[`${SIZES[0]} lamps`], table[`${SIZES.at(-1)} lamps`]];
table.growth = Object.fromEntries(Object.keys(small).map(action => [action, large[action] / small[action]]));
const rounded = (figures: Record<string, number>) =>
  Object.fromEntries(Object.entries(figures).map(([action, figure]) => [action, Number(figure.toPrecision(3))]));
console.table(Object.fromEntries(Object.entries(table).map(([name, figures]) => [name, rounded(figures)])));
