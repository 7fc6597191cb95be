import { useSyncExternalStore } from 'react';
import { ActivityIndicator, FlatList, StyleSheet, useWindowDimensions } from 'react-native';
import { ConfirmDialog, DialogButtons } from '../../../components/ConfirmDialog';
import { Dialog } from '../../../components/Dialog';
import { palette } from '../../../components/palette';
import { space } from '../../../components/style';
import { I18n } from '../../../core/I18n';
import { FoundRow } from '../../adding/FoundRow';
import type { RoomKind } from '../roomDevices';
import type { Replacement } from './Replacement';

/** The dialog that is open. */
export function ReplacementDialogs({ replacement, kind }: { replacement: Replacement; kind: RoomKind }) {
  const { dialog, found, chosen } = useSyncExternalStore(replacement.watch, () => replacement.state);
  const { height } = useWindowDimensions();
  if (dialog === 'asking') {
    return (
      <ConfirmDialog
        title={I18n.t('configuration_migration')}
        text={I18n.t('configuration_migration_tips1')}
        onConfirm={replacement.search}
        onClose={replacement.close}
      />
    );
  }
  if (dialog !== 'searching') return null;
  return (
    <Dialog title={I18n.t('modal_txt6')} onClose={replacement.close} atBottom>
      <ActivityIndicator color={palette().accent} aria-hidden style={styles.busy} />
      <FlatList
        data={found}
        keyExtractor={device => device.btAddr}
        renderItem={({ item }) => (
          <FoundRow
            device={item}
            kind={kind}
            isChosen={item.btAddr === chosen}
            onChoose={() => replacement.choose(item.btAddr)}
            onBlink={kind === 'light' ? () => replacement.blink(item) : undefined}
          />
        )}
        extraData={chosen}
        style={{ height: height * 0.45, flexGrow: 0 }}
      />
      <DialogButtons onConfirm={replacement.confirm} onClose={replacement.close} />
    </Dialog>
  );
}

const styles = StyleSheet.create({ busy: { padding: space.m } });
