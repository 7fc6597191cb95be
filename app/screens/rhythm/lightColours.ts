import { mix } from '../../components/look/palette';
import type { RhythmPoint } from '../../core/home/homeTypes';

/** Further apart than the whites of a lamp, so that they can be told on a screen. */
const [WARM, NEUTRAL, COLD] = ['#ffa040', '#fff0d4', '#b5dcff'];
const DARKNESS = '#161f3d';

export const tempColour = (percent: number) =>
  percent < 50 ? mix(NEUTRAL, WARM, percent / 50) : mix(COLD, NEUTRAL, percent / 50 - 1);

/** The eye sees a dim light brighter than it is. */
export const lightColour = ({ level, temp }: Pick<RhythmPoint, 'level' | 'temp'>) =>
  mix(tempColour(temp), DARKNESS, (level / 100) ** 0.6);
