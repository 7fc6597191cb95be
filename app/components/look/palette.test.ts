/*
 * Holds the derived palette of the built-in themes, and of one with a pale accent, to a contrast
 * of 4.5 for each listed pair of front and ground.
 */
import { constant } from '../../core/constant';
import { builtInThemes } from '../../core/theme/builtInThemes';
import { glowGround } from '../colour/glow';
import { contrast, flatten, palette } from './palette';

const [, blue] = builtInThemes;
const pale = { ...blue.colors, button: { commonBackground: '#ffffffcc', specialBackground: '#ffe08a' } };

test.each([...builtInThemes, { ...blue, uid: 'with a pale accent', colors: pale }])(
  'texts and marks of theme $uid can be read',
  ({ colors }) => {
    // Must come before `palette()`, which derives anew only when this object is another one.
    constant.THEME_COLOR = colors;
    const { text, muted, accent, onAccent, warn, popup, page, solidCard, field } = palette();
    // `contrast` ignores opacity, so the translucent field is first flattened onto its ground.
    const grounds = [page, popup, solidCard].flatMap(ground => [ground, flatten(field, ground)]);
    const glows = ['#ffffff', '#ffe3c8', '#ffff00', '#0000ff'].map(light => glowGround({ light, level: 100 }));
    const pairs = [
      ...[text, muted, warn].flatMap(front => grounds.map(ground => [front, ground])),
      ...[page, popup, solidCard].map(ground => [accent, ground]),
      ...glows.map(ground => [text, ground]),
      [onAccent, accent],
    ];
    // Comparing the failing pairs with an empty list makes a failure show their colours.
    expect(pairs.filter(([front, back]) => contrast(front, back) < 4.5)).toEqual([]);
  },
);
