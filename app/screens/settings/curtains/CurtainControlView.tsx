import { SliderRow } from '../../../components/controls/SliderRow';
import { Card } from '../../../components/lists/Card';
import { Row } from '../../../components/lists/Row';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { durationText } from '../../../core/durationText';
import { I18n } from '../../../core/I18n';
import { degreesText } from '../../../core/numberTexts';
import { WIDEST_ANGLE } from '../../../devices/CurtainUtil';
import { type CurtainControl, toDegrees } from './CurtainControl';
import { MotorCard } from './MotorCard';

export function CurtainControlView({ screen, state: { level, angle, delayTime = 0 } }: ViewOf<CurtainControl>) {
  const { item, tag } = screen.params;
  const degrees = angle === undefined ? undefined : toDegrees(angle);
  return (
    <Page title={item.name}>
      <Card title={I18n.t('angle_curtain')}>
        <SliderRow
          least="CL_ICON_XZ1"
          most="CL_ICON_XZ2"
          label={I18n.t('angle_curtain')}
          value={degrees}
          max={WIDEST_ANGLE}
          disabled={item.isGroup}
          format={degreesText}
          onRelease={screen.turn}
        />
      </Card>
      <MotorCard
        name={I18n.t('percent')}
        pid={item.pid}
        cid={item.cid}
        position={level}
        onMove={percent => screen.move(percent)}
        onDraw={screen.draw}
        onStop={screen.stop}
      />
      {tag === 'SceneDetails' && (
        <Card>
          <Row label={I18n.t('scene_delay_time')} value={durationText(delayTime)} onPress={screen.editDelay} />
        </Card>
      )}
    </Page>
  );
}
