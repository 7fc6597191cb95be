import { createContext, type ReactNode, useContext, useState } from 'react';
import { KeyboardAvoidingView, Platform, ScrollView, StyleSheet, View } from 'react-native';
import { I18n } from '../../core/I18n';
import type { PictureName } from '../../core/theme/pictures';
import { PictureButton } from '../controls/Button';
import { Touch } from '../controls/Touch';
import { HoldPage } from '../controls/useFinger';
import { Label } from '../look/Label';
import { Picture } from '../look/Picture';
import { palette } from '../look/palette';
import { space, touchSize } from '../look/style';
import { Background } from './Background';
import { IsCovered } from './Coverable';
import { useInsets } from './useInsets';

/** Leaves the screen, as the phone's back key does. */
export const GoBack = createContext<(() => void) | undefined>(undefined);

type Props = {
  title: string;
  /** The title can be pressed and shows an arrow. */
  onTitle?: () => void;
  /** What the title names can't be reached. */
  isPale?: boolean;
  /** In place of leaving the screen; false leaves the arrow out. */
  onBack?: (() => void) | false;
  /** The action at the right end, by its name or drawn as a picture. */
  right?: string;
  rightPicture?: PictureName;
  onRight?: () => void;
  /** Stays at the lower edge. */
  footer?: ReactNode;
  /** A page that brings its own list doesn't scroll as a whole. */
  scrolls?: boolean;
  children?: ReactNode;
};

export function Page({ scrolls = true, footer, children, ...bar }: Props) {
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

function TitleBar({ title, onTitle, isPale, onBack, right, rightPicture, onRight }: Omit<Props, 'children'>) {
  const leave = useContext(GoBack);
  const { top } = useInsets();
  const { bar } = palette();
  const back = onBack ?? leave;
  const text = (
    <Label kind="title" colour="barText" numberOfLines={1} role="heading" style={[styles.text, isPale && styles.pale]}>
      {title}
    </Label>
  );
  return (
    <View style={[styles.bar, { backgroundColor: bar, paddingTop: top }]}>
      <View style={styles.side}>
        {back && <PictureButton label={I18n.t('back')} picture="ARROW_ICON_LEFT" size={30} onPress={back} />}
      </View>
      {onTitle ? (
        <Touch label={title} onPress={onTitle} style={styles.title}>
          {text}
          <Picture name="ARROW_ICON_DOWN" />
        </Touch>
      ) : (
        <View style={styles.title}>{text}</View>
      )}
      <View style={[styles.side, styles.right]}>
        {!!right && rightPicture && <PictureButton label={right} picture={rightPicture} onPress={onRight} />}
        {!!right && !rightPicture && (
          <Touch label={right} onPress={onRight} style={styles.action}>
            <Label kind="strong" colour="barText" numberOfLines={1}>
              {right}
            </Label>
          </Touch>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { flexGrow: 1, gap: space.l, padding: space.l },
  footer: { gap: space.m, paddingTop: space.m, paddingHorizontal: space.l },
  bar: { flexDirection: 'row', alignItems: 'center' },
  side: { minWidth: 72, minHeight: 52, flexDirection: 'row', alignItems: 'center' },
  right: { justifyContent: 'flex-end' },
  title: { flex: 1, minHeight: touchSize, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  text: { flexShrink: 1, textAlign: 'center' },
  pale: { opacity: 0.5 },
  action: { minHeight: touchSize, justifyContent: 'center', paddingHorizontal: space.l },
});
