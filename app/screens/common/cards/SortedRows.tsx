import { StyleSheet, View } from 'react-native';
import { SortableList } from '../../../components/lists/SortableList';
import { space } from '../../../components/look/style';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { unitKey } from '../../../core/home/unitKey';
import { shownName } from '../openRow';
import { CardHead } from './CardHead';
import { discOf } from './LampDisc';

type Props = { rows: readonly ControlRow[]; onSort: (rows: readonly ControlRow[]) => void };

/** The devices of a room while the user puts them in order. */
export const SortedRows = ({ rows, onSort }: Props) => (
  <SortableList
    items={[...rows]}
    keyOf={unitKey}
    nameOf={shownName}
    renderItem={row => (
      <View style={styles.row}>
        <CardHead name={shownName(row)} {...discOf(row)} />
      </View>
    )}
    onSort={onSort}
  />
);

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.m },
});
