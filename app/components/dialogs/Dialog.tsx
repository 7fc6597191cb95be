import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Animated, KeyboardAvoidingView, Pressable, StyleSheet, View } from 'react-native';
import { I18n } from '../../core/I18n';
import { backKey } from '../../platform/backKey';
import { glide } from '../look/glide';
import { Label } from '../look/Label';
import { palette } from '../look/palette';
import { radius, space } from '../look/style';
import { useInsets } from '../page/useInsets';
import { OnLayer } from './DialogLayer';

export type DialogProps = {
  title?: string;
  /** Pressing outside and the back key call it too. */
  onClose: () => void;
  /** At the lower edge, for menus and pickers, in place of the middle. */
  atBottom?: boolean;
  children?: ReactNode;
};

/** A card above the screen. It shows for as long as it is drawn. */
export const Dialog = (props: DialogProps) => (
  <OnLayer>
    <Card {...props} />
  </OnLayer>
);

/** The second touch of a double tap isn't meant for the dialog that the first one has opened. */
const DOUBLE_TAP_MS = 300;

function Card({ title, onClose, atBottom, children }: DialogProps) {
  const close = useRef(onClose);
  useEffect(() => {
    close.current = onClose;
  });
  useEffect(() => {
    const subscription = backKey.addListener(() => {
      close.current();
      return true;
    });
    return () => subscription.remove();
  }, []);

  const [opened] = useState(Date.now);
  const [shown] = useState(() => new Animated.Value(0));
  useEffect(() => glide(shown, 1), [shown]);
  const { top, bottom } = useInsets();
  const { scrim, popup, line } = palette();
  const rise = shown.interpolate({ inputRange: [0, 1], outputRange: [atBottom ? 48 : 12, 0] });

  return (
    <Animated.View style={[styles.layer, { opacity: shown }]}>
      <Pressable
        style={[StyleSheet.absoluteFill, { backgroundColor: scrim }]}
        onPress={() => Date.now() - opened > DOUBLE_TAP_MS && onClose()}
        aria-label={I18n.t('close')}
      />
      <KeyboardAvoidingView
        behavior="padding"
        // The keyboard covers what is kept free for the phone's lower edge.
        keyboardVerticalOffset={atBottom ? -bottom : 0}
        style={styles.layer}
        pointerEvents="box-none"
      >
        <View
          style={[styles.place, atBottom && [styles.bottom, { paddingTop: top + space.xxl }]]}
          pointerEvents="box-none"
        >
          <Animated.View
            role="dialog"
            aria-label={title}
            aria-modal
            style={[
              styles.card,
              atBottom && [styles.sheet, { paddingBottom: space.s + bottom }],
              { backgroundColor: popup, borderColor: line, transform: [{ translateY: rise }] },
            ]}
          >
            {!!title && (
              <View style={styles.title}>
                <Label kind="title" role="heading" style={styles.centred}>
                  {title}
                </Label>
              </View>
            )}
            {children}
          </Animated.View>
        </View>
      </KeyboardAvoidingView>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  layer: { flex: 1 },
  place: { flex: 1, justifyContent: 'center', padding: space.xl },
  bottom: { justifyContent: 'flex-end', padding: 0 },
  card: { maxHeight: '100%', borderRadius: radius.card, borderWidth: StyleSheet.hairlineWidth, overflow: 'hidden' },
  sheet: { borderBottomLeftRadius: 0, borderBottomRightRadius: 0 },
  title: { paddingTop: space.l, paddingHorizontal: space.l, paddingBottom: space.s },
  centred: { textAlign: 'center' },
});
