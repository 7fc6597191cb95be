import { appEvents } from '../../core/events';
import type { Navigation } from '../../core/screen/Screen';
import { homeRoute } from '../common/homeRoute';

/** Leads to the lamps of the home that has just been entered. */
export function openHomePage(navigation: Navigation) {
  const route = homeRoute();
  if (route === 'Main') appEvents.emit('tab', 1);
  navigation.navigate(route);
}
