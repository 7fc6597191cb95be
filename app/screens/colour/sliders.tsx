import { cct2color } from '../../components/colour/CIE1931/blackBody';
import { ChoiceGrid } from '../../components/lists/ChoiceGrid';
import { hasFiles } from '../../components/look/Picture';
import { BleUtil } from '../../core/ble/BleUtil';
import { I18n } from '../../core/I18n';
import { degreesText, percentText } from '../../core/numberTexts';
import type { DuvScale, WhiteScale } from '../../core/products/whiteLight';
import { FINAL, MOVING } from './lamp';
import { SliderPanel, type StepPictures } from './SliderPanel';

type Props = {
  /** Missing while nobody knows it. */
  value?: number;
  disabled?: boolean;
  /** The light is set in another way at present. */
  isIdle?: boolean;
  /** Told `MOVING` values and the `FINAL` one. */
  onChange: (value: number, type: number) => void;
};

const handlers = (onChange: Props['onChange']) => ({
  onMove: (value: number) => onChange(value, MOVING),
  onRelease: (value: number) => onChange(value, FINAL),
});

export const LevelSlider = ({ value, disabled, onChange, fill, min = 0 }: Props & { fill?: string; min?: number }) => (
  <SliderPanel
    label={I18n.t('brightness')}
    value={value}
    disabled={disabled}
    min={min}
    max={100}
    fill={fill}
    format={percentText}
    stepNames={['step_dimmer', 'step_brighter']}
    stepPictures={hasFiles() ? ['CONTROL_BRIGH_ICON_DARK', 'CONTROL_BRIGH_ICON_BRIGHT'] : undefined}
    entry={I18n.t('level_tips1')}
    {...handlers(onChange)}
  />
);

const HUES = ['#ff0000', '#ffff00', '#00ff00', '#00ffff', '#0000ff', '#ff00ff', '#ff0000'];

/** In degrees. */
export const HueSlider = ({ value, isIdle, onChange, onEnter }: Props & { onEnter?: (hue: number) => void }) => (
  <SliderPanel
    label={I18n.t('hue')}
    isIdle={isIdle}
    value={value}
    min={0}
    max={360}
    format={degreesText}
    stepNames={['step_hue_back', 'step_hue_on']}
    entry={I18n.t('hue_tips1')}
    onEnter={onEnter}
    colours={HUES}
    thumb={hue => BleUtil.hslToRgb((hue / 360) * 65535)}
    {...handlers(onChange)}
  />
);

const STOPS = Array.from({ length: 9 }, (_, index) => index / 8);

/** What a slider of colour temperatures runs through. */
const trackOf = ({ min, max, toKelvin }: WhiteScale) =>
  STOPS.map(share => cct2color(toKelvin(min + share * (max - min))));

/** Colour temperature as this kind of lamp counts it, with the coldest light at the left when mirrored. */
export function WhiteSlider({
  value,
  isIdle,
  onChange,
  scale,
  mirrored,
  stepPictures,
}: Props & { scale: WhiteScale; mirrored?: boolean; stepPictures?: StepPictures }) {
  const { min, max, step, format, toKelvin, read, presets } = scale;
  if (presets) {
    return (
      <ChoiceGrid
        columns={3}
        choices={presets.map(kelvin => ({
          key: kelvin,
          name: format(kelvin),
          colour: cct2color(kelvin),
          isChecked: !isIdle && kelvin === value,
        }))}
        onPress={kelvin => onChange(kelvin, FINAL)}
      />
    );
  }
  const colours = trackOf(scale);
  return (
    <SliderPanel
      label={I18n.t('temperature_adjust')}
      value={value}
      min={min}
      max={max}
      step={step}
      mirrored={mirrored}
      isIdle={isIdle}
      stepNames={['step_warmer', 'step_cooler']}
      stepPictures={stepPictures}
      format={format}
      entry={I18n.t('temperature_tips1')}
      read={read}
      colours={mirrored ? colours.reverse() : colours}
      thumb={shown => cct2color(toKelvin(shown))}
      {...handlers(onChange)}
    />
  );
}

/** How far the light lies from the line of white, towards green or towards pink. */
export const DuvSlider = ({ value, isIdle, onChange, scale }: Props & { scale: DuvScale }) => (
  <SliderPanel
    label={I18n.t('duv')}
    value={value}
    isIdle={isIdle}
    min={scale.min}
    max={scale.max}
    step={scale.step}
    falls={scale.falls}
    colours={scale.colours}
    stepPictures={['CONTROL_OTC_ICON_DOWN', 'CONTROL_OTC_ICON_UP']}
    title={I18n.t('duv')}
    format={scale.format}
    {...handlers(onChange)}
  />
);
