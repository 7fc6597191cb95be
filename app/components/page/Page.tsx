import { type ReactNode, useContext, useState } from 'react';
import { KeyboardAvoidingView, Platform, ScrollView, StyleSheet, View } from 'react-native';
import { HoldPage } from '../controls/useFinger';
import { space } from '../look/style';
import { Background } from './Background';
import { IsCovered } from './Coverable';
import { TitleBar, type TitleBarProps } from './TitleBar';
import { useInsets } from './useInsets';

export { GoBack } from './TitleBar';

type Props = TitleBarProps & {
  /** Stays at the lower edge. */
  footer?: ReactNode;
  /** A page that brings its own list doesn't scroll as a whole. */
  scrolls?: boolean;
  /** Names what is on show where a page has several contents: each begins at its top. */
  part?: string;
  children?: ReactNode;
};

export function Page({ scrolls = true, part, footer, children, ...bar }: Props) {
  const { bottom } = useInsets();
  const [isHeld, setHeld] = useState(false);
  // The keyboard of a dialog doesn't concern the page below, and iPhones move what scrolls themselves.
  const makesRoom = !useContext(IsCovered) && !(scrolls && Platform.OS === 'ios');
  return (
    <View style={styles.page}>
      <Background />
      <TitleBar {...bar} />
      <KeyboardAvoidingView behavior="padding" enabled={makesRoom} keyboardVerticalOffset={-bottom} style={styles.page}>
        {scrolls ? (
          <ScrollView
            key={part}
            // On iPhones it also brings the field into sight.
            automaticallyAdjustKeyboardInsets
            keyboardShouldPersistTaps="handled"
            scrollEnabled={!isHeld}
            contentContainerStyle={[styles.content, !footer && { paddingBottom: space.xl + bottom }]}
          >
            <HoldPage value={setHeld}>{children}</HoldPage>
          </ScrollView>
        ) : (
          <View style={styles.page}>{children}</View>
        )}
        {!!footer && <View style={[styles.footer, { paddingBottom: space.m + bottom }]}>{footer}</View>}
      </KeyboardAvoidingView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { flexGrow: 1, gap: space.l, padding: space.l },
  footer: { gap: space.m, paddingTop: space.m, paddingHorizontal: space.l },
});
