import { StyleSheet, View } from 'react-native';
import { ValueSlider } from '../../components/controls/ValueSlider';
import { Card } from '../../components/lists/Card';
import { Row } from '../../components/lists/Row';
import { Picture } from '../../components/look/Picture';
import { space } from '../../components/look/style';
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
          <View style={styles.light}>
            <Picture name="CONTROL_BRIGH_ICON_DARK" />
            <View style={styles.slider}>
              <ValueSlider
                jumps
                label={I18n.t('button_setting15')}
                value={screen.backLight}
                format={percentText}
                onRelease={screen.setBackLight}
              />
            </View>
            <Picture name="CONTROL_BRIGH_ICON_BRIGHT" />
          </View>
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

const styles = StyleSheet.create({
  light: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
  },
  slider: { flex: 1 },
});
