import { hostScreen } from '../../components/page/ScreenHost';
import { WebScreenView } from '../common/web/WebScreenView';
import { WebViewHelp } from './WebViewHelp';

export const screens = {
  WebViewHelp: hostScreen(WebViewHelp, WebScreenView),
};
