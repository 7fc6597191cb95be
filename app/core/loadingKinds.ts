import type { TextKey } from '../i18n/en';

type Kind = {
  /** How long the overlay waits at most; without it, as long as `LOADING_TIME` says. */
  ms?: number;
  tip?: TextKey;
  /** Tells the user that the time ran out. */
  failed?: TextKey;
};

const kinds: { [kind: number]: Kind | undefined } = {
  0: { ms: 10_000 }, // adding all devices has been stopped
  1: { ms: 10_000, failed: 'toast5' }, // joining or switching a network
  2: { ms: 5_000, failed: 'toast6' }, // renaming
  3: { ms: 5_000, failed: 'toast7' }, // deleting
  4: { ms: 15_000, failed: 'toast8' }, // adding one device
  8: { tip: 'loading_tip4' }, // saving a group
  9: { tip: 'loading_tip2' }, // saving a scene or a rhythm
  10: { ms: 10_000, failed: 'check_net' }, // asking the cloud
  11: { ms: 600_000, tip: 'loading_tip5' }, // giving added devices their room
  17: { ms: 30_000, failed: 'sync_data_error_txt1' }, // fetching a shared home
};

/** What the home pages make of a kind of the app event `loading`. */
export const loadingKind = (kind: number): Kind => kinds[kind] ?? { ms: 5_000 };
