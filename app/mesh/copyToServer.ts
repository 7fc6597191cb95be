import { hasOwnServer } from '../core/cloudUse';
import { appEvents, type ServerCopy } from '../core/events';

/** Some themes keep a copy of the home on the customer's own server: a change is repeated there. */
export function copyToServer(copy: ServerCopy) {
  if (hasOwnServer()) appEvents.emit('server_copy', copy);
}
