import { constant } from '../core/constant';
import { appEvents, type ServerCopy } from '../core/events';

/** Some themes keep a copy of the home on the customer's own server: a change is repeated there. */
export function copyToServer(copy: ServerCopy) {
  if (constant.REMOTE_CUSTOM_SERVER_THEME_UID.includes(constant.THEME_UID)) appEvents.emit('server_copy', copy);
}
