/*
 * Draws the status page of a light that follows the sun: a dial of the day with the demonstration
 * button in its middle, the time and place, and a card of angles. That last card lists the planned
 * points of the day while the light runs its demonstration, and otherwise the angles it has told.
 * Data comes from the state and fields of the screen, and presses go back to its methods.
 */
import { Button } from '../../../components/controls/Button';
import { DialButton } from '../../../components/dial/DialButton';
import { Card } from '../../../components/lists/Card';
import { Row } from '../../../components/lists/Row';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { clockText, UNKNOWN } from '../../../core/numberTexts';
import type { ChaseSetting, RunPoint } from './ChaseSetting';
import { SUN_POINTS, SunPathDial } from './SunPathDial';

const DECIMALS = 6;

/**
 * Asks for undefined and not for a falsy value, because 0 is a real angle: it reads 0.000000°, and
 * 12.5 reads 12.500000°.
 */
const angleText = (degrees?: number) => (degrees === undefined ? UNKNOWN : `${degrees.toFixed(DECIMALS)}°`);

/**
 * isDemo comes from the light's answers but progress from a timer of the screen, so the ring can
 * already stand at 0 while the button still offers to start. A progress of 50 percent reaches the
 * dial as 0.5.
 */
export function ChaseSettingView({ screen, state: { isDemo, angles, plan, progress } }: ViewOf<ChaseSetting>) {
  return (
    <Page
      title={screen.params.name}
      footer={<Button kind="plain" label={I18n.t('restore_initial_state')} pulses onPress={screen.reset} />}
    >
      <SunPathDial
        times={plan.map(({ minuteOfDay }) => minuteOfDay)}
        renderCenterView={dialSize => (
          <DialButton
            label={I18n.t(isDemo ? 'stop_demo' : 'start_demo')}
            picture={isDemo ? 'CONTROL_CURTAIN_ICON_STOP' : 'QX_ICON_YANSHI'}
            dialSize={dialSize}
            progress={progress === undefined ? undefined : progress / 100}
            onPress={screen.toggleDemo}
          />
        )}
      />
      <Card>
        <Row label={I18n.t('current_time')} value={screen.currentTime} />
        <Row label={I18n.t('latitude_longitude')} value={screen.place} />
        <Row label={I18n.t('more_setting')} onPress={screen.openMore} />
      </Card>
      {isDemo ? (
        <Card>
          {plan.map((point, at) => (
            <PointRow key={at} point={point} at={at} />
          ))}
        </Card>
      ) : (
        <Card>
          <Row label={I18n.t('horizontal_angles')} value={angleText(angles?.horizontal)} />
          <Row label={I18n.t('pitch_angle')} value={angleText(angles?.pitch)} />
        </Card>
      )}
    </Page>
  );
}

/**
 * The position in the plan decides which point this is, 0 for sunrise, 1 for noon and 2 for
 * sunset, so the plan must keep that order.
 */
function PointRow({ point: { minuteOfDay, horizontal, pitch }, at }: { point: RunPoint; at: number }) {
  const { label, picture } = SUN_POINTS[at] ?? { label: 'sunrise', picture: 'QX_ICON_ZW' };
  return (
    <Row
      picture={picture}
      label={I18n.t(label)}
      note={`${I18n.t('horizontal_angles')} ${angleText(horizontal)}\n${I18n.t('pitch_angle')} ${angleText(pitch)}`}
      value={clockText(minuteOfDay)}
    />
  );
}
