import { Tab } from '../../core/codes';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { Screen } from '../../core/screen/Screen';
import type { TextKey } from '../../i18n/en';

/** The tabs of the current theme, in their order. */
export function shownTabs(): { number: Tab; label: TextKey }[] {
  const { THEME_UID, QX_THEME_UID, ORVINE_THEME_UID } = constant;
  const tabs: [Tab, TextKey, boolean][] = [
    [Tab.HOME, QX_THEME_UID.includes(THEME_UID) ? 'button_setting4' : 'bottom1', true],
    [Tab.LIGHTS, 'bottom2', constant.IS_LIGHT_TAB_SHOW],
    [Tab.CURTAINS, 'bottom3', constant.IS_CURTAIN_TAB_SHOW],
    [Tab.SENSORS, 'bottom4', constant.IS_SENSOR_TAB_SHOW],
    [Tab.MINE, THEME_UID === ORVINE_THEME_UID ? 'orvine_mine' : 'bottom5', true],
  ];
  return tabs.filter(([, , isShown]) => isShown).map(([number, label]) => ({ number, label }));
}

/** The five tabs. A tab that has been shown stays alive behind the others. */
export class Main extends Screen<undefined, { selectedTab: Tab; opened: readonly Tab[] }> {
  // The home tab comes first: it listens to the mesh for the whole app.
  state = { selectedTab: Tab.HOME as Tab, opened: [Tab.HOME] as readonly Tab[] };

  mounted() {
    this.showLights();
    // Another home has been entered: the home tab is to read its devices, and the user to see its lights.
    this.listen(appEvents, 'tab', () => {
      appEvents.emit('custom_tab_bar', Tab.HOME);
      this.showLights();
    });
  }

  select(tab: Tab) {
    const { opened } = this.state;
    appEvents.emit('custom_tab_bar', tab);
    this.setState({ selectedTab: tab, opened: opened.includes(tab) ? opened : [...opened, tab] });
  }

  private showLights() {
    this.select(constant.IS_LIGHT_TAB_SHOW ? Tab.LIGHTS : Tab.HOME);
  }
}
