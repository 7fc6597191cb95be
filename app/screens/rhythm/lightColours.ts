import { cct2color } from '../../components/colour/CIE1931/blackBody';
import { mix } from '../../components/look/palette';
import type { RhythmPoint } from '../../core/home/homeTypes';

/** In kelvin, a little further apart than most lamps reach, so that warm and cold can be told on a screen. */
const [WARMEST, COLDEST] = [2400, 8000];
const DARKNESS = '#1b2238';

export const tempColour = (percent: number) => cct2color(Math.round(WARMEST + ((COLDEST - WARMEST) * percent) / 100));

/** The eye sees a dim light brighter than it is. */
export const lightColour = ({ level, temp }: Pick<RhythmPoint, 'level' | 'temp'>) =>
  mix(tempColour(temp), DARKNESS, (level / 100) ** 0.6);
