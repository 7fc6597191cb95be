const turns = new Map<string, Promise<unknown>>();

/**
 * Sends a request about a device to the customer's own server once all earlier ones about it have been answered: it
 * refuses a name or a group for a unit that it hasn't got yet.
 */
export function inTurn<Result>(bdAddr: string, send: () => Promise<Result>): Promise<Result> {
  const turn = (turns.get(bdAddr) ?? Promise.resolve()).then(send);
  turns.set(bdAddr, turn);
  turn.finally(() => turns.get(bdAddr) === turn && turns.delete(bdAddr));
  return turn;
}
