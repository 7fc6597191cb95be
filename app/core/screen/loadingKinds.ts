import type { TextKey } from '../../i18n/en';

/** What the user waits for: the payload of the app event `loading`. */
export const LoadingKind = {
  /** Nothing any more. */
  NONE: -1,
  /** Adding all devices has been stopped. */
  ADDING_STOPPED: 0,
  /** Joining or switching a network. */
  JOIN: 1,
  RENAME: 2,
  DELETE: 3,
  ADD: 4,
  ADD_ALL: 6,
  SAVE_GROUP: 8,
  /** A scene or a rhythm. */
  SAVE_SCENE: 9,
  /** An answer of the cloud. */
  CLOUD: 10,
  /** Added devices are given their room. */
  GIVE_ROOMS: 11,
  DELETE_MANY: 14,
  /** Fetching a shared home. */
  SHARED_HOME: 17,
};

type Kind = {
  /** How long the overlay waits at most; without it, as long as `LOADING_TIME` says. */
  ms?: number;
  tip?: TextKey;
  /** Tells the user that the time ran out. */
  failed?: TextKey;
};

const kinds: { [kind: number]: Kind | undefined } = {
  [LoadingKind.ADDING_STOPPED]: { ms: 10_000 },
  [LoadingKind.JOIN]: { ms: 10_000, failed: 'toast5' },
  [LoadingKind.RENAME]: { ms: 5_000, failed: 'toast6' },
  [LoadingKind.DELETE]: { ms: 5_000, failed: 'toast7' },
  [LoadingKind.ADD]: { ms: 15_000, failed: 'toast8' },
  [LoadingKind.SAVE_GROUP]: { tip: 'loading_tip4' },
  [LoadingKind.SAVE_SCENE]: { tip: 'loading_tip2' },
  [LoadingKind.CLOUD]: { ms: 10_000, failed: 'check_net' },
  [LoadingKind.DELETE_MANY]: {},
  [LoadingKind.GIVE_ROOMS]: { ms: 600_000, tip: 'loading_tip5' },
  [LoadingKind.SHARED_HOME]: { ms: 30_000, failed: 'sync_data_error_txt1' },
};

/** What the home pages make of a kind of the app event `loading`. */
export const loadingKind = (kind: number): Kind => kinds[kind] ?? { ms: 5_000 };

const { ADD_ALL, SAVE_GROUP, SAVE_SCENE, GIVE_ROOMS, DELETE_MANY } = LoadingKind;

/** Work that goes on while the network is pinged and its names are read. */
export const outlastsReading = (kind: number) =>
  [ADD_ALL, SAVE_GROUP, SAVE_SCENE, GIVE_ROOMS, DELETE_MANY].includes(kind);
