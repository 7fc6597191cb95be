import { createContext, type RefObject, useContext, useEffect } from 'react';

type Entry = RefObject<{ focus(): void } | null>;

/** How often the screen has refused what was entered. */
export const Refusals = createContext(0);

/** Of several entries that are refused together, the first one is shown. */
let refused: Entry | undefined;

/** Brings an entry into view whenever it is refused, as phones and browsers do with what takes the focus. */
export function useShownWhenRefused(entry: Entry, fault: string | undefined) {
  const refusals = useContext(Refusals);
  // The same fault counts anew with every refusal.
  useEffect(() => {
    if (!fault || refused) return;
    refused = entry;
    queueMicrotask(() => {
      refused = undefined;
      entry.current?.focus();
    });
  }, [entry, fault, refusals]);
}
