import type { Subscription } from './Emitter';

type Handler = () => boolean;

const handlers = new Set<Handler>();
let screens = 1;
let closeTop = () => {};

/** The browser's history has an entry for each screen above the first, so that its Back button closes one by one. */
let entries: number = history.state?.entries ?? 0;
let ownSteps = 0;

function matchHistory() {
  const wanted = screens - 1;
  while (entries < wanted) history.pushState({ entries: ++entries }, '');
  if (entries === wanted) return;
  ownSteps++;
  history.go(wanted - entries);
  entries = wanted;
}

function press() {
  if ([...handlers].reverse().some(handler => handler())) matchHistory();
  else if (screens > 1) closeTop();
}

window.addEventListener('popstate', ({ state }) => {
  if (ownSteps > 0) {
    ownSteps--;
    return;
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

  followStack(count: number, close: () => void) {
    screens = count;
    closeTop = close;
    matchHistory();
  },
};
