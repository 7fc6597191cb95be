import { constant } from './constant';
import { I18n } from './I18n';

/** "1 Light", "3 Curtains" */
export function unitsText(count: number, kind?: string) {
  const noun = kind === constant.CURTAIN_TYPE ? 'curtain_num' : 'light_num';
  return `${count} ${I18n.t(count === 1 ? `${noun}_one` : noun)}`;
}
