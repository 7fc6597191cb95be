import { constant } from '../../core/constant';

/** The first page of the edition that the app is: it lies under all other screens. */
export function homeRoute() {
  if (constant.IS_THEME_COMMERCE) return 'MainPage';
  return constant.THEME_UID === constant.EDUCATE_THEME_UID ? 'MainEducatePage' : 'Main';
}
