import { setTimeout as pause } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { openApp } from '../e2e/app';
import { seededStore } from '../e2e/seed';
import { show } from '../e2e/steps';

const ROUNDS = 5;

/** Until a home has been joined and all its devices have reported. */
const JOIN_MS = 6000;
/** Until a lamp has answered, and has been asked whether it is as the app shows it. */
const SETTLE_MS = 1300;

type Action = () => Promise<unknown>;
type Role = Parameters<Page['getByRole']>[0];

/** The app, in a home whose lamps have all reported. */
type Home = {
  /** What the start has cost. */
  start: number;
  /** Finds a control and hands back its press: finding is done by scripts too, and must not be counted. */
  press(role: Role, name: string): Promise<Action>;
  /** What an action costs, each time after its opposite. */
  repeat(prepare: Action, action: Action): Promise<number>;
};

/** What a part of the app costs, by action, in homes of so many lamps. */
export type Bench = { sizes: number[]; measure(home: Home): Promise<Record<string, number>> };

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

/** Takes a bench's figures in a home with so many lamps, all in one room. */
export async function measure(address: string, bench: Bench, lamps: number) {
  const { page, close } = await openApp({ address, store: seededStore({ lamps, rooms: ['Hall'] }) });
  const clock = await scriptClock(page);

  async function cost(action: Action) {
    const before = await clock();
    await action();
    await pause(SETTLE_MS);
    return (await clock()) - before;
  }

  async function press(role: Role, name: string) {
    await pause(SETTLE_MS);
    const place = await page.getByRole(role, { name, exact: true }).boundingBox();
    if (!place) throw new Error(`${name} is not on show`);
    return () => page.mouse.click(place.x + place.width / 2, place.y + place.height / 2);
  }

  async function repeat(prepare: Action, action: Action) {
    const costs: number[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      await cost(prepare);
      costs.push(await cost(action));
    }
    return median(costs);
  }

  try {
    const lamp = page.getByRole('switch', { name: 'Lamp 2', exact: true });
    await show(page, 'Hall');
    await lamp.waitFor();
    await page.reload();
    await lamp.waitFor();
    await pause(JOIN_MS);
    return await bench.measure({ start: await clock(), press, repeat });
  } finally {
    await close();
  }
}
