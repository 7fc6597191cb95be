import { I18n } from '../../../core/I18n';
import type { TextKey } from '../../../i18n/en';

/**
 * How a driver is wired. It reports two maps of equal length, the factory's and the one in use, each with the output of
 * every channel. A white driver has a cold and a warm channel, a dimmer only one.
 */
export type Wiring = { pins: readonly number[]; isWhite: boolean };

const COLOURS: TextKey[] = ['wiring_mode_tip5', 'wiring_mode_tip6', 'wiring_mode_tip7'];

/** The choices by the length of a report. */
const choices: Record<number, { white: TextKey[]; dimmer: TextKey[] } | undefined> = {
  4: { white: ['wiring_mode_tip1', 'wiring_mode_tip2'], dimmer: ['wiring_mode_tip3', 'wiring_mode_tip4'] },
  10: {
    white: ['wiring_mode_tip8', 'wiring_mode_tip9', ...COLOURS],
    dimmer: ['wiring_mode_tip3', 'wiring_mode_tip4', ...COLOURS],
  },
};

/** None for a driver whose report can't be understood. */
export const wiringNames = ({ pins, isWhite }: Wiring) =>
  (choices[pins.length]?.[isWhite ? 'white' : 'dimmer'] ?? []).map(I18n.t);

/** Cold and warm each have a choice of five outputs. */
export const isWiredByChannel = ({ pins, isWhite }: Wiring) => isWhite && pins.length === 10;

const mapsOf = ({ pins }: Wiring) => [pins.slice(0, pins.length / 2), pins.slice(pins.length / 2)];

/** The choice in use, for the cold or the warm channel where they have one each. */
export function readWiring(wiring: Wiring, isCool: boolean): number | undefined {
  const [factory, used] = mapsOf(wiring);
  if (factory.length === 2) return factory.every((output, channel) => output === used[channel]) ? 0 : 1;
  const choice = wiring.isWhite ? factory.indexOf(used[isCool ? 0 : 1]) : used.indexOf(factory[0]);
  return choice === -1 ? undefined : choice;
}

/** The map to send for a choice. It holds every output once. */
export function wiringMap(wiring: Wiring, isCool: boolean, choice: number): number[] {
  const [factory, used] = mapsOf(wiring);
  const chosen = factory[choice];
  if (!isWiredByChannel(wiring)) {
    return factory.map((output, place) => (place === 0 ? chosen : place === choice ? factory[0] : output));
  }
  const [own, other] = isCool ? used : [used[1], used[0]];
  // A channel that loses its output takes the one that has become free
  const kept = [other, own, ...factory].find(output => output !== chosen) ?? other;
  return [...new Set([...(isCool ? [chosen, kept] : [kept, chosen]), ...factory])];
}
