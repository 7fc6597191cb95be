import { hasOwnServer } from '../core/cloudUse';
import { appEvents, type ServerCopy } from '../core/events';

/** While `holdCopies` collects them. */
let held: ServerCopy[] | undefined;

/** Some themes keep a copy of the home on the customer's own server: a change is repeated there. */
export function copyToServer(copy: ServerCopy) {
  if (held) held.push(copy);
  else if (hasOwnServer()) appEvents.emit('server_copy', copy);
}

/** Sends a change that a device has yet to confirm, and hands back what the server is to be told once it has. */
export function holdCopies(send: () => void): ServerCopy[] {
  const copies: ServerCopy[] = [];
  held = copies;
  try {
    send();
  } finally {
    held = undefined;
  }
  return copies;
}
