import { Cell } from '../../core/Cell';
import { toast } from '../../core/screen/ToastUtil';

/** A message that is younger tells what came of the step that is taken with it, such as "Saved". In ms. */
const FRESH = 700;

let shownAt = 0;
toast.watch(() => {
  shownAt = Date.now();
});

/** The user has gone on from what was there `since` that time: a message about it ends. */
export function endStaleToast(since = 0) {
  if (toast.value && shownAt >= since && Date.now() - shownAt > FRESH) toast.set(undefined);
}

/** What a dialog says itself needn't stand above it too. */
export function endRepeatedToast(said = '') {
  if (toast.value?.text === said) toast.set(undefined);
}

export const openDialogs = new Cell(0);

/** Messages keep clear of a dialog until the result is called, and those about it end then. */
export function makeRoomForDialog() {
  const opened = Date.now();
  openDialogs.set(openDialogs.value + 1);
  return () => {
    openDialogs.set(openDialogs.value - 1);
    // A message that came together with the dialog is about it too.
    endStaleToast(opened - FRESH);
  };
}
