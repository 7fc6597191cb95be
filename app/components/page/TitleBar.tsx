import { createContext, useContext } from 'react';
import { StyleSheet, View } from 'react-native';
import { I18n } from '../../core/I18n';
import type { PictureName } from '../../core/theme/pictures';
import { PictureButton } from '../controls/Button';
import { Touch } from '../controls/Touch';
import { Label } from '../look/Label';
import { Picture } from '../look/Picture';
import { palette } from '../look/palette';
import { space, touchSize } from '../look/style';
import { useInsets } from './useInsets';

/** Leaves the screen, as the phone's back key does. */
export const GoBack = createContext<(() => void) | undefined>(undefined);

export type TitleBarProps = {
  title: string;
  /** The title can be pressed and shows an arrow. */
  onTitle?: () => void;
  /** For what only the support needs to know of: nothing shows that the title takes taps. */
  onTitleTap?: () => void;
  /** What the title names can't be reached. */
  isPale?: boolean;
  /** In place of leaving the screen; false leaves the arrow out. */
  onBack?: (() => void) | false;
  /** An action in the place of the arrow, by its name or drawn as a picture. */
  left?: string;
  leftPicture?: PictureName;
  onLeft?: () => void;
  /** The same at the right end. */
  right?: string;
  rightPicture?: PictureName;
  onRight?: () => void;
  /** It can't act yet. */
  rightDisabled?: boolean;
};

export function TitleBar({ title, onTitle, onTitleTap, isPale, onBack, ...sides }: TitleBarProps) {
  const leave = useContext(GoBack);
  const { top } = useInsets();
  const { bar, barText } = palette();
  const back = onBack ?? leave;
  const text = (
    <>
      {isPale && <Picture name="ICON_UNREACHED" size={18} colour={barText} />}
      <Label
        kind="title"
        colour="barText"
        numberOfLines={3}
        role={title ? 'heading' : undefined}
        aria-level={1}
        onPress={onTitleTap}
        suppressHighlighting
        style={styles.text}
      >
        {title}
      </Label>
    </>
  );
  return (
    <View style={[styles.bar, { backgroundColor: bar, paddingTop: top }]}>
      {sides.left || !back ? (
        <Side label={sides.left} picture={sides.leftPicture} onPress={sides.onLeft} />
      ) : (
        <Side label={I18n.t('back')} picture="ARROW_ICON_LEFT" size={30} onPress={back} />
      )}
      {onTitle ? (
        <Touch label={title} onPress={onTitle} style={styles.title}>
          {text}
          <Picture name="ARROW_ICON_DOWN" />
        </Touch>
      ) : (
        <View style={styles.title}>{text}</View>
      )}
      <Side
        label={sides.right}
        picture={sides.rightPicture}
        onPress={sides.onRight}
        disabled={sides.rightDisabled}
        isRight
      />
    </View>
  );
}

type SideProps = {
  label?: string;
  picture?: PictureName;
  size?: number;
  onPress?: () => void;
  disabled?: boolean;
  isRight?: boolean;
};

/** Both sides are as wide as each other, until a long title needs what they don't use. */
function Side({ label, picture, size, isRight, ...touch }: SideProps) {
  if (!label) return <View style={[styles.side, styles.yielding, styles.empty]} />;
  return (
    <View style={[styles.side, picture && styles.yielding, isRight && styles.right]}>
      {picture ? (
        <PictureButton {...touch} label={label} picture={picture} size={size} colour={palette().barText} />
      ) : (
        <Touch {...touch} label={label} style={styles.action}>
          <Label kind="strong" colour="barText" numberOfLines={2} style={styles.actionText}>
            {label}
          </Label>
        </Touch>
      )}
    </View>
  );
}

const SIDE = 72;

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center' },
  side: { minWidth: SIDE, minHeight: 52, flexDirection: 'row', alignItems: 'center' },
  // They take what the title leaves, before it gets any of it.
  yielding: { flexGrow: 1000, minWidth: 0, maxWidth: SIDE },
  empty: { flexBasis: space.l },
  right: { justifyContent: 'flex-end' },
  title: {
    flexGrow: 1,
    flexShrink: 1,
    minHeight: touchSize,
    paddingVertical: space.s,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
  },
  text: { flexShrink: 1, textAlign: 'center' },
  actionText: { textAlign: 'center', lineHeight: 19 },
  // A long name takes two lines, and leaves the title its room.
  action: { maxWidth: 148, minHeight: touchSize, justifyContent: 'center', paddingHorizontal: space.l },
});
