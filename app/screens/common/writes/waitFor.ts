import { appEvents } from '../../../core/events';
import { Life } from '../../../core/Life';
import { Loading } from '../../../core/screen/Loading';
import { LONGEST_WRITE_MS } from '../../../devices/confirmed';
import type { TextKey } from '../../../i18n/en';

/** To be given to the writes: they end with the screen, and the overlay counts them. */
export type Watched = { life: Life; onProgress(done: number, count?: number): void };

/** For work that goes on when its screen is closed, though not in another home. Whoever begins it also ends it. */
export function lifeInHome() {
  const life = new Life();
  life.listen(appEvents, 'join_mesh', () => life.end());
  return life;
}

/**
 * Shows the loading overlay for as long as the work lasts. When the screen is left before, the result never comes:
 * there is nothing left to show it on.
 */
export async function waitFor<Result>(
  screen: Life,
  work: (watched: Watched) => Promise<Result>,
  { tip, count = 0 }: { tip?: TextKey; count?: number } = {},
): Promise<Result> {
  let isShown = true;
  Loading.show(tip);
  const hide = screen.untilEnd(() => {
    isShown = false;
    Loading.hidden();
  });
  const onProgress = (done: number, of = count) => {
    if (!isShown) return;
    if (of > 1) Loading.progress.set({ done, count: of });
    // One write has nothing to count but its time.
    else if (of === 1 && done === 0) Loading.endsWithin(LONGEST_WRITE_MS);
  };
  onProgress(0);
  try {
    const result = await work({ life: screen, onProgress });
    return isShown ? result : new Promise(() => {});
  } finally {
    hide();
  }
}
