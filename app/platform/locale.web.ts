/**
 * The browser's preferred language, as a tag such as "en-US".
 */
export const phoneLocale = () => navigator.language;
