import { TextField } from '../../../components/controls/TextField';
import { ConfirmDialog } from '../../../components/dialogs/ConfirmDialog';
import { Card } from '../../../components/lists/Card';
import { CheckRow } from '../../../components/lists/CheckRow';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import type { GateWayMethodSetting } from './GateWayMethodSetting';

/** What Wi-Fi itself allows. */
const LONGEST_NAME = 32;
const LONGEST_PASSWORD = 64;

export function GateWayMethodSettingView({ screen, state }: ViewOf<GateWayMethodSetting>) {
  const { isWifi, missing } = state;
  return (
    <Page
      title={I18n.t('connection_method')}
      right={I18n.t('add_home_txt1')}
      rightDisabled={!screen.canFinish}
      onRight={screen.finish}
    >
      <Card>
        {screen.hasCable && <CheckRow label={I18n.t('wired')} single checked={!isWifi} onPress={screen.chooseWired} />}
        <CheckRow label={I18n.t('wifi')} single checked={isWifi} onPress={screen.chooseWifi} />
      </Card>
      {isWifi && (
        <>
          <TextField
            label={I18n.t('wifi_name')}
            titled
            placeholder={I18n.t('modal_txt7')}
            clearable
            literal
            maxLength={LONGEST_NAME}
            value={state.ssid}
            fault={missing === 'ssid' ? I18n.t('modal_txt7') : undefined}
            onChange={ssid => screen.type({ ssid })}
          />
          <TextField
            label={I18n.t('wifi_password')}
            titled
            placeholder={I18n.t('please_input_pwd')}
            clearable
            secret
            maxLength={LONGEST_PASSWORD}
            value={state.password}
            fault={missing === 'password' ? I18n.t('no_connection_tips2') : undefined}
            onChange={password => screen.type({ password })}
            onSubmitEditing={screen.finish}
          />
        </>
      )}
      {state.showsTip && (
        <ConfirmDialog
          title={I18n.t('wifi')}
          text={I18n.t('gate_way_method_tips1')}
          confirm={I18n.t('close')}
          cancel={false}
          onConfirm={screen.closeTip}
          onClose={screen.closeTip}
        />
      )}
    </Page>
  );
}
