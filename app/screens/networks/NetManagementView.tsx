import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '../../components/controls/Button';
import { Dialog } from '../../components/dialogs/Dialog';
import { Card } from '../../components/lists/Card';
import { Refresh } from '../../components/lists/Refresh';
import { Row } from '../../components/lists/Row';
import { Label } from '../../components/look/Label';
import { Picture } from '../../components/look/Picture';
import { palette } from '../../components/look/palette';
import { space } from '../../components/look/style';
import { Empty } from '../../components/page/Empty';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import type { PictureName } from '../../core/theme/pictures';
import { PasswordDialog } from '../common/password/PasswordDialog';
import type { NetManagement } from './NetManagement';
import { CURRENT, FOUND, type NetworkRow, OUT_OF_REACH } from './networkRows';

export function NetManagementView({ screen, state }: ViewOf<NetManagement>) {
  const { current, others, chosen, dialog, refusal, isRefreshing } = state;
  const stored = others.filter(({ status }) => status !== FOUND);
  const found = others.filter(({ status }) => status === FOUND);
  const row = (network: NetworkRow) => (
    <Network key={network.netId} network={network} onPress={() => screen.choose(network)} />
  );
  const closeDialog = () => screen.closeDialog();

  return (
    <Page
      title={I18n.t('page1_txt6')}
      scrolls={false}
      footer={<Button label={I18n.t('add_home_title')} onPress={() => screen.createNet()} />}
    >
      <ScrollView
        contentContainerStyle={styles.list}
        refreshControl={<Refresh refreshing={isRefreshing} onRefresh={() => screen.refresh()} />}
      >
        {current && <Card>{row(current)}</Card>}
        {stored.length > 0 && <Card>{stored.map(row)}</Card>}
        {!current && stored.length === 0 && (
          <Empty isCompact picture="IE_ICON_HOME_TOP" text={I18n.t('first_network_tips')} />
        )}
        {found.length > 0 && <Card title={I18n.t('nearby_networks')}>{found.map(row)}</Card>}
      </ScrollView>

      {dialog === 'join' && chosen && (
        <PasswordDialog
          title={chosen.name}
          placeholder={I18n.t('add_home_txt5')}
          fault={refusal && I18n.t(refusal)}
          onConfirm={password => screen.join(password)}
          onClose={closeDialog}
        />
      )}
      {dialog === 'adminPassword' && (
        <PasswordDialog
          title={I18n.t('please_input_pwd')}
          placeholder={I18n.t('please_input_pwd')}
          fault={refusal && I18n.t(refusal)}
          onConfirm={password => screen.setAdminPassword(password)}
          onClose={closeDialog}
        />
      )}
      {dialog === 'theme' && (
        <Dialog label={I18n.t('theme')} onClose={closeDialog}>
          <View style={styles.choices}>
            <Button label={I18n.t('use_default_theme')} onPress={() => screen.useDefaultTheme()} />
            <Button kind="plain" label={I18n.t('scan_theme')} onPress={() => screen.scanTheme()} />
            <Label kind="note" colour="warn">
              {I18n.t('use_default_theme_tips1')}
            </Label>
          </View>
        </Dialog>
      )}
    </Page>
  );
}

const accessPictures: { [mode: string]: PictureName } = { anonymous: 'ICON_SHARELINE', private: 'ICON_OFFLINE' };

/** The connected network has a lit signal; one that is out of reach has none. */
function Network({ network: { name, status, accessMode }, onPress }: { network: NetworkRow; onPress: () => void }) {
  const { accent, text, muted } = palette();
  const note = status === CURRENT ? 'home_manage_txt1' : status === FOUND ? undefined : 'home_manage_txt2';
  return (
    <Row
      label={name}
      note={note && I18n.t(note)}
      picture={
        status === OUT_OF_REACH ? (
          <Picture name="ICON_UNREACHED" colour={muted} />
        ) : (
          <Picture name="SET_ICON_SIGNAL" colour={status === CURRENT ? accent : text} />
        )
      }
      right={<Picture name={accessPictures[accessMode] ?? 'ICON_XING'} size={20} colour={muted} />}
      onPress={onPress}
    />
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 1, gap: space.l, padding: space.l },
  choices: { gap: space.m, padding: space.l },
});
