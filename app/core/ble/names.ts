import { I18n } from '../I18n';
import { toastShort } from '../screen/ToastUtil';
import { stringToByte } from './bytes';

const forbidden = /[`!@$%^&*()_+<>?"{},./;'~[\]·！￥（）—；“”‘、，|《。》？【】]/;

/** Pictographs and keycaps; the older symbols count only when they are the whole text. */
const emoji =
  /[\u{1D000}-\u{1F77F}]|.\u20E3|^[\u2100-\u27FF\u2B05-\u2B07\u2934\u2935\u3297-\u3299\u00A9\u00AE\u303D\u3030\u2B55\u2B1C\u2B1B\u2B50]$/su;

/** The key of the text that says why a name can't be stored; nothing for a good one. */
function fault(name: string | undefined, maxBytes: number) {
  if (!name) return 'modal_txt7';
  if (forbidden.test(name)) return 'toast31';
  if (emoji.test(name.trim())) return 'toast32';
  if (stringToByte(name).length > maxBytes) return 'toast20';
}

/** The same as a text, for the field that holds the name. */
export function nameFault(name: string | undefined, maxBytes: number) {
  const key = fault(name, maxBytes);
  return key && I18n.t(key);
}

/** Whether a name may be stored; if not, the user is told why. */
export function isName(name: string | undefined, maxBytes: number): boolean {
  const key = fault(name, maxBytes);
  if (key) toastShort(I18n.t(key));
  return !key;
}

/** The name with its last number counted on, as wide as before: "Light 09" gives "Light 10". */
export const getNextCombination = (name: string) =>
  name.replace(/\d+$/, digits => String(BigInt(digits) + 1n).padStart(digits.length, '0'));

/** Whether an input holds a digit at all. */
export const isIntNum1 = (text: string) => /\d/.test(text);
