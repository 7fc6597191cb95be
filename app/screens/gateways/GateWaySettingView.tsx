import { Button } from '../../components/controls/Button';
import { ConfirmDialog } from '../../components/dialogs/ConfirmDialog';
import { Card } from '../../components/lists/Card';
import { Row } from '../../components/lists/Row';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import { UNKNOWN } from '../../core/numberTexts';
import { ProfileConstant } from '../../mesh/vendor/profileConstant';
import { IpType } from '../common/gateway/fixedAddress';
import type { GateWaySetting } from './GateWaySetting';

export function GateWaySettingView({ screen, state }: ViewOf<GateWaySetting>) {
  const { kind } = screen;
  const { isLine } = screen.params;
  const { methodType, ipType } = state;
  const isWired = methodType === ProfileConstant.NETWORK_MODE_ETH;
  const method = methodType === undefined ? UNKNOWN : I18n.t(isWired ? 'wired' : 'wifi');
  const addressing = ipType === undefined ? UNKNOWN : I18n.t(ipType === IpType.AUTOMATIC ? 'auto' : 'manual');
  /** A row of an offline gateway has neither value nor arrow; pressed, it tells why. */
  const choice = (value: string) => (isLine ? { value } : { right: false });
  return (
    <Page
      title={I18n.t(kind.title)}
      isPale={!isLine}
      onTitleTap={screen.tapTitle}
      footer={<Button kind="warn" label={I18n.t('reset')} onPress={screen.askToReset} />}
    >
      <Card title={isLine ? undefined : I18n.t('toast21')}>
        {state.isMethod && <Row label={I18n.t('connection_method')} {...choice(method)} onPress={screen.openMethod} />}
        <Row
          label={I18n.t('ip_setting')}
          {...choice(addressing)}
          onPress={kind.restartedBy || !isLine ? screen.openAddress : undefined}
        />
      </Card>
      <Card>
        <Row label={I18n.t('ip_address')} value={state.ipAddress || UNKNOWN} />
        <Row label={I18n.t('subnet_mask')} value={state.subnetMask || UNKNOWN} />
        <Row label={I18n.t('router')} value={state.router || UNKNOWN} />
        {kind.showsPort && <Row label={I18n.t('port')} value={state.port ?? UNKNOWN} />}
      </Card>
      <Card>
        <Row label={I18n.t('more_setting')} onPress={screen.openMore} />
        {kind.findsBroker && <Row label={I18n.t('server')} onPress={screen.openServer} />}
      </Card>
      {state.asksToReset && (
        <ConfirmDialog
          title={I18n.t(kind.title)}
          text={I18n.t('reset_tips')}
          warns
          onConfirm={screen.reset}
          onClose={screen.closeDialog}
        />
      )}
    </Page>
  );
}
