import { createContext, type ReactNode, useContext, useEffect, useRef, useState } from 'react';
import { Animated, KeyboardAvoidingView, Pressable, StyleSheet, View } from 'react-native';
import { I18n } from '../../core/I18n';
import { backKey } from '../../platform/system/backKey';
import { PictureButton } from '../controls/Button';
import { useSwipe } from '../controls/useSwipe';
import { glide } from '../look/glide';
import { Label } from '../look/Label';
import { palette } from '../look/palette';
import { radius, space } from '../look/style';
import { focusScope } from '../page/focusScope';
import { useInsets } from '../page/useInsets';
import { OnLayer } from './DialogLayer';
import { endRepeatedToast, makeRoomForDialog } from './toastPlace';

/** A screen reader calls a dialog by its title, or by its label where it shows none. */
type Named = { title: string; label?: string } | { title?: string; label: string };

export type DialogProps = {
  /** Pressing outside and the back key call it too. */
  onClose: () => void;
  /** At the lower edge, for menus and pickers, in place of the middle. */
  atBottom?: boolean;
  /** At the lower edge, with a grip that is pressed or swiped to grow it to the screen's height and back. */
  grows?: { isUp: boolean; onChange: (isUp: boolean) => void };
  /** At the left edge and as high as the screen; a swipe beside it pushes it away. */
  asDrawer?: boolean;
  /** A press beside it doesn't close it. One with a text field needn't say so. */
  insists?: boolean;
  children?: ReactNode;
};

/** A card above the screen. It shows for as long as it is drawn. */
export const Dialog = (props: DialogProps & Named) => (
  <OnLayer>
    <Card {...props} />
  </OnLayer>
);

const Inputs = createContext<{ count: number } | undefined>(undefined);

/** For a field: what was typed into it isn't thrown away by a stray press beside its dialog. */
export function useKeepsDialogOpen() {
  const inputs = useContext(Inputs);
  useEffect(() => {
    if (!inputs) return;
    inputs.count++;
    return () => {
      inputs.count--;
    };
  }, [inputs]);
}

/** The second touch of a double tap isn't meant for the dialog that the first one has opened. */
const DOUBLE_TAP_MS = 300;
/** What a drawer leaves free of the screen's width. */
const BESIDE_DRAWER = 90;

function Card({ title, label = title, onClose, atBottom, grows, asDrawer, insists, children }: DialogProps & Named) {
  const close = useRef(onClose);
  useEffect(() => {
    close.current = onClose;
  });
  useEffect(() => {
    const subscription = backKey.addDialog(() => close.current());
    return () => subscription.remove();
  }, []);
  useEffect(makeRoomForDialog, []);
  useEffect(() => endRepeatedToast(label), [label]);
  const [focus] = useState(focusScope);
  useEffect(focus.take, []);

  const [opened] = useState(Date.now);
  const [inputs] = useState({ count: 0 });
  const swipe = useSwipe(direction => direction === 'left' && onClose());
  const [shown] = useState(() => new Animated.Value(0));
  useEffect(() => glide(shown, 1), [shown]);

  const { top, bottom } = useInsets();
  const { scrim, popup, line } = palette();
  const isSheet = atBottom || grows !== undefined;
  const from = (distance: number) => shown.interpolate({ inputRange: [0, 1], outputRange: [distance, 0] });
  const entering = asDrawer ? { translateX: from(-48) } : { translateY: from(isSheet ? 48 : 12) };

  return (
    <Animated.View style={[styles.fill, { opacity: shown }]}>
      <View {...(asDrawer && swipe)} style={[StyleSheet.absoluteFill, asDrawer && swipe.style]}>
        <Pressable
          role="button"
          aria-label={I18n.t('close')}
          tabIndex={-1}
          style={[styles.fill, { backgroundColor: scrim }]}
          onPress={() => !insists && inputs.count === 0 && Date.now() - opened > DOUBLE_TAP_MS && onClose()}
        />
      </View>
      <KeyboardAvoidingView
        behavior="padding"
        // The keyboard covers what is kept free for the phone's lower edge.
        keyboardVerticalOffset={isSheet ? -bottom : 0}
        style={styles.fill}
        pointerEvents="box-none"
      >
        <View
          style={[styles.place, isSheet && [styles.bottom, { paddingTop: top + space.xxl }], asDrawer && styles.left]}
          pointerEvents="box-none"
        >
          <Animated.View
            {...focus.props}
            role="dialog"
            aria-label={label}
            aria-modal
            style={[
              styles.card,
              isSheet && [styles.sheet, { paddingBottom: space.s + bottom }],
              asDrawer && [styles.drawer, { paddingTop: top, paddingBottom: bottom }],
              (asDrawer || grows?.isUp) && styles.fill,
              { backgroundColor: popup, borderColor: line, transform: [entering] },
            ]}
          >
            {grows && <Grip {...grows} />}
            {!!title && (
              <View style={[styles.title, grows && styles.belowGrip]}>
                <Label kind="title" role="heading" aria-level={2} style={styles.centred}>
                  {title}
                </Label>
              </View>
            )}
            <Inputs value={inputs}>{children}</Inputs>
          </Animated.View>
        </View>
      </KeyboardAvoidingView>
    </Animated.View>
  );
}

function Grip({ isUp, onChange }: NonNullable<DialogProps['grows']>) {
  const swipe = useSwipe(direction => direction === (isUp ? 'down' : 'up') && onChange(!isUp));
  return (
    <View {...swipe}>
      <PictureButton
        label={I18n.t(isUp ? 'show_less' : 'show_more')}
        picture={isUp ? 'ICON_ZK_DOWN' : 'ICON_ZK_UP'}
        onPress={() => onChange(!isUp)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  place: { flex: 1, justifyContent: 'center', padding: space.xl },
  bottom: { justifyContent: 'flex-end', padding: 0 },
  left: { padding: 0, marginRight: BESIDE_DRAWER },
  card: { maxHeight: '100%', borderRadius: radius.card, borderWidth: StyleSheet.hairlineWidth, overflow: 'hidden' },
  sheet: { borderBottomLeftRadius: 0, borderBottomRightRadius: 0 },
  drawer: { borderTopLeftRadius: 0, borderBottomLeftRadius: 0 },
  title: { paddingTop: space.l, paddingHorizontal: space.l, paddingBottom: space.s },
  belowGrip: { paddingTop: 0 },
  centred: { textAlign: 'center' },
});
