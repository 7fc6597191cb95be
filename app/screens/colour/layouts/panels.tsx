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
import { percentText } from '../../../core/numberTexts';
import { type DuvScale, whiteScale } from '../../../core/products/whiteLight';
import { LampDisc } from '../../common/cards/LampDisc';
import type { ColorControl } from '../ColorControl';
import { colourPoints } from '../colourPoints';
import { FINAL, MOVING } from '../lamp';
import { DuvSlider, HueSlider, LevelSlider, WhiteSlider } from '../sliders';

type Props = ViewOf<ColorControl>;

/** The colour of the lamp's light; nothing while it is off. */
function lightOf({ onOff, isCtl, isColoured, hsl, temperature, pid, cid }: Props['state']) {
  if (!onOff) return undefined;
  return lampColour({
    isHsl: isColoured,
    isCtl,
    functionId: isColoured ? constant.ZQ_PROFILE_FUNCTION_ID_HSL : constant.ZQ_PROFILE_FUNCTION_ID_CTL,
    hue: hsl.h,
    saturation: hsl.s,
    temperature: whiteScale(pid, cid).toLamp(temperature),
    pid,
    cid,
  });
}

/** The lamp, lit as it is. */
export function PowerCard({ screen, state }: Props) {
  const { onOff, level, isCtl, isColoured, temperature, pid, cid } = state;
  const values = [
    `${I18n.t('level')} ${percentText(level)}`,
    ...(isCtl && !isColoured ? [`${I18n.t('temperature')} ${whiteScale(pid, cid).format(temperature)}`] : []),
  ];
  return (
    <Card>
      <SwitchRow
        label={I18n.t('on_off')}
        note={onOff ? values.join('\n') : undefined}
        value={onOff}
        onChange={on => screen.turn(on)}
        picture={<LampDisc picture={onOff ? 'LAMP_ON' : 'LAMP_OFF'} light={lightOf(state)} level={level} size={52} />}
      />
    </Card>
  );
}

export function LevelCard({ screen, state }: Props) {
  const light = lightOf(state);
  return (
    <Card title={I18n.t('brightness_adjust')}>
      <LevelSlider
        value={state.level}
        fill={light ? glowLine({ light, level: state.level ?? 0 }) : palette().track}
        onChange={(level, type) => screen.setLevel(level, type)}
      />
    </Card>
  );
}

// A lamp shows a colour, white light, or a loop through them.
export const isColourIdle = ({ isColoured, loop }: Props['state']) => !isColoured || loop !== undefined;
const isWhiteIdle = ({ isColoured, loop }: Props['state']) => isColoured || loop !== undefined;

/** Before the lamp has told its level, the others are mere guesses. */
const known = ({ level }: Props['state'], value: number) => (level === undefined ? undefined : value);

export const WhitePanel = ({ screen, state, mirrored }: Props & { mirrored?: boolean }) => (
  <WhiteSlider
    value={known(state, state.temperature)}
    scale={whiteScale(state.pid, state.cid)}
    isIdle={isWhiteIdle(state)}
    mirrored={mirrored}
    onChange={(temperature, type) => screen.setTemperature(temperature, type)}
  />
);

export const DuvPanel = ({ screen, state, duv }: Props & { duv: DuvScale }) => (
  <DuvSlider
    value={known(state, state.deltaUv)}
    isIdle={isWhiteIdle(state)}
    scale={duv}
    onChange={(deltaUv, type) => screen.setDeltaUv(deltaUv, type)}
  />
);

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

const FULL = 65535;
export const toDegrees = (hue16: number) => Math.round((hue16 / FULL) * 360);

/** A colour at the level that the lamp has. */
export const atLevel = ({ level = 0 }: Props['state'], { hue, saturation }: WheelColour): Hsl => ({
  h: (hue / 360) * FULL,
  s: BleUtil.percentToLevel(saturation),
  l: BleUtil.percent2Level(level),
});

const onWheel = ({ h, s }: Hsl): WheelColour => ({ hue: toDegrees(h), saturation: BleUtil.level2Percent(s) });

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
  const { saturation } = onWheel(state.hsl);
  return (
    <HueSlider
      value={known(state, toDegrees(state.hsl.h))}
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
