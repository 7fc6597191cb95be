import { chromium, type Page } from 'playwright-core';
import type { OwnCloud } from './ownCloud';

/** A development server makes the bundle when it is first asked for. */
const BUNDLING_MS = 180_000;

/** How much longer than by itself the app waits for a server: a busy machine must not look like a silent one. */
const GRACE_MS = 10_000;

function lengthenPatience(graceMs: number) {
  const { fetch } = window;
  window.fetch = (url, options) => {
    const later = new AbortController();
    options?.signal?.addEventListener('abort', () => setTimeout(() => later.abort(), graceMs));
    return fetch(url, { ...options, signal: later.signal });
  };
  // A reload cuts the requests that are on their way, which is nothing to complain of.
  window.addEventListener('beforeunload', () => {
    console.warn = () => {};
  });
}

export type AppOptions = {
  address: string;
  /** What the store holds at the start; without it the app starts as on its first day. */
  store?: Record<string, string>;
  width?: number;
  height?: number;
  /** Language of the phone. */
  locale?: string;
  /** Gets all that the app sends to any server, in place of the one that its build names. */
  cloud?: OwnCloud;
};

export type App = {
  page: Page;
  /** Errors and warnings that the page has written so far. */
  complaints: string[];
  close: () => Promise<void>;
};

/** Opens the app in Chromium, in a window of a phone's size. */
export async function openApp(options: AppOptions): Promise<App> {
  const { address, store = {}, width = 390, height = 844, locale = 'en-US', cloud } = options;
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
    // Chromium's own sandbox can't be set up by root, which CI runs as.
    args: ['--no-sandbox'],
  });
  const context = await browser.newContext({
    viewport: { width, height },
    deviceScaleFactor: 2,
    hasTouch: true,
    permissions: ['geolocation'],
    geolocation: { longitude: 0.1, latitude: 48 },
    locale,
    // Of two rules that apply the later one holds: loopback goes to the cloud too, but for the app itself.
    proxy: cloud && { server: cloud.proxy, bypass: `<-loopback>,${new URL(address).host}` },
  });
  await context.addInitScript(lengthenPatience, GRACE_MS);
  const page = await context.newPage();
  const complaints: string[] = [];
  page.on('pageerror', error => complaints.push(error.stack ?? error.message));
  page.on('console', message => {
    if (['error', 'warning'].includes(message.type())) complaints.push(message.text());
  });
  // By the page itself: a context's `storageState` is written by another one, which may close before all has arrived.
  const seeding = await page.addInitScript(records => void Object.assign(localStorage, records), store);
  await page.goto(address, { timeout: BUNDLING_MS });
  await seeding.dispose();
  return { page, complaints, close: () => browser.close() };
}
