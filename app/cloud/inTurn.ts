import { hasOwnServer } from '../core/cloudUse';

const turns = new Map<string, Promise<unknown>>();

/**
 * Sends a request about a device to the customer's own server once all earlier ones about it have been answered: it
 * refuses a name or a group for a unit that it hasn't got yet. When the user has gone to a home with another server in
 * the meantime, that one gets nothing.
 */
export function inTurn<Result>(bdAddr: string, send: () => Promise<Result>): Promise<Result | undefined> {
  const turn = (turns.get(bdAddr) ?? Promise.resolve()).then(() => (hasOwnServer() ? send() : undefined));
  turns.set(bdAddr, turn);
  turn.finally(() => turns.get(bdAddr) === turn && turns.delete(bdAddr));
  return turn;
}
