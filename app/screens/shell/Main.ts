import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { Screen } from '../../core/Screen';
import type { TextKey } from '../../i18n/en';

export type TabNumber = 1 | 2 | 3 | 4 | 5;

/** The tabs of the current theme, in their order. */
export function shownTabs(): { number: TabNumber; label: TextKey }[] {
  const { THEME_UID, QX_THEME_UID, ORVINE_THEME_UID } = constant;
  const tabs: [TabNumber, TextKey, boolean][] = [
    [1, QX_THEME_UID.includes(THEME_UID) ? 'button_setting4' : 'bottom1', true],
    [2, 'bottom2', constant.IS_LIGHT_TAB_SHOW],
    [3, 'bottom3', constant.IS_CURTAIN_TAB_SHOW],
    [4, 'bottom4', constant.IS_SENSOR_TAB_SHOW],
    [5, THEME_UID === ORVINE_THEME_UID ? 'orvine_mine' : 'bottom5', true],
  ];
  return tabs.filter(([, , isShown]) => isShown).map(([number, label]) => ({ number, label }));
}

/** The five tabs. A tab that has been shown stays alive behind the others. */
export class Main extends Screen<undefined, { selectedTab: TabNumber; opened: readonly TabNumber[] }> {
  // The home tab comes first: it listens to the mesh for the whole app.
  state = { selectedTab: 1 as TabNumber, opened: [1] as readonly TabNumber[] };

  mounted() {
    this.showLights();
    // Another home has been entered: the home tab is to read its devices, and the user to see its lights.
    this.listen(appEvents, 'tab', () => {
      appEvents.emit('custom_tab_bar', 1);
      this.showLights();
    });
  }

  select(tab: TabNumber) {
    const { opened } = this.state;
    appEvents.emit('custom_tab_bar', tab);
    this.setState({ selectedTab: tab, opened: opened.includes(tab) ? opened : [...opened, tab] });
  }

  private showLights() {
    this.select(constant.IS_LIGHT_TAB_SHOW ? 2 : 1);
  }
}
