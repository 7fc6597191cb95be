import { constant } from '../../core/constant';
import { builtInThemes } from '../../core/theme/builtInThemes';
import { contrast, palette } from './palette';

const [, blue] = builtInThemes;
const pale = { ...blue.colors, button: { commonBackground: '#ffffffcc', specialBackground: '#ffe08a' } };

test.each([...builtInThemes, { ...blue, uid: 'with a pale accent', colors: pale }])(
  'texts and marks of theme $uid can be read',
  ({ colors }) => {
    constant.THEME_COLOR = colors;
    const { text, muted, accent, onAccent, warn, popup, page } = palette();
    for (const [front, back] of [
      [text, page],
      [text, popup],
      [muted, popup],
      [accent, popup],
      [onAccent, accent],
      [warn, popup],
    ]) {
      expect(contrast(front, back)).toBeGreaterThanOrEqual(4.5);
    }
  },
);
