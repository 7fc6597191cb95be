import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { glowGround } from '../../../components/colour/glow';
import { Label } from '../../../components/look/Label';
import { palette } from '../../../components/look/palette';
import { radius, space } from '../../../components/look/style';
import { I18n } from '../../../core/I18n';
import { type DiscProps, glowOf, LampDisc } from './LampDisc';

export type HeadProps = DiscProps & {
  name: string;
  /** The card is for all devices of a room together. */
  isForAll?: boolean;
};

/** What a screen reader says. */
export const cardName = ({ name, isOffline }: HeadProps) => (isOffline ? `${name}, ${I18n.t('offline')}` : name);

/** A lit lamp tints its card. The card for a whole room is a frame, so that it isn't taken for one more lamp. */
export function cardGround(head: HeadProps) {
  if (head.isForAll) return { boxShadow: `inset 0 0 0 1.5px ${palette().track}` };
  const glow = glowOf(head);
  return { backgroundColor: glow ? glowGround(glow) : palette().card };
}

/** What every card of the lists begins with. */
export const CardHead = ({ name, isForAll, children, ...disc }: HeadProps & { children?: ReactNode }) => (
  <>
    <LampDisc {...disc} />
    <Label
      kind={isForAll ? 'title' : 'body'}
      colour={disc.isOffline ? 'muted' : 'text'}
      numberOfLines={2}
      style={styles.name}
    >
      {name}
    </Label>
    {disc.isOffline && (
      <Label kind="note" colour="muted">
        {I18n.t('offline')}
      </Label>
    )}
    {children}
  </>
);

const HEAD = 64;
const SLIDER = 44;
/** Below every card. */
const GAP = space.s;

/** With the gap below it: a long list has to know the height of a card that it hasn't drawn. */
export const cardHeight = (hasSlider: boolean) => HEAD + (hasSlider ? SLIDER : 0) + GAP;

const styles = StyleSheet.create({ name: { flex: 1, minWidth: 0 } });

export const cardStyles = StyleSheet.create({
  card: { marginBottom: GAP, borderRadius: radius.card },
  head: {
    height: HEAD,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.m,
    borderRadius: radius.card,
  },
  slider: { height: SLIDER },
});
