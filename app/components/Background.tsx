/*
 * Fills its parent with a gradient from the palette's base colour down to its page colour, and
 * lays the theme's picture over it unless that theme is marked as local. It takes no touches.
 */
import { useId } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';
import { constant } from '../core/constant';
import { palette } from './palette';

/** What every page stands on: a quiet run of the palette, and the picture of a downloaded theme. */
export function Background() {
  // The fill finds its gradient by this id, so two backgrounds on one web page mustn't share it.
  const id = useId();
  const { base, page } = palette();
  const uri = constant.IS_THEME_IMAGE_LOCAL ? '' : constant.IMAGE_BASE_URI;
  return (
    <View style={StyleSheet.absoluteFill} pointerEvents="none" aria-hidden>
      <Svg width="100%" height="100%">
        <Defs>
          <LinearGradient id={id} x1="0" y1="0" x2="0" y2="1">
            <Stop offset="0" stopColor={base} />
            <Stop offset="1" stopColor={page} />
          </LinearGradient>
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${id})`} />
      </Svg>
      {uri && <Image source={{ uri: `${uri}bg_image@3x.png` }} resizeMode="cover" style={StyleSheet.absoluteFill} />}
    </View>
  );
}
