import { forgiving } from './forgiving';
import { perTab } from './perTab';
import type { Store } from './remembered';

/** Each tab is in a network of its own. */
const CURRENT_HOME = ['using', 'homeUid'];

const locked: Store = {
  getItem: () => null,
  setItem() {
    throw new Error('The browser keeps no data of this site');
  },
  removeItem() {},
};

/** A browser that is told to keep nothing throws as soon as its tables are named. */
function browserTable(): Store {
  try {
    const { localStorage, sessionStorage } = globalThis;
    return sessionStorage ? perTab(localStorage, forgiving(sessionStorage), CURRENT_HOME) : (localStorage ?? locked);
  } catch {
    return locked;
  }
}

/** Another tab may change it, and the browser keeps it in memory by itself. */
export const store = forgiving(browserTable());
