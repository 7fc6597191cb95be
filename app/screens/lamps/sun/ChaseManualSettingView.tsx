/*
 * Draws the page where a light that follows the sun is set by hand: a switch for manual mode, a
 * card for each of its two axes, the special modes and the rotational speed. The settings are read
 * from screen.values.now, while the state holds the special mode and whether the speed wheel is
 * open. The controls hand what the user does to methods of the screen, and the view holds no state
 * of its own.
 */
import { StyleSheet, View } from 'react-native';
import { PictureButton } from '../../../components/controls/Button';
import { SwitchRow } from '../../../components/controls/Switch';
import { WheelSheet } from '../../../components/dialogs/WheelSheet';
import { Card } from '../../../components/lists/Card';
import { ChoiceGrid } from '../../../components/lists/ChoiceGrid';
import { Row } from '../../../components/lists/Row';
import { space } from '../../../components/look/style';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { countText, degreesText, UNKNOWN } from '../../../core/numberTexts';
import type { PictureName } from '../../../core/theme/pictures';
import { SliderPanel } from '../../colour/SliderPanel';
import { type Axis, axes, type ChaseManualSetting, TOP_SPEED } from './ChaseManualSetting';

/**
 * AxisCard looks up this table and axes with the same key, so the keys here have to be those of
 * Axis.
 */
const AXIS_LOOKS = {
  horizontal: { label: 'horizontal_angles', toMax: 'CONTROL_CURTAIN_ICON_ON', toZero: 'CONTROL_CURTAIN_ICON_OFF' },
  pitch: { label: 'pitch_angle', toMax: 'CONTROL_CURTAIN_ICON_UP', toZero: 'CONTROL_CURTAIN_ICON_DOWN' },
} as const;

/** As the light numbers them. */
const SPECIAL_MODES = [
  [1, 'wind_mode'],
  [2, 'anti_dust_mode'],
] as const;

/**
 * Positions on the wheel count from 0 and speeds from 1: position 0 reads 1, and the last position
 * reads TOP_SPEED.
 */
const SPEED_WHEEL = { unit: '', step: 1, count: TOP_SPEED, entry: (position: number) => String(position + 1) };

/**
 * While isManual is false or not yet known, the cards for axes, modes and speed are left out; the
 * wheel sheet depends on isChoosingSpeed alone. It opens at nearestSpeed, so it has a position
 * even where the row shows UNKNOWN. A nearest speed of 7 opens it at position 6, and confirming
 * that sets 7 again.
 */
export function ChaseManualSettingView({ screen, state }: ViewOf<ChaseManualSetting>) {
  const { isManual, speed } = screen.values.now;
  return (
    <Page title={I18n.t('more_setting')}>
      <Card>
        <SwitchRow label={I18n.t('manual_mode')} value={isManual} onChange={screen.setManual} />
      </Card>
      {isManual && (
        <>
          <AxisCard screen={screen} axis="horizontal" />
          <AxisCard screen={screen} axis="pitch" />
          <Card>
            <ChoiceGrid
              columns={SPECIAL_MODES.length}
              choices={SPECIAL_MODES.map(([key, text]) => ({
                key,
                name: I18n.t(text),
                isRunning: key === state.specialMode,
              }))}
              onPress={screen.startSpecialMode}
            />
            <Row
              label={I18n.t('rotational_speed_setting')}
              value={speed === undefined ? UNKNOWN : countText(speed, TOP_SPEED)}
              onPress={() => screen.setState({ isChoosingSpeed: true })}
            />
          </Card>
        </>
      )}
      {state.isChoosingSpeed && (
        <WheelSheet
          title={I18n.t('rotational_speed_setting')}
          wheels={[SPEED_WHEEL]}
          value={screen.nearestSpeed - 1}
          onConfirm={position => screen.setSpeed(position + 1)}
          onClose={() => screen.setState({ isChoosingSpeed: false })}
        />
      )}
    </Page>
  );
}

/**
 * The slider sends its angle on release, and the outer buttons send the two ends of the same
 * range, max and 0, through the same turn method.
 */
function AxisCard({ screen, axis }: { screen: ChaseManualSetting; axis: Axis }) {
  const { max } = axes[axis];
  const { label, toMax, toZero } = AXIS_LOOKS[axis];
  const name = I18n.t(label);
  // Both cards have a stop button, so the label names the axis as well as the action.
  const button = (action: string, picture: PictureName, onPress: () => void) => (
    <PictureButton label={`${name}, ${action}`} picture={picture} onPress={onPress} pulses />
  );
  return (
    <Card title={name}>
      <SliderPanel
        label={name}
        value={screen.values.now[axis]}
        min={0}
        max={max}
        format={degreesText}
        onRelease={degrees => screen.turn(axis, degrees)}
      />
      <View style={styles.buttons}>
        {button(degreesText(max), toMax, () => screen.turn(axis, max))}
        {button(I18n.t('stop'), 'CONTROL_CURTAIN_ICON_STOP', () => screen.stop(axis))}
        {button(degreesText(0), toZero, () => screen.turn(axis, 0))}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', justifyContent: 'space-evenly', paddingVertical: space.xs },
});
