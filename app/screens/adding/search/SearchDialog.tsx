import { StyleSheet, View } from 'react-native';
import { Button, PictureButton } from '../../../components/controls/Button';
import { palette } from '../../../components/look/palette';
import { radius, space } from '../../../components/look/style';
import { I18n } from '../../../core/I18n';
import type { Adding } from '../Adding';
import type { Search } from '../AddingPage';
import { FoundDialog, SearchStatus } from './FoundDialog';

type Props = { adding: Adding; search: Search };

export const SearchDialog = ({ adding, search }: Props) => (
  <FoundDialog
    kind={adding.host.kind}
    found={search.found}
    chosen={search.chosen}
    isOver={search.isOver}
    status={<Status adding={adding} search={search} />}
    onChoose={btAddr => adding.search.choose(btAddr)}
    onBlink={device => adding.search.blink(device)}
    onConfirm={adding.search.confirm}
    onClose={adding.close}
  />
);

function Status({ adding, search: { way, found, isOver, isLinked } }: Props) {
  const { accent, warn } = palette();
  const byLabel = adding.searchByLabel && way !== 'relay' && (
    <PictureButton label={I18n.t('scan_device_by_qr_tips6')} picture="ZHUTI_ICON_SCAN" onPress={adding.searchByLabel} />
  );
  if (isOver && (way === 'nearby' || found.length === 0)) {
    return (
      <View style={styles.over}>
        <Button kind="plain" label={I18n.t('search_again')} onPress={adding.search.listen} style={styles.again} />
        {byLabel}
      </View>
    );
  }
  const text = way === 'nearby' ? 'search_tips1' : isLinked ? 'connected' : isOver ? 'disconnect' : 'search_tips2';
  const link = <View style={[styles.dot, { backgroundColor: isLinked ? accent : warn }]} />;
  return (
    <SearchStatus text={I18n.t(text)} sign={isOver ? link : undefined}>
      {byLabel}
    </SearchStatus>
  );
}

const styles = StyleSheet.create({
  over: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.l },
  again: { flex: 1 },
  dot: { width: 12, height: 12, borderRadius: radius.round },
});
