/*
 * Picks the address by whether the language is Chinese; a link that fails to open leaves only a
 * console warning.
 */
import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import { openLink } from '../../platform/system/links';

/** Outside the app, in the user's language. */
export function openPrivacyPolicy() {
  const address = I18n.isChinese() ? constant.YINSI_URL : constant.YINSI_EN_URL;
  openLink(address).catch(error => console.warn('The privacy policy could not be opened', error));
}
