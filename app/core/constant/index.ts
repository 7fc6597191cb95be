import { endpoints } from './endpoints';
import { commands, ids, kinds, services } from './fixed';
import { runtime } from './runtime';
import { theme } from './theme';

/**
 * The app's shared memory: fixed values, and what is known of the current network. Fields are read and assigned
 * directly; who has to know of a change is told by an app event.
 */
export const constant = {
  ...ids,
  ...kinds,
  ...commands,
  ...services,
  ...endpoints,
  ...theme,
  ...runtime,
};
