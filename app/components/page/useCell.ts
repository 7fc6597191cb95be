import { useSyncExternalStore } from 'react';
import type { Cell } from '../../core/Cell';

/** The value of a cell, which has the view drawn again when it changes. */
export const useCell = <Value>(cell: Cell<Value>) => useSyncExternalStore(cell.watch, () => cell.value);
