import { TextField } from '../../components/controls/TextField';
import { ConfirmDialog } from '../../components/dialogs/ConfirmDialog';
import { Card } from '../../components/lists/Card';
import { CheckRow } from '../../components/lists/CheckRow';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import type { GateWayIPSetting } from './GateWayIPSetting';

const FIELDS = [
  { field: 'ipAddress', label: 'ip_address', hint: 'gateway_tips1' },
  { field: 'subnetMask', label: 'subnet_mask', hint: 'gateway_tips2' },
  { field: 'router', label: 'router', hint: 'gateway_tips3' },
] as const;

export function GateWayIPSettingView({ screen, state: { isManual, fault, asksForRestart } }: ViewOf<GateWayIPSetting>) {
  return (
    <Page title={I18n.t('ip_setting')} right={I18n.t('add_home_txt1')} onRight={screen.finish}>
      <Card>
        <CheckRow label={I18n.t('auto')} single checked={!isManual} onPress={() => screen.choose(false)} />
        <CheckRow label={I18n.t('manual')} single checked={isManual} onPress={() => screen.choose(true)} />
      </Card>
      {isManual &&
        FIELDS.map(({ field, label, hint }) => (
          <TextField
            key={field}
            label={I18n.t(label)}
            titled
            placeholder={I18n.t(hint)}
            clearable
            literal
            keyboardType="numbers-and-punctuation"
            value={screen.address[field]}
            fault={fault === hint ? I18n.t(hint) : undefined}
            onChange={text => screen.type({ [field]: text })}
          />
        ))}
      {asksForRestart && (
        <ConfirmDialog
          text={I18n.t('gateway_tips')}
          confirm={I18n.t('close')}
          cancel={false}
          onConfirm={screen.leave}
          onClose={screen.leave}
        />
      )}
    </Page>
  );
}
