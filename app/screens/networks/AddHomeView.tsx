import { StyleSheet } from 'react-native';
import { TextField } from '../../components/controls/TextField';
import { ConfirmDialog } from '../../components/dialogs/ConfirmDialog';
import { Card } from '../../components/lists/Card';
import { CheckRow } from '../../components/lists/CheckRow';
import { Row } from '../../components/lists/Row';
import { Label } from '../../components/look/Label';
import { space } from '../../components/look/style';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import { type AddHome, PASSWORD_LENGTH, sharedName } from './AddHome';

export function AddHomeView({ screen, state }: ViewOf<AddHome>) {
  const { netName, password, isPublic, shared, heard, dialog } = state;
  const faultOf = (field: 'netName' | 'password') => (state.fault?.field === field ? state.fault.text : undefined);
  const closeDialog = () => screen.setState({ dialog: undefined });
  return (
    <Page title={I18n.t('add_home_title')} right={I18n.t('add_home_txt1')} onRight={() => screen.finish()}>
      <TextField
        label={I18n.t('add_home_txt2')}
        titled
        placeholder={I18n.t('add_home_txt3')}
        value={netName}
        fault={faultOf('netName')}
        onChange={name => screen.edit('netName', name)}
      />
      {!shared && (
        <>
          <TextField
            label={I18n.t('add_home_txt4')}
            titled
            placeholder={I18n.t('add_home_txt5')}
            note={I18n.t('network_password_tips')}
            secret
            keyboardType="number-pad"
            maxLength={PASSWORD_LENGTH}
            value={password}
            fault={faultOf('password')}
            onChange={text => screen.edit('password', text)}
            onSubmitEditing={() => screen.finish()}
          />
          <Card>
            <CheckRow
              label={I18n.t('private_net')}
              note={I18n.t('private_net_tips')}
              single
              checked={!isPublic}
              onPress={() => screen.setState({ isPublic: false })}
            />
            {screen.themeUid !== constant.ORVINE_THEME_UID && (
              <CheckRow
                label={I18n.t('public_net')}
                note={I18n.t('public_net_tips')}
                single
                checked={isPublic}
                onPress={() => screen.setState({ isPublic: true })}
              />
            )}
          </Card>
        </>
      )}
      <Card>
        <Row
          label={I18n.t('remote_network')}
          note={shared ? undefined : I18n.t('remote_net_tips')}
          value={shared?.homeid}
          onPress={() => screen.setState({ dialog: 'tips' })}
        />
      </Card>
      <Card title={I18n.t('add_home_txt6')}>
        {state.rooms.map(({ name, isChecked }, index) => (
          <CheckRow key={name} label={name} checked={isChecked} onPress={() => screen.toggleRoom(index)} />
        ))}
      </Card>

      {dialog === 'tips' && (
        <ConfirmDialog
          title={I18n.t('remote_network_tips1')}
          text={I18n.t('remote_network_tips2')}
          confirm={I18n.t('start')}
          onConfirm={() => screen.listenToRemote()}
          onClose={closeDialog}
        />
      )}
      {dialog === 'shared' && (
        <ConfirmDialog
          title={I18n.t('remote_network')}
          disabled={!heard}
          onConfirm={() => screen.takeShared()}
          onClose={closeDialog}
        >
          {heard ? (
            <Row label={sharedName(heard)} picture="SET_ICON_SIGNAL" />
          ) : (
            <Label colour="muted" style={styles.waiting}>
              {I18n.t('remote_network_tips2')}
            </Label>
          )}
        </ConfirmDialog>
      )}
    </Page>
  );
}

const styles = StyleSheet.create({ waiting: { padding: space.l, textAlign: 'center' } });
