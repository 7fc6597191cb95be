/*
 * Builds the cards and panels that show a lamp's power, level, white and colour and send changes
 * back to ColorControl. Unlike the lamp's 16 bit hue and saturation, the controls work in degrees
 * and percent, so small converters stand between them and the state. Each slider and the wheel
 * report a drag as MOVING and its end as FINAL, while grids send one finished choice. Most sliders
 * get no value until the level is known, which here serves as the sign that the lamp has answered.
 */
import { StyleSheet, View } from 'react-native';
import { Card } from '../../components/Card';
import { cct2color } from '../../components/CIE1931/blackBody';
import { type Hsl, xyz2RgbHex } from '../../components/CIE1931/CIE1931Util';
import { ColourWheel, type WheelColour } from '../../components/ColourWheel';
import { lampColour } from '../../components/lampColour';
import { Picture } from '../../components/Picture';
import { palette } from '../../components/palette';
import type { ViewOf } from '../../components/ScreenHost';
import { SwitchRow } from '../../components/Switch';
import { radius, space } from '../../components/style';
import { BleUtil } from '../../core/BleUtil';
import { I18n } from '../../core/I18n';
import { type DuvScale, type WhiteScale, whiteScale } from '../../core/whiteLight';
import { ChoiceGrid } from './ChoiceGrid';
import type { ColorControl } from './ColorControl';
import { colourPoints } from './colourPoints';
import { FINAL, MOVING } from './lamp';
import { SliderPanel } from './SliderPanel';

type Props = ViewOf<ColorControl>;

/**
 * Hue and saturation run from 0 to this 16 bit maximum, which stands for 360 degrees or for full
 * saturation.
 */
const FULL = 65535;

/** The lamp, lit as it is. */
export function PowerCard({ screen, state }: Props) {
  const { onOff, level, isCtl, isColoured, hsl, temperature, pid, cid } = state;
  const { field, muted } = palette();
  // The state holds the temperature as the scale shows it: toLamp turns it into the lamp's own
  // number for the colour, while format takes it as it is.
  const white = whiteScale(pid, cid);
  const light = lampColour({
    isHsl: isColoured,
    isCtl,
    hue: hsl.h,
    saturation: hsl.s,
    temperature: white.toLamp(temperature),
    pid,
    cid,
  });
  // Level 80 gives "80%" for a coloured lamp; one in white light has its temperature added after
  // two spaces.
  const note = [`${level}%`, ...(isCtl && !isColoured ? [white.format(temperature)] : [])].join('  ');
  // The halo widens with the level, from 4 px at 0 through 14 px at 80 to 16.5 px at 100. A dark
  // lamp gets the field colour and no halo.
  const orb = onOff
    ? { backgroundColor: light, boxShadow: `0 0 ${4 + (level ?? 0) / 8}px ${light}` }
    : { backgroundColor: field };
  // The note waits for the level as well as for the lamp being on, since without a level it would
  // read "undefined%".
  return (
    <Card>
      <SwitchRow
        label={I18n.t('on_off')}
        note={onOff && level !== undefined ? note : undefined}
        value={onOff}
        onChange={on => screen.turn(on)}
        picture={
          <View style={[styles.orb, orb]}>
            <Picture name={onOff ? 'LAMP_ON' : 'LAMP_ICON_BRIGHT_NOR'} size={28} colour={onOff ? '#10151c' : muted} />
          </View>
        }
      />
    </Card>
  );
}

/**
 * Level 0 is within the range, so the slider can go all the way down. Both handlers send the same
 * percent and differ in the type alone.
 */
export const LevelCard = ({ screen, state }: Props) => (
  <Card title={I18n.t('brightness_adjust')}>
    <SliderPanel
      label={I18n.t('brightness_adjust')}
      value={state.level}
      min={0}
      max={100}
      format={level => `${level}%`}
      entry={I18n.t('level_tips1')}
      onMove={level => screen.setLevel(level, MOVING)}
      onRelease={level => screen.setLevel(level, FINAL)}
    />
  </Card>
);

/**
 * Shares of the scale at which the track's colour is worked out. On a scale from 2000 to 6000 the
 * share 0.25 gives 3000, and toKelvin turns that into the kelvin that cct2color needs.
 */
const STOPS = [0, 0.125, 0.25, 0.375, 0.5, 0.625, 0.75, 0.875, 1];

/** What a slider runs through, from its left end. */
const trackOf = ({ min, max, toKelvin }: WhiteScale) =>
  STOPS.map(share => cct2color(toKelvin(min + share * (max - min))));

/** Colour temperature, and where the lamp can leave the line of white light also how far. */
export function WhitePanel({ screen, state, mirrored }: Props & { mirrored?: boolean }) {
  // The scale decides the control: a lamp with presets gets a grid of fixed whites, any other a
  // slider between min and max.
  const white = whiteScale(state.pid, state.cid);
  const { min, max, presets } = white;
  // Here the preset itself is the key, the checked value and what is sent, so for these lamps the
  // temperature in the state has to be in kelvin. A press has no drag before it and goes out as
  // FINAL at once.
  if (presets) {
    return (
      <ChoiceGrid
        columns={3}
        choices={presets.map(kelvin => ({
          key: kelvin,
          name: white.format(kelvin),
          colour: cct2color(kelvin),
          isChecked: kelvin === state.temperature,
        }))}
        onPress={kelvin => screen.setTemperature(kelvin, FINAL)}
      />
    );
  }
  // trackOf builds a new array on each render, which is why the reverse() below may turn it round
  // in place. A shared array would flip again with every render.
  const colours = trackOf(white);
  return (
    <SliderPanel
      label={I18n.t('temperature_adjust')}
      value={state.level === undefined ? undefined : state.temperature}
      min={min}
      max={max}
      step={white.step}
      mirrored={mirrored}
      format={white.format}
      entry={I18n.t('temperature_tips1')}
      colours={mirrored ? colours.reverse() : colours}
      thumb={value => cct2color(white.toKelvin(value))}
      onMove={value => screen.setTemperature(value, MOVING)}
      onRelease={value => screen.setTemperature(value, FINAL)}
    />
  );
}

