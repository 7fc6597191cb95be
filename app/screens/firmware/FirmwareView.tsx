import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Button } from '../../components/controls/Button';
import { Card } from '../../components/lists/Card';
import { Row } from '../../components/lists/Row';
import { Picture } from '../../components/look/Picture';
import { palette } from '../../components/look/palette';
import { space } from '../../components/look/style';
import { Empty } from '../../components/page/Empty';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import type { Firmware } from './Firmware';

const verdicts = { answered: 'no_need_update', failed: 'check_net' } as const;

export function FirmwareView({ screen, state: { data, lookUp } }: ViewOf<Firmware>) {
  const check = I18n.t('check_firmware_version');
  return (
    <Page
      title={I18n.t('firmware_upgrade')}
      footer={<Button label={check} disabled={lookUp === 'running'} onPress={() => screen.initData()} />}
    >
      {data.length > 0 ? (
        <Card note={lookUp === 'failed' ? I18n.t('check_net') : undefined}>
          {data.map(image => (
            <Row
              key={image.uri + image.newVersion}
              picture="POWER_ICON"
              label={I18n.t('new_firmware_upgraded')}
              note={`${image.currentVersion} → ${image.newVersion}`}
              right={
                <View style={styles.marks}>
                  <Picture name="GENGXIN_ICON" size={20} />
                  <Picture name="ARROW_ICON_RIGHT" size={20} />
                </View>
              }
              onPress={() => screen.open(image)}
            />
          ))}
        </Card>
      ) : lookUp === 'running' ? (
        <ActivityIndicator aria-label={check} size="large" color={palette().accent} style={styles.waiting} />
      ) : (
        <Empty picture="POWER_ICON" text={I18n.t(lookUp ? verdicts[lookUp] : 'firmware_not_checked')} />
      )}
    </Page>
  );
}

const styles = StyleSheet.create({
  marks: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  waiting: { flex: 1 },
});
