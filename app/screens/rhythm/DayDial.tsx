import { CircleView } from '../../components/dial/CircleView';
import { DialButton, DialPlace } from '../../components/dial/DialButton';
import { Label } from '../../components/look/Label';
import type { ViewOf } from '../../components/page/ScreenHost';
import type { RhythmPoint } from '../../core/home/homeTypes';
import { I18n } from '../../core/I18n';
import type { PictureName } from '../../core/theme/pictures';
import { DAY, NIGHT_MARGIN } from '../../mesh/rhythm/astro';
import { umbrixCaclDynamic } from '../../mesh/rhythm/rhythmLight';
import { lightColour } from './lightColours';
import { handlesOf, handleText, POINT_NAMES, RANGES, timesAt } from './points';
import type { RhythmNew } from './RhythmNew';

const PICTURES: readonly PictureName[] = [
  'QX_ICON_RC_NORMAL',
  'QX_ICON_ZW_NORMAL',
  'QX_ICON_RL_NORMAL',
  'QX_ICON_YM_NORMAL',
];

const STEP_MINUTES = 10;

/** The points as they will be when the handles are let go where they are. */
function pointsAt(points: readonly RhythmPoint[], handles: readonly number[]) {
  const times = new Map(handles.flatMap((minute, handle) => timesAt(handle, minute)));
  return points.map((point, at) => ({ ...point, time: times.get(at) ?? point.time }));
}

/** The day as a ring in the light that the rhythm gives, with a handle for each time that can be set. */
export function DayDial({ screen, state }: ViewOf<RhythmNew>) {
  const isRunning = state.progress !== undefined;
  const { points, sun } = screen;
  const colourAt = (handles: readonly number[]) => {
    const shown = pointsAt(points, handles);
    // Lamps reach a point a moment after its time; its handle shall have its light all the same.
    return (minute: number) => lightColour(umbrixCaclDynamic(shown, 60 * ((minute + NIGHT_MARGIN) % DAY), sun));
  };
  return (
    <DialPlace>
      {size => (
        <CircleView
          handles={handlesOf(points).map((value, at) => ({
            label: I18n.t(POINT_NAMES[at]),
            value,
            range: RANGES[at],
            picture: PICTURES[at],
          }))}
          min={0}
          max={DAY}
          step={STEP_MINUTES}
          size={size}
          marks="clock"
          format={handleText}
          colouring={colourAt}
          onRelease={screen.moveHandle}
          renderCenterView={(handles, dragged) =>
            dragged === undefined ? (
              <DialButton
                label={I18n.t('rhythm_tips2')}
                picture={isRunning ? 'XUNHUAN_ICON' : 'QX_ICON_YANSHI'}
                checked={isRunning}
                dialSize={size}
                progress={state.progress}
                onPress={screen.test}
              />
            ) : (
              <>
                <Label colour="muted">{I18n.t(POINT_NAMES[dragged])}</Label>
                <Label kind="figure">{handleText(handles[dragged])}</Label>
              </>
            )
          }
        />
      )}
    </DialPlace>
  );
}
