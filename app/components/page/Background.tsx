import { Image, StyleSheet, View } from 'react-native';
import { constant } from '../../core/constant';
import { Gradient } from '../look/Gradient';
import { palette } from '../look/palette';

/** What every page stands on: a quiet run of the palette, and the picture of a downloaded theme. */
export function Background() {
  const { base, page } = palette();
  const folder = constant.IS_THEME_IMAGE_LOCAL ? '' : constant.IMAGE_BASE_URI;
  return (
    <View style={StyleSheet.absoluteFill} pointerEvents="none" aria-hidden>
      <Gradient colours={[base, page]} falls />
      {!!folder && <Image source={{ uri: `${folder}bg_image@3x.png` }} style={StyleSheet.absoluteFill} />}
    </View>
  );
}
