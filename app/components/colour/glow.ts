import { channels, hexOf, mix, palette } from '../look/palette';

/** The colour of a light as "#rrggbb", and its brightness in percent. */
export type Glow = { light: string; level: number };

/** Channels that lie closer together look white. */
const NEARLY_WHITE = 90;
const [AMBER, SKY] = ['#ffab40', '#8ec5ff'];

/** A light as paint. White would be grey on a dark card and lost on a white one: it leans to amber or to the sky. */
function paintOf(light: string): string {
  const [red, green, blue] = channels(light);
  if (Math.max(red, green, blue) - Math.min(red, green, blue) > NEARLY_WHITE) return light;
  const warmth = Math.min(Math.max((red - blue) / 48, 0), 1);
  return mix(mix(AMBER, SKY, warmth < 0.4 ? 0 : 1), light, 0.35 + 0.3 * Math.abs(warmth - 0.4));
}

/** The same hue with half of its white taken out, and a little darker. */
function deepen(colour: string) {
  const [red, green, blue] = channels(colour);
  const white = Math.min(red, green, blue) / 2;
  return hexOf([red, green, blue].map(channel => (0.9 * 255 * (channel - white)) / (255 - white)));
}

/** From the least share at 1 % to the greatest at 100 %. */
const byLevel = (level: number, least: number, most: number) => least + ((most - least) * level) / 100;

/** The ground of a card whose lamp is lit; texts on it have the full colour. */
export function glowGround({ light, level }: Glow): string {
  const { isDark, solidCard } = palette();
  return mix(paintOf(light), solidCard, isDark ? byLevel(level, 0.1, 0.3) : byLevel(level, 0.12, 0.36));
}

/** For what is as thin as a slider's track: on a light card it needs a deeper shade. */
export const glowLine = (glow: Glow) => (palette().isDark ? glowColour(glow) : deepen(paintOf(glow.light)));

/** The light itself, as strong as it shines. */
export const glowColour = ({ light, level }: Glow) => mix(paintOf(light), palette().solidCard, byLevel(level, 0.6, 1));
