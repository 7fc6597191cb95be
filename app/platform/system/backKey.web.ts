import type { Subscription } from '../Emitter';

type Handler = () => boolean;

const handlers = new Set<Handler>();
let screens = 1;
let dialogs = 0;
let closeTop = () => {};

/**
 * The browser's history has an entry for each screen above the first, or one for the dialogs of the first, so that its
 * Back button closes one by one.
 */
let entries: number = history.state?.entries ?? 0;
/** The history is on its way back, and takes no new entry before it is there. */
let isStepping = false;

function matchHistory() {
  if (isStepping) return;
  const wanted = Math.max(screens - 1, Math.min(dialogs, 1));
  while (entries < wanted) history.pushState({ entries: ++entries }, '');
  if (entries === wanted) return;
  isStepping = true;
  history.go(wanted - entries);
  entries = wanted;
}

/** A dialog that closes is often followed by the next one, or by a screen. */
const matchSoon = () => void setTimeout(matchHistory);

function press() {
  if ([...handlers].reverse().some(handler => handler())) matchSoon();
  else if (screens > 1) closeTop();
}

window.addEventListener('popstate', ({ state }) => {
  if (isStepping) {
    isStepping = false;
    return matchHistory();
  }
  const isBack = (state?.entries ?? 0) < entries;
  entries = state?.entries ?? 0;
  if (isBack) press();
  // What was closed can't be opened again by the Forward button.
  else matchHistory();
});

// Text fields keep their keys to themselves: it has to be heard before them.
window.addEventListener(
  'keydown',
  ({ key, isComposing }) => {
    if (key === 'Escape' && !isComposing) press();
  },
  true,
);

/** In a browser the Back button and the Escape key are the back key. */
export const backKey = {
  addListener(handler: Handler): Subscription {
    handlers.add(handler);
    return { remove: () => handlers.delete(handler) };
  },

  addDialog(close: () => void): Subscription {
    const listening = backKey.addListener(() => {
      close();
      return true;
    });
    dialogs++;
    matchSoon();
    return {
      remove() {
        listening.remove();
        dialogs--;
        matchSoon();
      },
    };
  },

  followStack(count: number, close: () => void) {
    screens = count;
    closeTop = close;
    matchHistory();
  },
};
