import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TimePicker } from '../../components/controls/TimePicker';
import { Touch } from '../../components/controls/Touch';
import { CircleView } from '../../components/dial/CircleView';
import { DialogButtons } from '../../components/dialogs/ConfirmDialog';
import { Dialog } from '../../components/dialogs/Dialog';
import { Card } from '../../components/lists/Card';
import { Row, RowContent, rowName, rowStyle } from '../../components/lists/Row';
import { Label } from '../../components/look/Label';
import { Picture } from '../../components/look/Picture';
import { palette } from '../../components/look/palette';
import { radius, space } from '../../components/look/style';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import { clockText, percentText, UNKNOWN } from '../../core/numberTexts';
import { BEDTIME, DAY, MIDDAY } from '../../mesh/rhythm/astro';
import { FINAL, MOVING } from '../colour/lamp';
import { EditorPage, PointSlider, RhythmSwitch } from './EditorPage';
import { tempColour } from './lightColours';
import { bedtimeOf, nightHours, POINT_NAMES } from './points';
import type { Rhythm } from './Rhythm';

type Props = ViewOf<Rhythm>;

const NOTES = ['rhythm_tips1', 'rhythm_tips8', 'rhythm_tips9'] as const;

export function RhythmView({ screen, state }: Props) {
  const test = { label: I18n.t('rhythm_tips2'), note: I18n.t('rhythm_tips3') };
  return (
    <EditorPage
      screen={screen}
      footer={
        <Card>
          <Touch label={rowName(test)} onPress={screen.test} pulses style={rowStyle}>
            <RowContent {...test} picture="XUNHUAN_ICON" />
          </Touch>
          <RhythmSwitch screen={screen} />
        </Card>
      }
    >
      <Card>
        <Day screen={screen} state={state} />
        <PointSlider screen={screen} of="level" />
        {state.selected === BEDTIME && (
          <Row label={I18n.t('time')} value={screen.points[BEDTIME].time} onPress={() => screen.open('point')} />
        )}
      </Card>
      {NOTES.map(note => (
        <Label key={note} kind="note" colour="muted" style={styles.note}>
          {I18n.t(note).trim()}
        </Label>
      ))}
      {state.dialog === 'point' && <BedtimeSheet screen={screen} />}
    </EditorPage>
  );
}

/** The markers go round as the sun does, seen from the middle. */
const MARKERS = [
  { picture: 'JELV_1_ICON', x: -106, y: 0 },
  { picture: 'JELV_2_ICON', x: 0, y: -110 },
  { picture: 'JELV_3_ICON', x: 106, y: 0 },
  { picture: 'JELV_4_ICON', x: 84, y: 100 },
  { picture: 'JELV_5_ICON', x: 0, y: 116 },
] as const;

/** The gap at the bottom of the dial, in degrees. */
const GAP = 115;

/** The five points of the day around the dial that sets the colour temperature of the selected one. */
function Day({ screen, state: { selected, position } }: Props) {
  const { points, sun } = screen;
  const { accent, onAccent, field } = palette();
  const bySun = (minute: number) => (position ? clockText(minute) : UNKNOWN);
  const times = [bySun(sun.sunRiseTime), clockText(MIDDAY), bySun(sun.sunSetTime), points[BEDTIME].time];
  return (
    <View style={styles.day}>
      <CircleView
        key={selected}
        handles={[{ label: I18n.t('temperature'), value: points[selected].temp }]}
        min={0}
        max={100}
        angle={GAP}
        size={144}
        format={percentText}
        colouring={() => tempColour}
        onMove={temp => screen.setTemp(temp, MOVING)}
        onRelease={temp => screen.setTemp(temp, FINAL)}
        renderCenterView={([temp]) => (
          <>
            <Label kind="title">{percentText(temp)}</Label>
            <Label kind="note" colour="muted" style={styles.inGap}>
              {I18n.t('temperature')}
            </Label>
          </>
        )}
      />
      {MARKERS.map(({ picture, x, y }, at) => {
        const isSelected = at === selected;
        const name = I18n.t(POINT_NAMES[at]);
        const text = times[at] ? `${name}\n(${times[at]})` : name;
        return (
          <Touch
            key={picture}
            label={text}
            role="radio"
            checked={isSelected}
            onPress={() => screen.select(at)}
            style={[styles.marker, { transform: [{ translateX: x }, { translateY: y }] }]}
          >
            <View style={[styles.disc, { backgroundColor: isSelected ? accent : field }]}>
              <Picture name={`${picture}_${isSelected ? 'PRE' : 'NOR'}`} colour={isSelected ? onAccent : undefined} />
            </View>
            <Label kind="note" colour={isSelected ? 'text' : 'muted'} style={styles.centred}>
              {text}
            </Label>
          </Touch>
        );
      })}
    </View>
  );
}

/** The wheels turn a draft. */
function BedtimeSheet({ screen }: Pick<Props, 'screen'>) {
  const bedtime = bedtimeOf(screen.points) % DAY;
  const [time, setTime] = useState({ hour: Math.trunc(bedtime / 60), minute: bedtime % 60 });
  const [hours] = useState(() => nightHours(screen.sun, time.hour));
  const title = I18n.t('sleep_model');
  return (
    <Dialog title={title} onClose={screen.close} atBottom>
      <View style={styles.wheels}>
        <TimePicker label={title} hours={hours} {...time} onChange={(hour, minute) => setTime({ hour, minute })} />
      </View>
      <DialogButtons onConfirm={() => screen.setBedtime(60 * time.hour + time.minute)} onClose={screen.close} />
    </Dialog>
  );
}

const MARKER = 76;

const styles = StyleSheet.create({
  note: { paddingHorizontal: space.l },
  day: { height: 320, justifyContent: 'center' },
  marker: {
    position: 'absolute',
    left: '50%',
    top: '50%',
    width: MARKER,
    minHeight: MARKER,
    margin: -MARKER / 2,
    alignItems: 'center',
    gap: 2,
  },
  disc: { width: 36, height: 36, alignItems: 'center', justifyContent: 'center', borderRadius: radius.round },
  centred: { textAlign: 'center' },
  inGap: { position: 'absolute', top: 62, width: 120, textAlign: 'center' },
  wheels: { paddingHorizontal: space.xxl },
});
