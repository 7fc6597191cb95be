import assert from 'node:assert/strict';
import { mkdirSync } from 'node:fs';
import { setTimeout as pause } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import type { Records } from '../devcloud/records';
import { watchAccessibility } from './accessibility';
import { type App, type AppOptions, openApp } from './app';
import { type OwnCloud, ownCloud } from './ownCloud';

const PATIENCE_MS = 30_000;
const POLL_MS = 50;
const FAILURES = '.expo/failures';

/** Without a store it is the phone's first day. */
type Phone = Omit<AppOptions, 'address' | 'cloud'>;

type Options = Phone & {
  /** The build's `EXPO_PUBLIC_EDITION`; the ordinary app without it. */
  edition?: string;
  /** What the cloud holds at the start. */
  records?: Partial<Records>;
  /** Complaints that the journey provokes, such as those about a server that it stops. */
  expects?: RegExp[];
};

type World = {
  page: Page;
  cloud: OwnCloud;
  /** One more phone, on the same cloud. */
  openPhone: (phone: Phone) => Promise<Page>;
};

export type Journey = { name: string; options: Options; steps: (world: World) => Promise<void> };

/** Those that the files loaded so far have declared. */
export const journeys: Journey[] = [];

/** Declares a way through the app. It fails on any error or warning in the console, and on what axe-core finds. */
export function journey(name: string, options: Options, steps: Journey['steps']) {
  journeys.push({ name, options, steps });
}

/** Waits for what no locator can see, such as a record in the cloud: until the check neither throws nor gives false. */
export async function eventually(check: () => unknown) {
  for (const end = Date.now() + PATIENCE_MS; ; await pause(POLL_MS)) {
    try {
      return assert.notEqual(await check(), false, `Never came true: ${check}`);
    } catch (error) {
      if (Date.now() > end) throw error;
    }
  }
}

/** Goes through a journey in the app at an address. */
export async function travel({ name, options, steps }: Journey, address: string) {
  const cloud = await ownCloud();
  Object.assign(cloud.records, structuredClone(options.records));
  const phones: (App & { look: () => Promise<void> })[] = [];
  const complaints = () =>
    phones.flatMap(phone => phone.complaints).filter(text => !options.expects?.some(form => form.test(text)));

  async function openPhone(phone: Phone) {
    const app = await openApp({ ...phone, address, cloud });
    app.page.setDefaultTimeout(PATIENCE_MS);
    phones.push({ ...app, look: await watchAccessibility(app.page, app.complaints) });
    return app.page;
  }

  try {
    await steps({ page: await openPhone(options), cloud, openPhone });
    for (const phone of phones) await phone.look();
    assert.deepEqual(complaints(), []);
  } catch (error) {
    mkdirSync(FAILURES, { recursive: true });
    const picture = `${FAILURES}/${name.replace(/\W+/g, '-').slice(0, 60)}.png`;
    await phones.at(-1)?.page.screenshot({ path: picture });
    console.log([`The screen at the failure: ${picture}`, ...complaints()].join('\n'));
    throw error;
  } finally {
    for (const phone of phones) await phone.close();
    await cloud.close();
  }
}
