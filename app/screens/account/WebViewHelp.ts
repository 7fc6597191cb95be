/*
 * Fills the shared web screen with a title and the policy's address, Chinese or English by the
 * language of the app.
 */
import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import { WebScreen } from '../common/web/WebScreen';

/** The privacy policy. */
export class WebViewHelp extends WebScreen {
  describe() {
    const address = I18n.isChinese() ? constant.YINSI_URL : constant.YINSI_EN_URL;
    return { title: I18n.t('about_us_btn2'), address };
  }
}