/** How far the light lies from the line of white, towards green or towards pink. */
export function DuvPanel({ screen, state, duv }: Props & { duv: DuvScale }) {
  // Range, step, colours and wording come from the scale of the product; the panel adds only the
  // label and the rule that nothing is shown before the level is known.
  return (
    <SliderPanel
      label={I18n.t('duv')}
      value={state.level === undefined ? undefined : state.deltaUv}
      min={duv.min}
      max={duv.max}
      step={duv.step}
      colours={duv.colours}
      format={value => `${I18n.t('duv')} ${duv.format(value)}`}
      onMove={value => screen.setDeltaUv(value, MOVING)}
      onRelease={value => screen.setDeltaUv(value, FINAL)}
    />
  );
}

/** The steps of a desk lamp by their names. */
export const DuvPresetsCard = ({ screen, state, presets }: Props & { presets: readonly string[] }) => (
  <Card title={I18n.t('color_point')}>
    <ChoiceGrid
      columns={presets.length}
      choices={presets.map((name, index) => ({ key: index + 1, name, isChecked: index + 1 === state.deltaUv }))}
      onPress={step => screen.chooseDeltaUv(step)}
    />
  </Card>
);

/** The numbered colours near the present white. */
export function PointsCard({ screen, state }: Props) {
  // The points depend on the temperature, so moving the white slider can change the grid or empty
  // it, and then the card goes. The number of a point is its key and is what choosePoint gets.
  const points = colourPoints(state.temperature);
  if (points.length === 0) return null;
  return (
    <Card title={I18n.t('color_point')}>
      <ChoiceGrid
        columns={4}
        choices={points.map(({ number, x, y }) => ({
          key: number,
          name: String(number),
          colour: xyz2RgbHex(x, y),
          isChecked: number === state.point,
        }))}
        onPress={point => screen.choosePoint(point)}
      />
    </Card>
  );
}

/**
 * Seven stops, 60 degrees apart. Red stands at both ends because 0 and 360 degrees are the same
 * hue.
 */
const HUES = ['#ff0000', '#ffff00', '#00ff00', '#00ffff', '#0000ff', '#ff00ff', '#ff0000'];

const toDegrees = (hue16: number) => Math.round((hue16 / FULL) * 360);
/**
 * The way back from toDegrees, without rounding: 120 degrees gives 21845, and 1 degree about
 * 182.04.
 */
const toHue16 = (degrees: number) => (degrees / 360) * FULL;
/**
 * The wheel takes its saturation in percent, so the 16 bit value is converted here and turned back
 * by percentToLevel in WheelPanel.
 */
const onWheel = ({ h, s }: Hsl): WheelColour => ({ hue: toDegrees(h), saturation: BleUtil.level2Percent(s) });

export function WheelPanel({ screen, state }: Props) {
  // The wheel has no level of its own, so the present one is sent along with each colour; an
  // unknown level counts as 0.
  const toHsl = ({ hue, saturation }: WheelColour) => ({
    h: toHue16(hue),
    s: BleUtil.percentToLevel(saturation),
    l: BleUtil.percent2Level(state.level ?? 0),
  });
  return (
    <View style={styles.wheel}>
      <ColourWheel
        label={I18n.t('color_adjust')}
        value={onWheel(state.hsl)}
        onMove={colour => screen.setColour(toHsl(colour), MOVING)}
        onRelease={colour => screen.setColour(toHsl(colour), FINAL)}
      />
    </View>
  );
}

/** The hues in full colour. */
export function HuePanel({ screen, state }: Props) {
  // Saturation is sent as FULL whatever the light had before, so a pale colour becomes a strong
  // one as soon as this slider moves.
  const setHue = (hue: number, type: number) =>
    screen.setColour({ h: toHue16(hue), s: FULL, l: BleUtil.percent2Level(state.level ?? 0) }, type);
  // The slider works in whole degrees; the thumb converts its position to 16 bits again to show
  // the very hue that setHue would send.
  return (
    <SliderPanel
      label="RGB"
      value={state.level === undefined ? undefined : toDegrees(state.hsl.h)}
      min={0}
      max={360}
      format={hue => `${hue}°`}
      entry={I18n.t('hue_tips1')}
      colours={HUES}
      thumb={hue => BleUtil.hslToRgb(toHue16(hue))}
      onMove={hue => setHue(hue, MOVING)}
      onRelease={hue => setHue(hue, FINAL)}
    />
  );
}

/**
 * The orb is 52 wide around a picture of 28, which leaves 12 on each side; `round` and the
 * centring keep the picture in the middle of a disc.
 */
const styles = StyleSheet.create({
  orb: { width: 52, height: 52, borderRadius: radius.round, alignItems: 'center', justifyContent: 'center' },
  wheel: { alignSelf: 'center', width: 240, maxWidth: '100%', paddingVertical: space.l },
});
