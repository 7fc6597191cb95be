import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { Navigation } from '../../core/screen/Screen';

/** The first page of the edition that the app is: it lies under all other screens. */
export function homeRoute() {
  if (constant.IS_THEME_COMMERCE) return 'MainPage';
  return constant.THEME_UID === constant.EDUCATE_THEME_UID ? 'MainEducatePage' : 'Main';
}

/** Leads to the lamps of the home that has just been entered. */
export function openHomePage(navigation: Navigation) {
  const route = homeRoute();
  if (route === 'Main') appEvents.emit('tab', 1);
  navigation.navigate(route);
}
