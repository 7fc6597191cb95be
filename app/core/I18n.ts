import { en, type TextKey } from '../i18n/en';
import { phoneLocale, tellLanguage } from '../platform/system/locale';

type Texts = Partial<Record<TextKey, string>>;

const zhHans = async () => (await import('../i18n/zhHans')).zhHans;
const zhHant = async () => (await import('../i18n/zhHant')).zhHant;
const ja = async () => (await import('../i18n/ja')).ja;

/** English is always there, for what another table lacks. A browser fetches the others when they are used. */
const TABLES = new Map<string, () => Promise<Texts>>([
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

let locale = phoneLocale();
let texts: Texts = en;
let wanted = locale;

/** What users read, by key, in the language of the phone or the one they chose. */
export const I18n = {
  t: (key: TextKey): string => texts[key] ?? en[key],

  get locale() {
    return locale;
  },

  /** Until the texts are there the language stays as it was, and for good when they can't be fetched. */
  async setLocale(code: string) {
    wanted = code;
    const language = languageOf(code);
    const table = (await TABLES.get(language)?.()) ?? en;
    if (code !== wanted) return;
    locale = code;
    texts = table;
    tellLanguage(language);
  },

  /** Applies a chosen language by its number; any other number stands for the present one. */
  setLanguage: (language: number) => I18n.setLocale(LOCALES.get(language) ?? locale),

  /** The number that the language picker starts on; a language outside it counts as traditional Chinese. */
  language() {
    if (locale.includes('en')) return 2;
    return /zh-CN|Hans/.test(locale) ? 1 : 3;
  },

  /** Pages and lists from servers come in Chinese or English. */
  isChinese: () => locale.includes('zh'),
};
