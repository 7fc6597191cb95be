import { StyleSheet, View } from 'react-native';
import { Button } from '../../../components/controls/Button';
import { ConfirmDialog } from '../../../components/dialogs/ConfirmDialog';
import { DeleteDialog } from '../../../components/dialogs/DeleteDialog';
import { NameDialog } from '../../../components/dialogs/NameDialog';
import { Card } from '../../../components/lists/Card';
import { Row } from '../../../components/lists/Row';
import { Label } from '../../../components/look/Label';
import { Picture } from '../../../components/look/Picture';
import { QrCode } from '../../../components/look/QrCode';
import { space } from '../../../components/look/style';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { constant } from '../../../core/constant';
import { I18n } from '../../../core/I18n';
import { twoDigits } from '../../../core/numberTexts';
import { PasswordDialog } from '../../common/password/PasswordDialog';
import type { NetDetails } from './NetDetails';

const HIDDEN = '••••';

const timeText = (date: Date) =>
  `${date.getFullYear()}-${date.getMonth() + 1}-${date.getDate()} ${date.getHours()}:${twoDigits(date.getMinutes())}`;

export function NetDetailsView({ screen, state: { isPwdShow, dialog } }: ViewOf<NetDetails>) {
  const { may, close } = screen;
  const [{ netId, name, password }] = screen.home.netData;
  const askToRemove = () => screen.open('remove');
  return (
    <Page title={I18n.t('home_details_txt1')}>
      <Card>
        <Row label={I18n.t('networkID')} value={netId} />
        <Row
          label={I18n.t('add_home_txt2')}
          value={name}
          onPress={may.rename ? () => screen.open('rename') : undefined}
        />
        <Row
          label={I18n.t('add_home_txt4')}
          value={isPwdShow ? password : HIDDEN}
          right={<Picture name={isPwdShow ? 'ICON_DISPLAY' : 'ICON_SECRECY'} size={20} />}
          onPress={screen.showPwd}
        />
        <Row label={I18n.t('home_details_txt3')} value={`${screen.roomCount} ${I18n.t('home_details_txt4')}`} />
      </Card>
      <Card>
        <Row label={I18n.t('share_home')} onPress={screen.shareNet} />
      </Card>
      <View style={styles.buttons}>
        {may.connect && <Button label={I18n.t('connect_network')} onPress={screen.connectNet} />}
        {may.connectRemotely && <Button kind="plain" label={I18n.t('remote_mesh')} onPress={screen.remoteNet} />}
        {may.sync && <Button kind="plain" label={I18n.t('sync_data')} onPress={screen.syncData} />}
        {may.forget && <Button kind="warn" label={I18n.t('forget_network')} onPress={askToRemove} />}
        {may.delete && <Button kind="warn" label={I18n.t('delete')} onPress={askToRemove} />}
      </View>

      {dialog?.kind === 'rename' && (
        <NameDialog
          title={I18n.t('add_home_txt3')}
          placeholder={I18n.t('add_home_txt3')}
          maxBytes={constant.DEVICE_NAME_LENGTH}
          onSave={screen.rename}
          onClose={close}
        />
      )}
      {dialog?.kind === 'remove' && <DeleteDialog what={name} onConfirm={screen.remove} onClose={close} />}
      {dialog?.kind === 'adminPassword' && (
        <PasswordDialog
          title={I18n.t('please_input_pwd')}
          placeholder={I18n.t('please_input_pwd')}
          fault={dialog.isWrong ? I18n.t('toast15') : undefined}
          onConfirm={entered => screen.checkAdminPassword(entered)}
          onClose={close}
        />
      )}
      {dialog?.kind === 'code' && (
        <ConfirmDialog
          title={`${I18n.t('add_home_txt2')}: ${name}`}
          confirm={I18n.t('modal_txt3')}
          cancel={false}
          onConfirm={close}
          onClose={close}
        >
          <Label colour="muted" style={styles.made}>
            {timeText(dialog.made)}
          </Label>
          <QrCode text={dialog.text} label={I18n.t('share_home')} />
        </ConfirmDialog>
      )}
    </Page>
  );
}

const styles = StyleSheet.create({
  buttons: { gap: space.m },
  made: { paddingBottom: space.m, textAlign: 'center' },
});
