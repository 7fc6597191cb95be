/*
 * Cuts its children into rows and fills up the last one with empty cells, so that its tiles stay
 * as wide as the others.
 */
import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '../look/style';

/** Tiles of the same width side by side. */
export function Grid({ columns, children }: { columns: number; children: ReactNode }) {
  const tiles = Children.toArray(children);
  // Five tiles in 2 columns make 3 rows, the last with one tile and one empty cell.
  const rows = Array.from({ length: Math.ceil(tiles.length / columns) }, (_, row) =>
    tiles.slice(row * columns, (row + 1) * columns),
  );
  return (
    <View style={styles.grid}>
      {rows.map((row, index) => (
        <View key={index} style={styles.row}>
          {Array.from({ length: columns }, (_, column) => (
            <View key={column} style={styles.cell}>
              {row[column]}
            </View>
          ))}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { gap: space.m },
  row: { flexDirection: 'row', gap: space.m },
  cell: { flex: 1 },
});
