import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CircleView } from '../../components/controls/CircleView';
import { ProgressRing } from '../../components/controls/Progress';
import { Touch } from '../../components/controls/Touch';
import { Label } from '../../components/look/Label';
import { Picture } from '../../components/look/Picture';
import { palette } from '../../components/look/palette';
import { radius, space } from '../../components/look/style';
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
const LARGEST = 320;
/** What the ring and the hours take of the dial's width. */
const AROUND_CENTRE = 168;

/** The points as they will be when the handles are let go where they are. */
function pointsAt(points: readonly RhythmPoint[], handles: readonly number[]) {
  const times = new Map(handles.flatMap((minute, handle) => timesAt(handle, minute)));
  return points.map((point, at) => ({ ...point, time: times.get(at) ?? point.time }));
}

/** The day as a ring in the light that the rhythm gives, with a handle for each time that can be set. */
export function DayDial({ screen, state }: ViewOf<RhythmNew>) {
  const [size, setSize] = useState(LARGEST);
  const { points, sun } = screen;
  const colourAt = (handles: readonly number[]) => {
    const shown = pointsAt(points, handles);
    // Lamps reach a point a moment after its time; its handle shall have its light all the same.
    return (minute: number) => lightColour(umbrixCaclDynamic(shown, 60 * ((minute + NIGHT_MARGIN) % DAY), sun));
  };
  return (
    <View
      style={styles.place}
      onLayout={({ nativeEvent: { layout } }) => layout.width && setSize(Math.min(layout.width, LARGEST))}
    >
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
            <LoopTest size={size - AROUND_CENTRE} progress={state.progress} onPress={screen.test} />
          ) : (
            <>
              <Label colour="muted">{I18n.t(POINT_NAMES[dragged])}</Label>
              <Label kind="figure">{handleText(handles[dragged])}</Label>
            </>
          )
        }
      />
    </View>
  );
}

function LoopTest({ size, progress, onPress }: { size: number; progress?: number; onPress: () => void }) {
  const label = I18n.t('rhythm_tips2');
  const isRunning = progress !== undefined;
  return (
    <View style={{ width: size, height: size }}>
      {isRunning && (
        <View style={StyleSheet.absoluteFill}>
          <ProgressRing label={label} value={progress} size={size} thickness={4} text="" />
        </View>
      )}
      <Touch
        label={label}
        checked={isRunning}
        onPress={onPress}
        style={[styles.test, { backgroundColor: palette().field }]}
      >
        <Picture name={isRunning ? 'XUNHUAN_ICON' : 'QX_ICON_YANSHI'} size={40} colour={palette().accent} />
        <Label kind="note" style={styles.name}>
          {label}
        </Label>
      </Touch>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { marginVertical: space.m, marginHorizontal: space.s },
  test: {
    flex: 1,
    margin: space.s,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    borderRadius: radius.round,
  },
  name: { textAlign: 'center' },
});
