import { createContext, type ReactNode, useContext, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCovered } from './useCovered';

export const IsCovered = createContext(false);

/** While it is covered, neither the keyboard nor a screen reader reaches what is in it. */
export function Coverable({ isCovered, children }: { isCovered: boolean; children?: ReactNode }) {
  const view = useRef<View>(null);
  const isOuterCovered = useContext(IsCovered);
  useCovered(view, isCovered);
  return (
    <View ref={view} style={styles.fill} aria-hidden={isCovered}>
      <IsCovered value={isCovered || isOuterCovered}>{children}</IsCovered>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
