import { zipSync } from 'fflate';
import * as v from 'valibot';
import { builtInThemes } from '../../app/core/theme/builtInThemes';
import { gradientPng } from '../gradientPng';
import { type Call, file, filled, queryOf, type Routes, refuse } from '../route';

type Theme = { uid: string; en: string; zh: string; look?: [ground: string, accent: string]; hides?: string[] };

/** Those without a look are built into the app. */
export const THEMES: Theme[] = [
  { uid: '2', en: 'Tornavi', zh: '默认主题' },
  { uid: '3', en: 'QX', zh: 'QX' },
  { uid: '4', en: 'Zelto', zh: 'Zelto' },
  { uid: '5', en: 'QX Night', zh: 'QX 夜色', look: ['#0F1C26', '#5CC8F2'], hides: ['curtain'] },
  { uid: '8', en: 'Orvine', zh: 'Orvine', look: ['#14201A', '#7BD99B'], hides: ['curtain'] },
  { uid: '9', en: 'School', zh: '智慧教室', look: ['#131C2E', '#8AB8FF'] },
  { uid: '11', en: 'Light heads', zh: '智能灯头', look: ['#1E1A26', '#C3A6FF'], hides: ['curtain', 'sensor'] },
  { uid: '13', en: 'Wendari', zh: 'Wendari', look: ['#102024', '#63D5CE'] },
  { uid: '14', en: 'Own server', zh: '私有服务器', look: ['#181C24', '#9DB7E8'] },
  { uid: '15', en: 'Fyrdal', zh: 'Fyrdal', look: ['#221B15', '#F2B872'] },
  { uid: '17', en: 'Fyrdal Japan', zh: 'Fyrdal 日本', look: ['#241A1B', '#F5A8A0'] },
];

const themeOf = ({ params }: Call) => THEMES.find(({ uid }) => uid === params.uid) ?? refuse('theme not found');

function record({ uid, look, hides = [] }: Theme) {
  if (!look) {
    const { version, colors, functions } = builtInThemes.find(theme => String(theme.uid) === uid) ?? refuse('no theme');
    return { uid, version, colors, functions };
  }
  const [ground, accent] = look;
  const bar = { background: ground, text: '#ffffff' };
  const colors = {
    topNavigationBar: bar,
    bottomNavigationBar: bar,
    button: { commonBackground: '#07070766', specialBackground: accent },
    popupBackground: ground,
    text: { common: '#ffffff', warn: '#F09090', prompt: accent },
  };
  return { uid, version: 1, colors, functions: { notSupportS: hides } };
}

/** The themes of the configuration server. A package holds only a background: the app draws what it lacks. */
export const themeServer: Routes = {
  'GET /v3/theme/:uid': call => ({
    ...record(themeOf(call)),
    appName: 'Tornavi Smart',
    downloadUrl: `${call.url.origin}/downloads/themes/${call.params.uid}/package.zip`,
  }),

  'GET /v3/themeLanguages': call => {
    const { languageType } = queryOf(call, { appName: filled, languageType: v.picklist(['zh', 'en']) });
    return { themeLanguages: THEMES.map(theme => ({ themeUid: theme.uid, name: theme[languageType] })) };
  },

  'GET /downloads/themes/:uid/package.zip': call => {
    const [ground] = themeOf(call).look ?? ['#1A1A1A'];
    return file(zipSync({ 'bg_image@3x.png': gradientPng(ground, '#050505') }), 'application/zip');
  },
};
