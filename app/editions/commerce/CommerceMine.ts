/*
 * Sets up the page of everything outside the rooms, by choosing a logo and arranging the entries
 * inherited from MinePage into cards.
 */
import { constant } from '../../core/constant';
import { DemoHomeUtil } from '../../devices/DemoHomeUtil';
import { openPrivacyPolicy } from '../../screens/common/openPrivacyPolicy';
import { type Entries, MinePage } from '../../screens/mine/MinePage';

/** The way to all that belongs to no room. */
export class CommerceMine extends MinePage {
  /**
   * Two themes go without a logo; all others show LOGO_ICON.
   */
  logo() {
    const { THEME_UID, DEFAULT_THEME_UID, ZELTO_THEME_UID } = constant;
    return [DEFAULT_THEME_UID, ZELTO_THEME_UID].includes(THEME_UID) ? undefined : 'LOGO_ICON';
  }

  cards(): Entries[] {
    const { networks, platforms, autoScenes, privacy, help, log, sharedNetwork, settings, demo } = this.entries;
    // For themes within QX_THEME_UID the help entry becomes false, and its place in the card
    // stays.
    return [
      [networks],
      [platforms, autoScenes],
      [{ ...privacy, open: openPrivacyPolicy }, !constant.QX_THEME_UID.includes(constant.THEME_UID) && help, log],
      [sharedNetwork],
      [settings],
      [demo(() => this.enterDemo())],
    ];
  }

  private enterDemo() {
    DemoHomeUtil.saveDemo();
    this.navigation.goBack();
  }
}
