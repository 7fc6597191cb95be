import 'expo-sqlite/localStorage/install';
import { remembered } from './remembered';

/** The phone's synchronous key/value table; the browser brings its own under the same name. */
export const store = remembered(globalThis.localStorage);
