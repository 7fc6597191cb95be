import { chromium, type Page } from 'playwright-core';

export type AppOptions = {
  address: string;
  /** What the store holds at the start; without it the app starts as on its first day. */
  store?: Record<string, string>;
  width?: number;
  height?: number;
  /** Language of the phone. */
  locale?: string;
};

export type App = {
  page: Page;
  /** Errors and warnings that the page has written so far. */
  complaints: string[];
  close: () => Promise<void>;
};

/** Opens the app in Chromium, in a window of a phone's size. */
export async function openApp(options: AppOptions): Promise<App> {
  const { address, store = {}, width = 390, height = 844, locale = 'en-US' } = options;
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
    // Chromium's own sandbox can't be set up by root, which CI runs as.
    args: ['--no-sandbox'],
  });
  const localStorage = Object.entries(store).map(([name, value]) => ({ name, value }));
  const context = await browser.newContext({
    viewport: { width, height },
    deviceScaleFactor: 2,
    hasTouch: true,
    locale,
    storageState: { cookies: [], origins: [{ origin: new URL(address).origin, localStorage }] },
  });
  const page = await context.newPage();
  const complaints: string[] = [];
  page.on('pageerror', error => complaints.push(error.stack ?? error.message));
  page.on('console', message => {
    if (['error', 'warning'].includes(message.type())) complaints.push(message.text());
  });
  await page.goto(address);
  return { page, complaints, close: () => browser.close() };
}
