import { en, type TextKey } from '../i18n/en';
import { ja } from '../i18n/ja';
import { zhHans } from '../i18n/zhHans';
import { zhHant } from '../i18n/zhHant';
import { phoneLocale, tellLanguage } from '../platform/locale';

type Texts = Partial<Record<TextKey, string>>;

const TABLES = new Map<string, Texts>([
  ['en', en],
  ['zh-CN', zhHans],
  ['zh-Hans', zhHans],
  ['zh-HK', zhHant],
  ['zh-TW', zhHant],
  ['zh-Hant', zhHant],
  ['ja', ja],
]);

/** The languages that users can choose, by the number that is stored. Japanese comes from the phone only. */
const LOCALES = new Map([
  [1, 'zh-Hans-US'],
  [2, 'en-US'],
  [3, 'zh-Hant-US'],
]);

/** The code that has a table, or its longest beginning that has one: "zh-Hans-US", then "zh-Hans", then "zh". */
function languageOf(code: string) {
  const parts = code.split('-');
  while (parts.length > 0 && !TABLES.has(parts.join('-'))) parts.pop();
  return parts.join('-') || 'en';
}

let locale: string;
let texts: Texts = en;

function speak(code: string) {
  locale = code;
  const language = languageOf(code);
  texts = TABLES.get(language) ?? en;
  tellLanguage(language);
}

speak(phoneLocale());

/** What users read, by key, in the language of the phone or the one they chose. */
export const I18n = {
  t: (key: TextKey): string => texts[key] ?? en[key],

  get locale() {
    return locale;
  },
  set locale(code: string) {
    speak(code);
  },

  /** Applies a chosen language by its number; any other number leaves the language as it is. */
  setLanguage(language: number) {
    I18n.locale = LOCALES.get(language) ?? locale;
  },

  /** The number that the language picker starts on; a language outside it counts as traditional Chinese. */
  language() {
    if (locale.includes('en')) return 2;
    return /zh-CN|Hans/.test(locale) ? 1 : 3;
  },

  /** Pages and lists from servers come in Chinese or English. */
  isChinese: () => locale.includes('zh'),
};
