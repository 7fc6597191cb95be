/*
 * Adapts the common page of entries to schools: its logo, and cards that lead to the energy login
 * and the sample classroom.
 */
import { constant } from '../../core/constant';
import { DemoHomeUtil } from '../../devices/DemoHomeUtil';
import { type Entries, MinePage } from '../../screens/mine/MinePage';

export class EducateMine extends MinePage {
  logo() {
    return constant.THEME_UID === constant.EDUCATE_THEME_UID ? 'SCHOOL_LOGO_ICON' : undefined;
  }

  cards(): Entries[] {
    const { log, settings, demo } = this.entries;
    return [
      [log, settings],
      [
        !constant.IS_THEME_IMAGE_LOCAL && {
          label: 'energy_management',
          picture: 'SET_ICON_ENERGY',
          open: () => this.navigation.navigate('EducateEnergy'),
        },
      ],
      [demo(() => this.showSample())],
    ];
  }

  /**
   * Sets up the sample first and only then leaves, so the page beneath comes back to it.
   */
  private showSample() {
    DemoHomeUtil.saveEducateDemo();
    this.navigation.goBack();
  }
}
