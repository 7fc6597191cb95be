import { constant } from '../../core/constant';
import type { ThemeColors } from '../../core/theme/themeTypes';

type Rgba = [red: number, green: number, blue: number, opacity: number];

export function channels(colour: string): Rgba {
  const channel = (at: number) => Number.parseInt(colour.slice(at, at + 2), 16);
  return [channel(1), channel(3), channel(5), colour.length > 7 ? channel(7) / 255 : 1];
}

const hex = (value: number) => Math.round(value).toString(16).padStart(2, '0');

export const hexOf = (rgb: readonly number[]) => `#${rgb.map(hex).join('')}`;

/** `share` of the upper colour, from 0 to 1, over the lower one. */
export function mix(upper: string, lower: string, share: number): string {
  const [top, bottom] = [channels(upper), channels(lower)];
  return hexOf([0, 1, 2].map(at => top[at] * share + bottom[at] * (1 - share)));
}

/** What a translucent colour looks like over an opaque one. */
export const flatten = (colour: string, ground: string) => mix(colour, ground, channels(colour)[3]);

/** Of a picture on a disc that shines in the colour of a lamp. */
export const onLight = (light: string) => readable(mix('#000000', light, 0.75), light);

export const fade = (colour: string, opacity: number) => `${colour.slice(0, 7)}${hex(opacity * 255)}`;

/** Relative luminance after WCAG 2. */
function luminance(colour: string) {
  const [red, green, blue] = channels(colour).map(value => {
    const part = value / 255;
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

export function contrast(one: string, other: string) {
  const [dark, light] = [luminance(one), luminance(other)].sort((a, b) => a - b);
  return (light + 0.05) / (dark + 0.05);
}

const READABLE = 4.5;

/** The colour itself, or the nearest shade of it that can be read on the ground. */
function readable(colour: string, ground: string): string {
  const towards = luminance(ground) > 0.18 ? '#000000' : '#ffffff';
  let shade = colour.slice(0, 7);
  for (let share = 0.05; contrast(shade, ground) < READABLE && share <= 1; share += 0.05) {
    shade = mix(towards, colour, share);
  }
  return shade;
}

function derive(theme: ThemeColors) {
  const text = theme.text.common;
  const isDark = luminance(text) > 0.5;
  const tint = theme.button.specialBackground;
  const base = isDark ? theme.topNavigationBar.background : mix(tint, theme.popupBackground, 0.06);
  const page = mix(tint, base, 0.12);
  const popup = isDark ? mix(page, theme.popupBackground, 0.9) : theme.popupBackground;
  const card = flatten(theme.button.commonBackground, page);
  const field = isDark ? fade(text, 0.09) : fade(readable(tint, card), 0.12);
  /** Of all that texts stand on, this is closest to their own colour. */
  const hardest = flatten(field, page);
  const accent = readable(readable(tint, page), card);
  const { background: tabBar, text: tabBarText } = theme.bottomNavigationBar;
  const tabMuted = mix(tabBarText, tabBar, 0.68);
  return {
    isDark,
    text,
    /** Notes, units, what is off. */
    muted: readable(mix(text, card, 0.68), hardest),
    accent,
    onAccent: contrast('#ffffff', accent) >= READABLE ? '#ffffff' : '#10151c',
    warn: readable(theme.text.warn, hardest),
    /** The page runs from `base` at its top to `page`. */
    base,
    page,
    /** Translucent, for a theme's picture behind it. */
    card: theme.button.commonBackground,
    /** What a card looks like on the page. */
    solidCard: card,
    /** An opaque card: dialogs, and what is being dragged. */
    popup,
    /** Plain buttons and text fields, on a page as on a dialog. */
    field,
    line: fade(text, 0.12),
    track: fade(text, 0.22),
    scrim: '#000000a6',
    bar: theme.topNavigationBar.background,
    barText: theme.topNavigationBar.text,
    tabBar,
    tabMuted: contrast(tabMuted, tabBar) >= READABLE ? tabMuted : tabBarText,
    tabSelected: contrast(tint, tabBar) >= 3 ? tint : tabBarText,
  };
}

export type Palette = ReturnType<typeof derive>;

let source: ThemeColors | undefined;
let derived: Palette;

/** The colours of the current theme by what they are for. Read it while drawing: the theme can change. */
export function palette(): Palette {
  if (source !== constant.THEME_COLOR) {
    source = constant.THEME_COLOR;
    derived = derive(source);
  }
  return derived;
}
