import { Cell } from '../Cell';

export type Toast = { text: string; ms: number };

/** The message on screen; a new one takes the place of the last. */
export const toast = new Cell<Toast | undefined>(undefined);

export const toastShort = (message: string | number) => toast.set({ text: String(message), ms: 2500 });
export const toastLong = (message: string | number) => toast.set({ text: String(message), ms: 4500 });
