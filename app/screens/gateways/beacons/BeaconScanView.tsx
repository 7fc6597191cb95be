/*
 * Lists the devices that have answered a beacon check, those that are on apart from those that are
 * off. The rows follow the cell of `screen.beacons`, so they appear and change section as answers
 * come in. Pressing a row opens the configuration for that device, and the buttons below open it
 * without one or start a new scan.
 */
import { memo } from 'react';
import { SectionList, StyleSheet, View } from 'react-native';
import { Button } from '../../../components/controls/Button';
import { Refresh } from '../../../components/lists/Refresh';
import { Row } from '../../../components/lists/Row';
import { CardPlace } from '../../../components/lists/RowList';
import { Label } from '../../../components/look/Label';
import { space } from '../../../components/look/style';
import { NoData } from '../../../components/page/Empty';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { useCell } from '../../../components/page/useCell';
import { I18n } from '../../../core/I18n';
import { discOf, LampDisc } from '../../common/cards/LampDisc';
import type { BeaconScan } from './BeaconScan';
import type { BeaconNode } from './Beacons';

export function BeaconScanView({ screen, state }: ViewOf<BeaconScan>) {
  const nodes = useCell(screen.beacons.nodes);
  // A section without devices is dropped, header and all. With three devices that are all off only
  // the second remains, and with no devices the list is truly empty, which is what brings up
  // `NoData`.
  const sections = [
    { key: 'on', title: I18n.t('configured'), data: nodes.filter(({ isOn }) => isOn) },
    { key: 'off', title: I18n.t('not_configured'), data: nodes.filter(({ isOn }) => !isOn) },
  ].filter(({ data }) => data.length > 0);
  // `configure` is wrapped so that the press event isn't taken for an address; `scan` has no
  // parameter and can be passed as it is. Unlike pulling the list down, this button scans without
  // showing the refresh sign.
  const buttons = (
    <View style={styles.buttons}>
      <Button kind="plain" label={I18n.t('config')} onPress={() => screen.configure()} style={styles.button} />
      <Button label={I18n.t('scan')} pulses onPress={screen.beacons.scan} style={styles.button} />
    </View>
  );
  return (
    <Page title={I18n.t('config_scan')} scrolls={false} footer={buttons}>
      <SectionList
        sections={sections}
        keyExtractor={({ btAddr }) => btAddr}
        renderSectionHeader={({ section }) => (
          <Label kind="note" colour="muted" role="heading" aria-level={2} style={styles.heading}>
            {section.title}
          </Label>
        )}
        renderItem={({ item, index, section }) => (
          <CardPlace index={index} count={section.data.length}>
            <NodeRow node={item} onPress={screen.configure} />
          </CardPlace>
        )}
        stickySectionHeadersEnabled={false}
        windowSize={3}
        ListEmptyComponent={<NoData />}
        refreshControl={<Refresh refreshing={state.isRefreshing} onRefresh={screen.refresh} />}
        contentContainerStyle={styles.list}
      />
    </Page>
  );
}

/**
 * `onPress` takes the address, so each row can get the same `screen.configure`. A new function per
 * row would defeat `memo`, which otherwise redraws just the rows whose node was replaced.
 */
const NodeRow = memo(({ node: { btAddr, unit }, onPress }: { node: BeaconNode; onPress: (btAddr: string) => void }) => (
  <Row label={unit.name} picture={<LampDisc {...discOf(unit)} />} onPress={() => onPress(btAddr)} />
));
NodeRow.displayName = 'NodeRow';

const styles = StyleSheet.create({
  list: { flexGrow: 1, paddingHorizontal: space.l, paddingBottom: space.s },
  heading: { paddingTop: space.l, paddingHorizontal: space.l, paddingBottom: space.s },
  buttons: { flexDirection: 'row', gap: space.m },
  button: { flex: 1 },
});
