import type { Page } from 'playwright-core';
import type { simulation } from '../app/platform/mesh/simulated/simulation';

type Simulation = Omit<typeof simulation, 'otherPhone'>;

type Remote = {
  [Name in keyof Simulation]: (...args: Parameters<Simulation[Name]>) => Promise<ReturnType<Simulation[Name]>>;
};

/** The simulated devices around a page, by their names: `await devicesOf(page).press('Living room panel', 2)`. */
export const devicesOf = (page: Page) =>
  new Proxy({} as Remote, {
    get:
      (_, name: string) =>
      (...args: unknown[]) =>
        page.evaluate(`meshSimulation.${name}(...${JSON.stringify(args)})`),
  });
