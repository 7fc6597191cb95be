import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { Navigation } from '../../core/screen/Screen';

/** Leads to the lamps of the home that has just been entered. */
export function openHomePage(navigation: Navigation) {
  if (constant.IS_THEME_COMMERCE) return navigation.navigate('MainPage');
  appEvents.emit('tab', 1);
  navigation.navigate('Main');
}
