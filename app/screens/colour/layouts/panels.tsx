/*
 * Builds the cards and panels with which a lamp's power, level, white and colour are set. Values
 * come from the state or the getters of ColorControl, are turned into percent and degrees for the
 * controls, and go back through the screen's setters in the lamp's numbers. The type that travels
 * with a change tells a value still being dragged, MOVING, from the one to keep, FINAL. A lamp
 * shows either colour or white, so the panels of the other kind, and both during a loop, are drawn
 * idle.
 */
import { StyleSheet, View } from 'react-native';
import { type Hsl, xyz2RgbHex } from '../../../components/colour/CIE1931/CIE1931Util';
import { ColourWheel, type WheelColour } from '../../../components/colour/ColourWheel';
import { glowLine } from '../../../components/colour/glow';
import { lampColour } from '../../../components/colour/lampColour';
import { SwitchRow } from '../../../components/controls/Switch';
import { Card } from '../../../components/lists/Card';
import { ChoiceGrid } from '../../../components/lists/ChoiceGrid';
import { palette } from '../../../components/look/palette';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import { I18n } from '../../../core/I18n';
import { degreesText, percentText } from '../../../core/numberTexts';
import { type DuvScale, whiteScale } from '../../../core/products/whiteLight';
import { LampDisc } from '../../common/cards/LampDisc';
import type { ColorControl } from '../ColorControl';
import { colourPoints } from '../colourPoints';
import { FINAL, MOVING } from '../lamp';
import type { StepPictures } from '../SliderPanel';
import { DuvSlider, HueSlider, LevelSlider, WhiteSlider } from '../sliders';

type Props = ViewOf<ColorControl>;

/**
 * Hue and saturation are counted in 16 bits: 65535 is the whole circle of hues, or full
 * saturation.
 */
const FULL = 65535;

/** The colour of the lamp's light; nothing while it is off. */
function lightOf({ onOff, isCtl, isColoured, hsl, white, pid, cid }: Props['state']) {
  // Callers rely on undefined for a dark lamp: LevelCard then fills its slider with the plain
  // track colour.
  if (!onOff) return undefined;
  // Before a colour is known, hue 0 and full saturation stand in, the same red that RED gives to
  // the pickers.
  return lampColour({
    isHsl: isColoured,
    isCtl,
    functionId: isColoured ? constant.ZQ_PROFILE_FUNCTION_ID_HSL : constant.ZQ_PROFILE_FUNCTION_ID_CTL,
    hue: hsl?.h ?? 0,
    saturation: hsl?.s ?? FULL,
    temperature: white?.temperature ?? 0,
    pid,
    cid,
  });
}

type PowerProps = Props & {
  /** The lamp has no level and no colours to tell. */
  isPlain?: boolean;
  /**
   * The switch then gets no value at all, instead of showing a lamp as on or off.
   */
  disabled?: boolean;
};

/** The lamp, lit as it is. */
export function PowerCard({ screen, state, isPlain, disabled }: PowerProps) {
  // With RED as the default a coloured lamp whose hue is not yet known is listed at 0 degrees, and
  // toDegrees has a number to work on.
  const { onOff, level, isCtl, isColoured, hsl = RED, pid, cid } = state;
  const { temperature } = screen;
  const values = [`${I18n.t('level')} ${percentText(level)}`];
  // Colour and white light take as many lines, so that the page stays where it is when one follows the other.
  if (isColoured) values.push(`${I18n.t('hue')} ${degreesText(toDegrees(hsl.h))}`);
  else if (isCtl && temperature !== undefined) {
    values.push(`${I18n.t('temperature')} ${whiteScale(pid, cid).format(temperature)}`);
  }
  // The values are told for a lamp that is on and not plain, one to a line; otherwise the row has
  // no note.
  return (
    <Card>
      <SwitchRow
        label={I18n.t('on_off')}
        note={onOff && !isPlain ? values.join('\n') : undefined}
        value={disabled ? undefined : onOff}
        disabled={disabled}
        onChange={on => screen.turn(on)}
        picture={<LampDisc picture={onOff ? 'LAMP_ON' : 'LAMP_OFF'} light={lightOf(state)} level={level} size={52} />}
      />
    </Card>
  );
}

export function LevelCard({ screen, state, disabled }: Props & { disabled?: boolean }) {
  // The glow needs a colour to start from, so it is drawn for a lit lamp only; an unknown level
  // glows as 0.
  const light = lightOf(state);
  return (
    <Card title={I18n.t('brightness_adjust')} picture="CONTROL_BRIGH_ICON_BRIGHT">
      <LevelSlider
        value={state.level}
        disabled={disabled}
        fill={light ? glowLine({ light, level: state.level ?? 0 }) : palette().track}
        onChange={(level, type) => screen.setLevel(level, type)}
      />
    </Card>
  );
}

