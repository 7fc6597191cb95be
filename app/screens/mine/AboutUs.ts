import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import { type Entries, type Entry, MinePage } from './MinePage';

/** Who makes the app, and on what terms. */
export class AboutUs extends MinePage {
  title() {
    return I18n.t('page5_txt3');
  }

  logo() {
    return 'LAND_LOGO' as const;
  }

  caption() {
    return `Version:${this.state.version}`;
  }

  cards(): Entries[] {
    const agreement: Entry = {
      label: 'about_us_btn1',
      picture: 'SET_ICON_ABOUT',
      open: () => this.navigation.navigate('WebHelp', { url: constant.USER_URL, title: I18n.t('about_us_btn1') }),
    };
    return [[agreement, this.entries.privacy, this.entries.log]];
  }

  smallPrint() {
    return I18n.t('about_us_tip1');
  }
}
