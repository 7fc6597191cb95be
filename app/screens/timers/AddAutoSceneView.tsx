import { Card } from '../../components/lists/Card';
import { Row } from '../../components/lists/Row';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import type { AddAutoScene } from './AddAutoScene';

export const AddAutoSceneView = ({ screen }: ViewOf<AddAutoScene>) => (
  <Page title={I18n.t('add_auto_scene')}>
    <Card>
      <Row picture="LOCATION_MOVE_ICON" label={I18n.t('location_move')} onPress={() => {}} disabled />
      <Row picture="CG_TIME_ICON" label={I18n.t('timer')} onPress={screen.addTimer} />
    </Card>
  </Page>
);
