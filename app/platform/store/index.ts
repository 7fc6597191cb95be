import 'expo-sqlite/localStorage/install';
import { forgiving } from './forgiving';
import { remembered } from './remembered';

/** The phone's synchronous key/value table; the browser brings its own under the same name. */
export const store = forgiving(remembered(globalThis.localStorage));
