import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import type { Routes } from '../../core/screen/routes';
import { WebScreen } from '../common/web/WebScreen';

/** The help centre. It has pages within pages. */
export class Help extends WebScreen {
  describe() {
    const address = I18n.isChinese() ? constant.HELP_URL : constant.HELP_EN_URL;
    return { title: I18n.t('page5_txt4'), address, uncached: true, stepsBack: true };
  }
}

/** The page that its opener names. */
export class WebHelp extends WebScreen<Routes['WebHelp']> {
  describe() {
    return { title: this.params.title, address: this.params.url };
  }
}
