import { StyleSheet, View } from 'react-native';
import { Label } from '../../components/look/Label';
import { space } from '../../components/look/style';
import { LampDisc } from '../common/cards/LampDisc';
import type { ActionLine } from './actionLines';

/** What a screen reader says of a timer's actions. */
export const spoken = (lines: readonly ActionLine[]) =>
  lines.flatMap(({ name, state }) => (state ? [name, state] : name)).join(', ');

/** What a timer does, a line for each action. The blanks keep the texts apart as words. */
export const ActionList = ({ lines }: { lines: readonly ActionLine[] }) => (
  <View style={styles.lines}>
    {lines.map(({ name, state, disc }, place) => (
      <View key={place} style={styles.line}>
        <LampDisc {...disc} size={32} />
        <View style={styles.texts}>
          <Label>{`${name} `}</Label>
          {!!state && <Label kind="note" colour="muted">{`${state} `}</Label>}
        </View>
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  lines: { flexShrink: 1, flexGrow: 1, gap: space.s, paddingVertical: space.xs },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  texts: { flex: 1 },
});
