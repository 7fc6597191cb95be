import { Cell } from '../Cell';

const LONG_MS = 4500;

export type Toast = { text: string; ms: number };

/** The message on screen; a new one takes the place of the last. */
export const toast = new Cell<Toast | undefined>(undefined);

export const toastShort = (message: string | number) => toast.set({ text: String(message), ms: 2500 });
export const toastLong = (message: string | number) => toast.set({ text: String(message), ms: LONG_MS });

/** What goes without saying doesn't cover a long message that is being read. */
export function toastAside(message: string) {
  if (toast.value?.ms !== LONG_MS) toastShort(message);
}
