import { getLocales } from 'expo-localization';

/** Code of the phone's language, such as "zh-Hans-CN". */
export const phoneLocale = () => getLocales()[0].languageTag;
