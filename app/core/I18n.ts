import { en, type TextKey } from '../i18n/en';

type Texts = Partial<Record<TextKey, string>>;

const TABLES = new Map<string, Texts>([['en', en]]);

/** The languages that users can choose: 1 simplified Chinese, 2 English, 3 traditional Chinese. */
const LOCALES = ['zh-Hans-US', 'en-US', 'zh-Hant-US'];

/** The table of the code or of its longest known beginning; English for every other language. */
function textsOf(code: string): Texts {
  const parts = code.split('-');
  for (; parts.length > 0; parts.pop()) {
    const texts = TABLES.get(parts.join('-'));
    if (texts) return texts;
  }
  return en;
}

let locale = 'en';
let texts = textsOf(locale);

/** The texts that users read, by key, in the language of the phone or the one they chose. */
export const I18n = {
  t: (key: TextKey): string => texts[key] ?? en[key],

  get locale() {
    return locale;
  },
  set locale(code: string) {
    locale = code;
    texts = textsOf(code);
  },

  /** Any number that is not a language changes nothing. */
  setLanguage(language: number) {
    I18n.locale = LOCALES[language - 1] ?? locale;
  },
};
