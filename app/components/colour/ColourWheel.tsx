/*
 * Lets the user pick a hue by its angle and a saturation by its distance from the centre. Fingers,
 * arrow keys and screen readers all change one held value, which places the marker and names the
 * colour, while the caller is told through its handlers. The same two functions paint the wheel
 * and read the finger, so the colour under a finger is the one that is picked.
 */
import { useRef } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { degreesText, percentText, UNKNOWN } from '../../core/numberTexts';
import { adjustable } from '../controls/adjustable';
import { useFinger } from '../controls/useFinger';
import { useHeld } from '../controls/useHeld';
import { type Light, paint } from '../look/paint';
import { radius } from '../look/style';
import { keyboard } from '../page/keyboard';

/** `hue` in degrees, `saturation` in percent. */
export type WheelColour = { hue: number; saturation: number };

type Props = {
  label: string;
  value: WheelColour;
  /** The light isn't coloured: the wheel is faded, and has no marker until it is used. */
  isIdle?: boolean;
  /** Told while the finger moves, at most every 200 ms. */
  onMove?: (value: WheelColour) => void;
  onRelease: (value: WheelColour) => void;
};

/**
 * Half of it is the padding around the colours, the marker's negative margin, and what is taken
 * off the radius; the three must agree for the marker to sit under the finger.
 */
const MARKER = 32;

/** The full hue, mixed with white. */
function colourOf({ hue, saturation }: WheelColour): Light {
  const channel = (turn: number) => {
    // For hue 0 the turns 5, 3 and 1 give k of 5, 3 and 1, so red loses nothing and green and blue
    // lose all of the saturation: 1, 0, 0 at 100%, and 1, 0.5, 0.5 at 50%.
    const k = (turn + hue / 60) % 6;
    return 1 - (saturation / 100) * Math.max(0, Math.min(k, 4 - k, 1));
  };
  return [channel(5), channel(3), channel(1)];
}

/** The colour at a point whose distance from the centre is 1 at the rim. */
function colourAt(x: number, y: number): WheelColour {
  // Screens count y downwards, so it is negated to let hues run anticlockwise from the right.
  const hue = (Math.atan2(-y, x) * 180) / Math.PI;
  // The angle comes as -180 to 180 and is brought to 0 up to 360: straight down is -90, so 270.
  // Beyond the rim the saturation stays at 100.
  return { hue: (hue + 360) % 360, saturation: Math.min(1, Math.sqrt(x * x + y * y)) * 100 };
}

let picture: string | undefined;

function wheelPicture() {
  // Painted at first use and shared by all wheels. The picture is square: its corners take the
  // colour of the rim and are cut off by the round style.
  picture ??= paint(128, 128, (x, y) => colourOf(colourAt(2 * x - 1, 2 * y - 1)));
  return picture;
}

const css = (colour: WheelColour) =>
  `rgb(${colourOf(colour)
    .map(channel => Math.round(255 * channel))
    .join()})`;

const arrows: Record<string, [hue: number, saturation: number] | undefined> = {
  ArrowRight: [5, 0],
  ArrowLeft: [-5, 0],
  ArrowUp: [0, 5],
  ArrowDown: [0, -5],
};

/** Hues around a circle, paler towards its middle. */
export function ColourWheel({ label, value, isIdle, ...handlers }: Props) {
  // A ref will do, as only touches need the width; the marker is placed in percent, so a new width
  // needs no render.
  const width = useRef(0);
  const { shown, isHeld, grab, move, release, step } = useHeld(value, handlers);
  const under = ({ x, y }: { x: number; y: number }) => {
    const centre = width.current / 2;
    // The padding is part of the measured width. At 200 the centre is 100 and the rim 84, so a
    // finger at (184, 100) gives hue 0 at 100%.
    const rim = centre - MARKER / 2;
    return colourAt((x - centre) / rim, (y - centre) / rim);
  };
  const finger = useFinger({
    onTouch: point => grab(under(point)),
    onMove: point => move(under(point)),
    onLift: point => release(under(point)),
  });
  const turn = (hue: number, saturation: number) =>
    step({
      hue: (shown.hue + hue + 360) % 360,
      saturation: Math.min(100, Math.max(0, shown.saturation + saturation)),
    });

  const isBlank = isIdle && !isHeld;
  const angle = (shown.hue * Math.PI) / 180;
  // In percent of the width of the colours: full saturation is 50, from the centre to the rim. Hue
  // 90 at 100% puts the marker at left 50%, top 0%.
  const reach = shown.saturation / 2;
  return (
    <View
      {...adjustable({
        label,
        value: Math.round(shown.hue),
        min: 0,
        max: 360,
        text: isBlank ? UNKNOWN : `${degreesText(Math.round(shown.hue))}, ${percentText(Math.round(shown.saturation))}`,
        // Only the direction counts, so a step of any size turns the hue by 5°, like an arrow key.
        onStep: steps => turn(5 * Math.sign(steps), 0),
      })}
      {...keyboard(key => {
        const change = arrows[key];
        if (change) turn(...change);
        // True for the four arrows only; any other key changes nothing here.
        return !!change;
      })}
      {...finger}
      onLayout={event => {
        width.current = event.nativeEvent.layout.width;
      }}
      style={[styles.wheel, finger.style]}
    >
      <View pointerEvents="none">
        <Image aria-hidden source={{ uri: wheelPicture() }} style={[styles.colours, isBlank && styles.idle]} />
        {!isBlank && (
          <View
            style={[
              styles.marker,
              {
                left: `${50 + Math.cos(angle) * reach}%`,
                top: `${50 - Math.sin(angle) * reach}%`,
                backgroundColor: css(shown),
              },
            ]}
          />
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // The marker lies within it at the rim too, so that a finger can take hold of all of it.
  wheel: { padding: MARKER / 2, borderRadius: radius.round },
  colours: { width: '100%', aspectRatio: 1, borderRadius: radius.round },
  idle: { opacity: 0.45 },
  marker: {
    position: 'absolute',
    width: MARKER,
    height: MARKER,
    margin: -MARKER / 2,
    borderRadius: MARKER / 2,
    borderWidth: 3,
    borderColor: '#ffffff',
    boxShadow: '0 1px 6px #00000080',
  },
});
