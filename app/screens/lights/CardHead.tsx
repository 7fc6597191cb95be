import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Label } from '../../components/Label';
import { Picture } from '../../components/Picture';
import { mix, palette } from '../../components/palette';
import { radius, space } from '../../components/style';
import type { PictureName } from '../../core/pictures';

export type HeadProps = {
  name: string;
  note?: string;
  picture?: PictureName;
  /** The colour of the light while it is on. */
  light?: string;
  /** It can't be reached. */
  isPale?: boolean;
};

/** What every card of the lists begins with. A lamp that is on shines in its own colour. */
export const CardHead = ({ name, note, picture, light, isPale, right }: HeadProps & { right: ReactNode }) => (
  <>
    <View style={[styles.disc, { backgroundColor: light ?? palette().field }, isPale && styles.pale]}>
      {picture && <Picture name={picture} colour={light && mix('#000000', light, 0.75)} />}
    </View>
    <View style={[styles.texts, isPale && styles.pale]}>
      <Label numberOfLines={note ? 1 : 2}>{name}</Label>
      {!!note && (
        <Label kind="note" colour="muted" numberOfLines={1}>
          {note}
        </Label>
      )}
    </View>
    {right}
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
  texts: { flex: 1 },
  pale: { opacity: 0.5 },
});

export const cardStyles = StyleSheet.create({
  card: { marginBottom: GAP, borderRadius: radius.card },
  head: { height: HEAD, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.m },
  slider: { height: SLIDER },
});
