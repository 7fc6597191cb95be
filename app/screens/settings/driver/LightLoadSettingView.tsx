import { Button } from '../../../components/controls/Button';
import { SwitchRow } from '../../../components/controls/Switch';
import { Card } from '../../../components/lists/Card';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { isDemo } from '../../../core/constant/modes';
import { I18n } from '../../../core/I18n';
import type { LightLoadSetting } from './LightLoadSetting';

export const LightLoadSettingView = ({ screen }: ViewOf<LightLoadSetting>) => (
  <Page
    title={I18n.t('load_configuration')}
    footer={<Button label={I18n.t('save_config')} disabled={isDemo()} onPress={screen.save} />}
  >
    <Card note={I18n.t('load_configuration_tips')}>
      {screen.rows.map(({ unitIndex, name, isLoad }) => (
        <SwitchRow
          key={unitIndex}
          label={name}
          // The units of a driver begin with the same name
          note={`${I18n.t('output')} ${unitIndex + 1}`}
          picture="LAMP_ICON_ON_NOR"
          value={isLoad}
          onChange={on => screen.mark(unitIndex, on)}
        />
      ))}
    </Card>
  </Page>
);
