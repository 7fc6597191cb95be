import { getLocales } from 'expo-localization';

/** Code of the phone's language, such as "zh-Hans-CN". */
export const phoneLocale = () => getLocales()[0].languageTag;

/** In which language the app is shown. A phone finds out by itself. */
export const tellLanguage = (_language: string) => {};
