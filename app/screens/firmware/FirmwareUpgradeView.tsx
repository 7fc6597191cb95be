import { StyleSheet, View } from 'react-native';
import { Button } from '../../components/controls/Button';
import { ProgressRing } from '../../components/controls/Progress';
import { Dialog } from '../../components/dialogs/Dialog';
import { Card } from '../../components/lists/Card';
import { Row } from '../../components/lists/Row';
import { Label } from '../../components/look/Label';
import { Picture } from '../../components/look/Picture';
import { space } from '../../components/look/style';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import { percentText } from '../../core/numberTexts';
import type { FirmwareUpgrade } from './FirmwareUpgrade';

type Props = ViewOf<FirmwareUpgrade>;

export function FirmwareUpgradeView({ screen, state }: Props) {
  const isOffered = state.updateStatus === 'offered';
  return (
    <Page
      title={I18n.t('firmware_upgrade')}
      footer={isOffered && <Button label={I18n.t('update_firmware')} onPress={() => screen.update()} />}
    >
      <Label kind="note" colour="muted" style={styles.centred}>
        {I18n.t('connect_status')}: {I18n.t(state.isConnected ? 'connected' : 'disconnect')}
      </Label>
      {isOffered ? <Offer screen={screen} state={state} /> : <Course screen={screen} state={state} />}
      {state.modalVisible && (
        <Dialog label={I18n.t('firmware_upgrade')} insists onClose={() => screen.setState({ modalVisible: false })}>
          <View style={styles.notice}>
            <Label style={styles.centred}>{I18n.t('bridge_upgrade_tips1')}</Label>
            <Button label={I18n.t('close')} onPress={() => screen.closeNotice()} />
          </View>
        </Dialog>
      )}
    </Page>
  );
}

const Offer = ({ screen: { params } }: Props) => (
  <>
    <View style={styles.picture}>
      <Picture name="SHENGJI_ICON1" size={96} />
    </View>
    <Card>
      <Row label={I18n.t('current_version')} value={params.currentVersion} />
      <Row label={I18n.t('new_version')} value={params.newVersion} />
    </Card>
    {!!params.descriptions && (
      <Card title={I18n.t('update_tips')}>
        <Label style={styles.description}>{params.descriptions}</Label>
      </Card>
    )}
  </>
);

const verdicts = {
  failed: 'update_firmware_tips2',
  completed: 'update_firmware_tips3',
} as const;

function Course({ state: { updateStatus, percent } }: Props) {
  const hasEnded = updateStatus === 'failed' || updateStatus === 'completed';
  return (
    <View style={styles.course}>
      <ProgressRing label={I18n.t('update_firmware')} value={percent / 100}>
        <Picture name="JIANTOU_ICON" size={64} />
      </ProgressRing>
      <View style={styles.below}>
        {hasEnded ? (
          <Label kind="title" role="alert" colour={updateStatus === 'failed' ? 'warn' : 'text'}>
            {I18n.t(verdicts[updateStatus])}
          </Label>
        ) : (
          <>
            {percent > 0 && <Label kind="figure">{percentText(percent)}</Label>}
            <Label colour="muted" style={styles.centred}>
              {I18n.t(updateStatus === 'updating' ? 'update_firmware_tips1' : 'bridge_upgrade_tips1')}
            </Label>
          </>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  centred: { textAlign: 'center' },
  picture: { alignItems: 'center', paddingVertical: space.xl },
  description: { padding: space.l },
  course: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.xl },
  // The ring stays where it is, whatever stands below it.
  below: { minHeight: 160, alignItems: 'center', gap: space.l },
  notice: { gap: space.l, padding: space.l },
});
