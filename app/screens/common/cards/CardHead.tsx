import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Label } from '../../../components/look/Label';
import { Picture } from '../../../components/look/Picture';
import { onLight, palette } from '../../../components/look/palette';
import { radius, space } from '../../../components/look/style';
import { I18n } from '../../../core/I18n';
import type { PictureName } from '../../../core/theme/pictures';

export type HeadProps = {
  name: string;
  picture?: PictureName;
  /** The colour of the light while it is on. */
  light?: string;
  isOffline?: boolean;
};

/** What a screen reader says. */
export const cardName = ({ name, isOffline }: HeadProps) => (isOffline ? `${name}, ${I18n.t('offline')}` : name);

/** What every card of the lists begins with. A lamp that is on shines in its own colour. */
export const CardHead = ({ name, picture, light, isOffline, children }: HeadProps & { children?: ReactNode }) => (
  <>
    <View
      style={[
        styles.disc,
        { backgroundColor: light ?? palette().field },
        // White light would be lost on a white card.
        light !== undefined && { borderWidth: 1, borderColor: palette().track },
        isOffline && styles.pale,
      ]}
    >
      {picture && <Picture name={picture} colour={light && onLight(light)} />}
    </View>
    <Label numberOfLines={2} style={[styles.name, isOffline && styles.pale]}>
      {name}
    </Label>
    {isOffline && (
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

const styles = StyleSheet.create({
  disc: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center', borderRadius: radius.round },
  name: { flex: 1, minWidth: 0 },
  pale: { opacity: 0.5 },
});

export const cardStyles = StyleSheet.create({
  card: { marginBottom: GAP, borderRadius: radius.card },
  head: { height: HEAD, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.m },
  slider: { height: SLIDER },
});
