export const phoneLocale = () => navigator.language;

/** Screen readers pronounce, and fonts draw, the same characters differently in each language. */
export function tellLanguage(language: string) {
  document.documentElement.lang = language;
}
