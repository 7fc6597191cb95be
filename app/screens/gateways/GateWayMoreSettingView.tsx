import { SliderRow } from '../../components/controls/SliderRow';
import { Card } from '../../components/lists/Card';
import { Row } from '../../components/lists/Row';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import { percentText, UNKNOWN } from '../../core/numberTexts';
import { BrokerFieldView } from './BrokerFieldView';
import type { GateWayMoreSetting } from './GateWayMoreSetting';

export function GateWayMoreSettingView({ screen, state: { version, unit } }: ViewOf<GateWayMoreSetting>) {
  const { broker, showsBroker } = screen;
  return (
    <Page
      title={I18n.t('more_setting')}
      right={showsBroker ? I18n.t('add_home_txt1') : undefined}
      rightDisabled={!!broker.fault}
      onRight={screen.finish}
    >
      {screen.kind.servesLan && (
        <Card title={I18n.t('button_setting15')}>
          <SliderRow
            least="CONTROL_BRIGH_ICON_DARK"
            most="CONTROL_BRIGH_ICON_BRIGHT"
            label={I18n.t('button_setting15')}
            value={screen.backLight}
            format={percentText}
            onRelease={screen.setBackLight}
          />
        </Card>
      )}
      <Card>
        <Version label={I18n.t('current_version')} version={version} onPress={screen.openFirmware} />
        <Version label={I18n.t('bluetooth_version')} version={unit?.version} onPress={screen.openBluetoothFirmware} />
        <Row label={I18n.t('address')} value={screen.params.btAddr} />
      </Card>
      {showsBroker && <BrokerFieldView broker={broker} label="gateway_ip" hint="bus_system_tips4" />}
    </Page>
  );
}

const Version = ({ label, version, onPress }: { label: string; version?: string; onPress: () => void }) => (
  <Row label={label} value={version || UNKNOWN} onPress={version ? onPress : undefined} />
);