// A lamp shows a colour, white light, or a loop through them.
export const isColourIdle = ({ isColoured, loop }: Props['state']) => !isColoured || loop !== undefined;
/**
 * Without a loop exactly one of the two tests is true: a coloured lamp has its white controls idle
 * and its colour controls live. The comparison is with undefined because loop 0 is a running loop
 * too, which a test for truth would miss.
 */
export const isWhiteIdle = ({ isColoured, loop }: Props['state']) => isColoured || loop !== undefined;

type WhiteProps = Props & {
  mirrored?: boolean;
  /** The light follows the slider gently. */
  fades?: boolean;
  stepPictures?: StepPictures;
};

/**
 * The value comes from the screen's own temperature, not from the state, and whiteScale of the
 * same product gives the slider its range. `fades` is passed on with each change, so it holds for
 * dragging and for release alike.
 */
export const WhitePanel = ({ screen, state, mirrored, fades, stepPictures }: WhiteProps) => (
  <WhiteSlider
    value={screen.temperature}
    scale={whiteScale(state.pid, state.cid)}
    isIdle={isWhiteIdle(state)}
    mirrored={mirrored}
    stepPictures={stepPictures}
    onChange={(temperature, type) => screen.setTemperature(temperature, type, fades)}
  />
);

/**
 * This slider goes idle together with WhitePanel, as the offset belongs to white light and means
 * nothing for a colour.
 */
export const DuvPanel = ({ screen, state, duv }: Props & { duv: DuvScale }) => (
  <DuvSlider
    value={screen.deltaUv}
    isIdle={isWhiteIdle(state)}
    scale={duv}
    onChange={(deltaUv, type) => screen.setDeltaUv(deltaUv, type)}
  />
);

/** The steps of a desk lamp by their names. */
export const DuvPresetsCard = ({ screen, presets, title }: Props & { presets: readonly string[]; title?: string }) => (
  <Card title={title}>
    <ChoiceGrid
      columns={presets.length}
      choices={presets.map((name, index) => ({ key: index + 1, name, isChecked: index + 1 === screen.deltaUv }))}
      onPress={step => screen.chooseDeltaUv(step)}
    />
  </Card>
);

/** The numbered colours near the present white. */
export function PointsCard({ screen, state }: Props) {
  // An unknown temperature is looked up as 0. Where there are no points near it the whole card
  // goes, title included.
  const points = colourPoints(screen.temperature ?? 0);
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
 * Turns 43690 into 240 and 65535 into 360. One degree covers about 182 steps of the lamp, so
 * rounding can move a hue by up to half a degree on the way back.
 */
export const toDegrees = (hue16: number) => Math.round((hue16 / FULL) * 360);

/** A colour at the level that the lamp has. */
export const atLevel = ({ level = 0 }: Props['state'], { hue, saturation }: WheelColour): Hsl => ({
  h: (hue / 360) * FULL,
  s: BleUtil.percentToLevel(saturation),
  l: BleUtil.percent2Level(level),
});

/** Until a colour is known the pickers begin at red. */
export const RED: Hsl = { h: 0, s: FULL, l: FULL };

/**
 * The default takes over while no colour is known, which puts the wheel's mark at hue 0 and full
 * saturation.
 */
const onWheel = ({ h, s } = RED): WheelColour => ({ hue: toDegrees(h), saturation: BleUtil.level2Percent(s) });

/**
 * The wheel chooses hue and saturation only; atLevel adds the level that the lamp has, so a drag
 * across the wheel leaves the brightness alone. Each move goes out as MOVING and the release as
 * FINAL.
 */
export const WheelPanel = ({ screen, state }: Props) => (
  <View style={styles.wheel}>
    <ColourWheel
      label={I18n.t('color_adjust')}
      value={onWheel(state.hsl)}
      isIdle={isColourIdle(state)}
      onMove={colour => screen.setColour(atLevel(state, colour), MOVING)}
      onRelease={colour => screen.setColour(atLevel(state, colour), FINAL)}
    />
  </View>
);

/** The hues in full colour; one that is typed in stays as pale as the light is, and with `staysPale` all do. */
export function HuePanel({ screen, state, staysPale }: Props & { staysPale?: boolean }) {
  // Taken from the present light, or full while none is known. A light at 40 percent saturation
  // stays at 40 when a hue is typed in, but goes to 100 when the slider is dragged without
  // `staysPale`.
  const { saturation } = onWheel(state.hsl);
  return (
    <HueSlider
      value={state.hsl && toDegrees(state.hsl.h)}
      isIdle={isColourIdle(state)}
      onChange={(hue, type) =>
        screen.setColour(atLevel(state, { hue, saturation: staysPale ? saturation : 100 }), type)
      }
      onEnter={hue => screen.setColour(atLevel(state, { hue, saturation }), FINAL)}
    />
  );
}

const styles = StyleSheet.create({
  wheel: { alignSelf: 'center', width: 272, maxWidth: '100%' },
});
