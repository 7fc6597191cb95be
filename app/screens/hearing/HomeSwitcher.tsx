import { ScrollView, StyleSheet } from 'react-native';
import { Dialog } from '../../components/dialogs/Dialog';
import { CheckRow } from '../../components/lists/CheckRow';
import { Row } from '../../components/lists/Row';
import type { ViewOf } from '../../components/page/ScreenHost';
import { isJoined } from '../../core/home/reach';
import { I18n } from '../../core/I18n';
import type { HomeScreen } from './HomeScreen';

/** The way to another home. The phone looks around for their networks while it is open. */
export function HomeSwitcher({ screen }: Pick<ViewOf<HomeScreen>, 'screen'>) {
  const noteOf = (isCurrent: boolean, isNear: boolean) => {
    if (isCurrent && isJoined()) return I18n.t('connected');
    return isNear ? I18n.t('nearby_networks') : undefined;
  };
  return (
    <Dialog title={I18n.t('net_work')} onClose={screen.close} atBottom>
      <ScrollView bounces={false} style={styles.list}>
        {screen.homes.map(({ home, isCurrent, isNear }) => (
          <CheckRow
            key={home.netData[0].netId}
            label={home.netData[0].name}
            note={noteOf(isCurrent, isNear)}
            checked={isCurrent}
            single
            onPress={() => screen.switchHome(home)}
          />
        ))}
      </ScrollView>
      <Row label={I18n.t('page1_txt6')} picture="IE_ICON_HOME_TOP" onPress={screen.openNetworks} />
    </Dialog>
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 0, flexShrink: 1 },
});
