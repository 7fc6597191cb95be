/*
 * Pairs each screen class with the view that draws it. Login and WebViewHelp bring only their own
 * behaviour and borrow shared views; CreateHome has its own.
 */
import { hostScreen } from '../../components/page/ScreenHost';
import { LoginView } from '../common/login/LoginView';
import { WebScreenView } from '../common/web/WebScreenView';
import { CreateHome } from './CreateHome';
import { CreateHomeView } from './CreateHomeView';
import { Login } from './Login';
import { WebViewHelp } from './WebViewHelp';

export const screens = {
  Login: hostScreen(Login, LoginView),
  CreateHome: hostScreen(CreateHome, CreateHomeView),
  WebViewHelp: hostScreen(WebViewHelp, WebScreenView),
};
