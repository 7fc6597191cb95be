import { Button } from '../../components/controls/Button';
import { Card } from '../../components/lists/Card';
import { CheckRow } from '../../components/lists/CheckRow';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import { BrokerFieldView } from './BrokerFieldView';
import type { GateWayServerSetting } from './GateWayServerSetting';

export function GateWayServerSettingView({ screen, state: { found } }: ViewOf<GateWayServerSetting>) {
  const { broker } = screen;
  return (
    <Page
      title={I18n.t('server')}
      footer={<Button label={I18n.t('modal_txt2')} disabled={!screen.canConfirm} onPress={screen.confirm} />}
    >
      {/* Above the list, so that the field stays under the finger while brokers turn up. */}
      <BrokerFieldView broker={broker} label="home_gateway_address" hint="gateway_tips1" />
      {found.length > 0 && (
        <Card>
          {found.map(host => (
            <CheckRow key={host} label={host} single checked={host === broker.host} onPress={() => broker.type(host)} />
          ))}
        </Card>
      )}
    </Page>
  );
}
