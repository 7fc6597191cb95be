import { Page } from '../../../../components/page/Page';
import type { ViewOf } from '../../../../components/page/ScreenHost';
import { I18n } from '../../../../core/I18n';
import { SettingCards } from '../../../common/settings/SettingCards';
import type { EditSeptumSensor } from './EditSeptumSensor';

export const EditSeptumSensorView = ({ screen }: ViewOf<EditSeptumSensor>) => (
  <Page title={I18n.t('sensing_parameter_configuration')} right={I18n.t('add_home_txt1')} onRight={screen.finish}>
    <SettingCards cards={screen.cards} />
  </Page>
);
