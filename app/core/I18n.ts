/** The texts that users read, by key, in the language of the phone or the one they chose. */
export const I18n = {
  locale: 'en',
  t: (key: string): string => key,
};
