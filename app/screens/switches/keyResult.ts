import { I18n } from '../../core/I18n';
import { toastShort } from '../../core/screen/ToastUtil';
import type { KeyOutcome } from '../../devices/keyWrites';
import type { TextKey } from '../../i18n/en';

const failures: Partial<Record<KeyOutcome, TextKey>> = {
  silent: 'keys_unanswered',
  unfit: 'keys_unfit',
  refused: 'keys_refused',
};

/** Each key that is taken is told as the panel answers; this has the last word when one wasn't. */
export function tellFailure(outcome: KeyOutcome) {
  const failure = failures[outcome];
  if (failure) toastShort(I18n.t(failure));
}
