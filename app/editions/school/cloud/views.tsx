/*
 * Draws the page of a classroom's gateway and the page of its settings. Both read the screen's
 * state and parameters and send presses to its methods, where it is decided what a press may do; a
 * row stays pressable while the gateway is offline.
 */
import { Button } from '../../../components/controls/Button';
import { DeleteDialog } from '../../../components/dialogs/DeleteDialog';
import { Card } from '../../../components/lists/Card';
import { Row } from '../../../components/lists/Row';
import { Label } from '../../../components/look/Label';
import { Empty } from '../../../components/page/Empty';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { GatewaySearchDialog } from '../../../screens/gateways/GatewaySearchDialog';
import type { EducateGateway } from './EducateGateway';
import type { EducateGatewaySetting } from './EducateGatewaySetting';

/**
 * The keys are the statuses of EducateGateway, so a new status needs an entry here for the look-up
 * below to compile.
 */
const looks = {
  none: { text: 'add_gateway', picture: 'DSF_ICON_ADD' },
  online: { text: 'online', picture: 'DSF_ICON_LAN_ONLINE' },
  offline: { text: 'offline', picture: 'DSF_ICON_LAN_OFFLINE' },
} as const;

export function EducateGatewayView({ screen, state }: ViewOf<EducateGateway>) {
  // The screen starts as offline, so the row says that until the first look-up has answered.
  const { text, picture } = looks[state.status];
  return (
    <Page title={screen.params.name}>
      {screen.classroomName === undefined ? (
        <Empty picture="SCHOOL_LOGO_ICON" text={I18n.t('educate_tips2')} />
      ) : (
        <Card title={I18n.t('gateway')}>
          <Row label={screen.classroomName} note={I18n.t(text)} picture={picture} onPress={screen.add} />
        </Card>
      )}
      <GatewaySearchDialog search={screen.search} />
    </Page>
  );
}

export function EducateGatewaySettingView({ screen, state }: ViewOf<EducateGatewaySetting>) {
  // These are the values from the press that opened the page: isLine doesn't follow a gateway that
  // comes or goes meanwhile. The version is empty for one that isn't in the mesh.
  const { name, isLine, btAddr, btVersion } = screen.params;
  // It takes the place of the arrow.
  const right = isLine ? undefined : <Label colour="warn">{I18n.t('offline')}</Label>;
  return (
    <Page title={name} footer={<Button kind="warn" label={I18n.t('delete')} onPress={screen.askToDelete} />}>
      <Card>
        <Row
          label={I18n.t('connection_method')}
          value={isLine ? I18n.t('wifi') : undefined}
          right={right}
          onPress={screen.openMethod}
        />
        <Row label={I18n.t('bluetooth_version')} value={btVersion} right={right} onPress={screen.openFirmware} />
        <Row label={I18n.t('address')} value={btAddr} />
      </Card>
      {state.isAsking && <DeleteDialog what={btAddr} onConfirm={screen.confirm} onClose={screen.close} />}
    </Page>
  );
}
