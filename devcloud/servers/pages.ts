import encodeQR from 'qr';
import { encrypt } from '../../app/core/cipher';
import { ACCOUNT, SCHOOL_ACCOUNT } from '../accounts';
import { deviceLabels } from '../deviceLabels';
import { file, type Routes } from '../route';
import { THEMES } from './themeServer';

const STYLE = `
  body { font: 16px/1.5 system-ui, sans-serif; margin: 0; padding: 8px 20px; color: #222; background: #fff }
  figure { display: inline-block; width: 240px; margin: 0 40px 40px 0; text-align: center }`;

const page = (language: string, title: string, content: string) =>
  file(
    `<!doctype html><html lang="${language}"><meta name="viewport" content="width=device-width, initial-scale=1">
    <link rel="icon" href="data:,"><title>${title}</title><style>${STYLE}</style>
    <main><h1>${title}</h1>${content}</main></html>`,
    'text/html;charset=UTF-8',
  );

const figure = (text: string, caption: string) =>
  `<figure>${encodeQR(text, 'svg')}<figcaption>${caption}</figcaption></figure>`;

/** The text of the QR code that installs a theme from the cloud at this address. */
export const themeCode = (origin: string, uid: string) =>
  JSON.stringify({ themeUrl: encrypt(`${origin}/v3/theme/${uid}`), themeName: '', customerName: '' });

const overview = (origin: string) => `
  <p>Log in as <b>${ACCOUNT.name}</b> with <b>${ACCOUNT.pwd}</b>, or in the school edition as
  <b>${SCHOOL_ACCOUNT.name}</b> with <b>${SCHOOL_ACCOUNT.pwd}</b>. See <a href="/dev/records">what the cloud holds</a>.</p>
  <p>Hold a code to the camera, or choose a screenshot of it from the album.</p>
  <h2>Themes</h2>${THEMES.map(({ uid, en }) => figure(themeCode(origin, uid), `${en} (${uid})`)).join('')}
  <h2>Device labels</h2>${deviceLabels()
    .map(({ label, caption }) => figure(label, caption))
    .join('')}`;

/** The web pages that the app shows, and one with the codes that a user would be handed. */
export const pages: Routes = {
  'GET /': ({ url }) => page('en', 'Development cloud', overview(url.origin)),

  'GET /help/en/': () =>
    page('en', 'Help center', '<p>How can we help?</p><ul><li><a href="adding">Adding a device</a></li></ul>'),
  'GET /help/en/adding': () =>
    page('en', 'Adding a device', '<p>Power the device, stay near it, and press + on the lights tab.</p>'),
  'GET /help/zh/': () => page('zh', '帮助中心', '<p>需要什么帮助？</p><ul><li><a href="adding">添加设备</a></li></ul>'),
  'GET /help/zh/adding': () => page('zh', '添加设备', '<p>给设备通电，靠近设备，然后在灯光页点击 +。</p>'),

  'GET /agreement/': () => page('en', 'User agreement', '<p>A release shows the agreement of its publisher here.</p>'),
  'GET /privacy/en/': () =>
    page(
      'en',
      'Privacy Policy',
      `<p>This app talks to a development cloud on your own computer. Nothing that you enter leaves it.</p>
      <p>A release shows the policy of its publisher here.</p>`,
    ),
  'GET /privacy/zh/': () =>
    page(
      'zh',
      '隐私政策',
      '<p>本应用连接的是您电脑上的开发云，您输入的内容不会离开这台电脑。</p><p>正式版本将在此显示发布者的隐私政策。</p>',
    ),
};
