import type { TextKey } from '../../i18n/en';
import { Cell } from '../Cell';

/** The overlay that covers every screen while the user has to wait. Whoever shows it also hides it. */
export const Loading = {
  /** Key of the text that it shows; nothing while it is hidden. */
  tip: new Cell<TextKey | undefined>(undefined),
  /** How far the work is, where it can be counted. */
  progress: new Cell<{ done: number; count: number } | undefined>(undefined),
  /** Stands below the tip, in place of the count. */
  note: new Cell<string | undefined>(undefined),
  /** The time of day, in ms, at which the wait ends at the latest. */
  limit: new Cell<number | undefined>(undefined),

  endsWithin(ms: number) {
    Loading.limit.set(Date.now() + ms);
  },

  show(tip: TextKey = 'modal_txt11') {
    Loading.tip.set(tip);
  },

  hidden() {
    Loading.tip.set(undefined);
    Loading.progress.set(undefined);
    Loading.note.set(undefined);
    Loading.limit.set(undefined);
  },
};
