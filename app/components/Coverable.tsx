import { type ReactNode, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCovered } from './useCovered';

/** While it is covered, neither the keyboard nor a screen reader reaches what is in it. */
export function Coverable({ isCovered, children }: { isCovered: boolean; children?: ReactNode }) {
  const view = useRef<View>(null);
  useCovered(view, isCovered);
  return (
    <View ref={view} style={styles.fill} aria-hidden={isCovered}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
