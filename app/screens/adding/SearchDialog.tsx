import { useEffect, useState } from 'react';
import { ActivityIndicator, FlatList, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Button, PictureButton } from '../../components/Button';
import { DialogButtons } from '../../components/ConfirmDialog';
import { Dialog } from '../../components/Dialog';
import { Label } from '../../components/Label';
import { palette } from '../../components/palette';
import { radius, space, touchSize } from '../../components/style';
import { I18n } from '../../core/I18n';
import type { Adding } from './Adding';
import type { Search } from './AddingPage';
import { FoundRow } from './FoundRow';

type Props = { adding: Adding; search: Search };

/** The new devices around, one of which is chosen. */
export function SearchDialog({ adding, search }: Props) {
  const { height } = useWindowDimensions();
  const { kind } = adding.host;
  return (
    <Dialog title={I18n.t('modal_txt6')} onClose={adding.close} atBottom>
      <Status adding={adding} search={search} />
      <FlatList
        data={search.found}
        keyExtractor={device => device.btAddr}
        renderItem={({ item }) => (
          <FoundRow
            device={item}
            kind={kind}
            isChosen={item.btAddr === search.chosen}
            onChoose={() => adding.search.choose(item.btAddr)}
            onBlink={kind === 'light' ? () => adding.search.blink(item) : undefined}
          />
        )}
        extraData={search.chosen}
        ListEmptyComponent={<Hint isDue={search.isOver} />}
        style={{ height: height * 0.45, flexGrow: 0 }}
      />
      <DialogButtons onConfirm={adding.search.confirm} onClose={adding.close} />
    </Dialog>
  );
}

function Status({ adding, search: { way, found, isOver, isLinked } }: Props) {
  const { accent, warn } = palette();
  if (isOver && (way === 'nearby' || found.length === 0)) {
    return (
      <View style={styles.status}>
        <Button kind="plain" label={I18n.t('search_again')} onPress={adding.search.listen} style={styles.text} />
      </View>
    );
  }
  const text = way === 'nearby' ? 'search_tips1' : isLinked ? 'connected' : isOver ? 'disconnect' : 'search_tips2';
  return (
    <View style={styles.status}>
      {isOver ? (
        <View style={[styles.dot, { backgroundColor: isLinked ? accent : warn }]} />
      ) : (
        <ActivityIndicator color={accent} aria-hidden />
      )}
      <Label kind="note" colour="muted" style={styles.text}>
        {I18n.t(text)}
      </Label>
      {adding.searchByLabel && way === 'nearby' && (
        <PictureButton
          label={I18n.t('scan_device_by_qr_tips6')}
          picture="ZHUTI_ICON_SCAN"
          onPress={adding.searchByLabel}
        />
      )}
    </View>
  );
}

/** Whoever has found nothing by then is told what may be the matter. */
const PATIENCE = 8000;

function Hint({ isDue }: { isDue: boolean }) {
  const [isLate, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), PATIENCE);
    return () => clearTimeout(timer);
  }, []);
  if (!isDue && !isLate) return null;
  return (
    <Label colour="muted" style={styles.hint}>
      {I18n.t('search_tips3')}
    </Label>
  );
}

const styles = StyleSheet.create({
  status: {
    minHeight: touchSize,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
  },
  text: { flex: 1 },
  dot: { width: 12, height: 12, borderRadius: radius.round },
  hint: { padding: space.xl, textAlign: 'center' },
});
