import type { ReactNode } from 'react';
import { cct2color } from '../../../components/colour/CIE1931/blackBody';
import { CircleView } from '../../../components/dial/CircleView';
import { DialPlace } from '../../../components/dial/DialButton';
import { flatten, palette } from '../../../components/look/palette';
import { I18n } from '../../../core/I18n';
import { clockText } from '../../../core/numberTexts';

const DAY = 24 * 60;

/** Of the light at the horizon, and at its highest. */
const [LOW_SUN, HIGH_SUN] = [2000, 5000];

/** The points of a day, with their pictures in a list and on the dial. */
export const SUN_POINTS = [
  { label: 'sunrise', picture: 'QX_ICON_RC', node: 'QX_ICON_RC_NORMAL' },
  { label: 'noon', picture: 'QX_ICON_ZW', node: 'QX_ICON_ZW_NORMAL' },
  { label: 'sunset', picture: 'QX_ICON_RL', node: 'QX_ICON_RL_NORMAL' },
] as const;

function daylight([sunrise, , sunset]: readonly number[]) {
  const night = flatten(palette().track, palette().solidCard);
  return (minute: number) => {
    const share = (minute - sunrise) / (sunset - sunrise);
    const isDay = sunset > sunrise && share >= 0 && share <= 1;
    return isDay ? cct2color(LOW_SUN + (HIGH_SUN - LOW_SUN) * Math.sin(Math.PI * share)) : night;
  };
}

type Props = {
  /** Minutes of the day of sunrise, noon and sunset, as far as they are known. */
  times: readonly number[];
  renderCenterView: (dialSize: number) => ReactNode;
};

/** The sun's way on a 24-hour clock. It only shows. */
export const SunPathDial = ({ times, renderCenterView }: Props) => (
  <DialPlace>
    {size => (
      <CircleView
        handles={SUN_POINTS.slice(0, times.length).map(({ label, node }, at) => ({
          label: I18n.t(label),
          picture: node,
          value: times[at],
        }))}
        min={0}
        max={DAY}
        size={size}
        marks="clock"
        format={clockText}
        colouring={daylight}
        renderCenterView={() => renderCenterView(size)}
      />
    )}
  </DialPlace>
);
