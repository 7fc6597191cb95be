import { Button } from '../../../components/controls/Button';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { SettingCards } from '../../common/settings/SettingCards';
import type { EditW7Sensor } from './EditW7Sensor';
import type { EditZeltoSensor } from './EditZeltoSensor';

export const LampSensorView = ({ screen }: ViewOf<EditZeltoSensor | EditW7Sensor>) => (
  <Page title={screen.title} footer={<Button label={I18n.t('save_config')} onPress={screen.save} />}>
    <SettingCards cards={screen.cards()} />
  </Page>
);
