import type { Result, RunOptions } from 'axe-core';
import type { Page } from 'playwright-core';

/** What fades or slides in has settled by then. */
const SETTLE_MS = 600;

/** Bars, toasts and the backdrops of dialogs lie outside a page's landmarks, as they do in any phone app. */
const OPTIONS: RunOptions = { resultTypes: ['violations'], iframes: false, rules: { region: { enabled: false } } };

/** Tells one screen from another: the headings, dialogs and chosen tabs on show. */
const signature = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll('h1, h2, [role=heading], [aria-modal], [role=tab][aria-selected=true]')]
      .filter(element => element.checkVisibility() && !element.closest('[aria-hidden=true]'))
      .map(element => element.ariaLabel ?? element.textContent?.slice(0, 30))
      .join(' / '),
  );

async function violations(page: Page): Promise<string[]> {
  if (!(await page.evaluate('"axe" in window')))
    await page.addScriptTag({ path: require.resolve('axe-core/axe.min.js') });
  const found: Result[] = await page.evaluate(`axe.run(${JSON.stringify(OPTIONS)}).then(result => result.violations)`);
  return found.map(({ id, nodes }) => `axe-core ${id}: ${nodes[0].html.replace(/ (class|style)="[^"]*"/g, '')}`);
}

/**
 * Has axe-core look at each screen and dialog that a page shows, before the first thing is done there, and adds what it
 * finds to the complaints. Gives what looks at the screen that is on show now.
 */
export async function watchAccessibility(page: Page, complaints: string[]) {
  const seen = new Set<string>();

  async function look() {
    const screen = await signature(page);
    if (!screen || seen.has(screen)) return;
    seen.add(screen);
    const first = await violations(page);
    if (first.length === 0) return;
    await page.waitForTimeout(SETTLE_MS);
    const lasting = (await violations(page)).filter(violation => first.includes(violation));
    complaints.push(...lasting.map(violation => `${violation} (on ${screen})`));
  }

  await page.addLocatorHandler(page.locator('body'), look, { noWaitAfter: true });
  return look;
}
