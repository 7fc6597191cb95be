import type { Timer, TimerDraft } from '../../../core/home/timerTypes';
import type { Life } from '../../../core/Life';
import type { TextKey } from '../../../i18n/en';

/** The text that tells the user why a change wasn't made; nothing when it was. */
export type Fault = TextKey | undefined;

/** Whoever keeps timers and runs them: a gateway, or the devices of the mesh that have a clock. */
export type TimerKeeper = {
  /** Adds a timer, or replaces the one of its id. Either is switched on by it. */
  save(draft: TimerDraft, life: Life): Promise<Fault>;
  delete(timer: Timer, life: Life): Promise<Fault>;
};
