import encodeQR from 'qr';
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { radius, space } from './style';

const SIZE = 220;

/** One line of the path for each run of dark squares. */
function pathOf(rows: readonly boolean[][]) {
  const runsOf = (row: readonly boolean[]) => [...row.map(Number).join('').matchAll(/1+/g)];
  return rows.flatMap((row, y) => runsOf(row).map(({ 0: run, index }) => `M${index} ${y}h${run.length}v1H${index}z`));
}

/** A text for another phone's camera, which needs black on white and a margin whatever the theme is. */
export function QrCode({ text, label }: { text: string; label: string }) {
  const { side, path } = useMemo(() => {
    const rows = encodeQR(text, 'raw', { border: 1 });
    return { side: rows.length, path: pathOf(rows).join('') };
  }, [text]);
  return (
    <View accessible role="img" aria-label={label} style={styles.margin}>
      <Svg width={SIZE} height={SIZE} viewBox={`0 0 ${side} ${side}`}>
        <Path d={path} fill="#000000" />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  margin: { alignSelf: 'center', padding: space.l, borderRadius: radius.small, backgroundColor: '#ffffff' },
});
