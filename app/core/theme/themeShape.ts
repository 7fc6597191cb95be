import * as v from 'valibot';
import { idText, ifGood, isRecord, listOf, number, orUsual, type Shape, text } from '../../platform/shapes';
import { darkPalette } from '../constant/theme';
import type { ThemeColors, ThemeInfo } from './themeTypes';

const COLOUR = /^#([\da-f]{6}|[\da-f]{8})$/i;
const SHORT_COLOUR = /^#[\da-f]{3,4}$/i;

function colour(given: unknown, usual: string) {
  if (typeof given !== 'string') return usual;
  if (SHORT_COLOUR.test(given)) return given.replace(/\w/g, '$&$&');
  return COLOUR.test(given) ? given : usual;
}

/** Takes from `given` each colour that is one, and the others from `usual`, which also says which there are. */
function completed(given: unknown, usual: unknown): unknown {
  if (typeof usual === 'string') return colour(given, usual);
  if (Array.isArray(usual)) return usual.map((each, place) => completed(Array.isArray(given) && given[place], each));
  const part = isRecord(given) ? given : {};
  return Object.fromEntries(Object.entries(usual as object).map(([key, each]) => [key, completed(part[key], each)]));
}

/** Records come from a server: a colour that one lacks is as in the dark palette. */
const completePalette = (colors: unknown) => completed(colors, darkPalette) as ThemeColors;

export const themeShape: Shape<ThemeInfo> = v.object({
  uid: v.union([idText, number]),
  version: orUsual(number, 0),
  colors: v.pipe(v.optional(v.unknown(), {}), v.transform(completePalette)),
  functions: orUsual(v.object({ notSupportS: ifGood(listOf(text)) }), {}),
  type: orUsual(v.picklist(['local', 'file']), 'local'),
});
