import { type ReactNode, useId, useState } from 'react';
import { Image, View } from 'react-native';
import Svg, { Defs, LinearGradient, Path, Stop } from 'react-native-svg';
import { constant } from '../../core/constant';
import { type PictureName, type PictureRole, pictureFile, pictures } from '../../core/theme/pictures';
import { type SceneIconForm, sceneIconFile, sceneIcons } from '../../core/theme/sceneIcons';
import { type Palette, palette } from './palette';

const gradients = {
  rainbow: ['#ff6b6b', '#ffd166', '#4ecb8f', '#5b9dff', '#b47cff'],
  whites: ['#ff9f43', '#ffc98a', '#5fa8ff'],
};

const solid = {
  text: 'text',
  muted: 'muted',
  accent: 'accent',
  warn: 'warn',
  bar: 'barText',
  tab: 'tabMuted',
  tabSelected: 'tabSelected',
} satisfies Record<Exclude<PictureRole, keyof typeof gradients>, keyof Palette>;

const isGradient = (role: string): role is keyof typeof gradients => role in gradients;

/** A drawing in one colour, or in the colours of a role. */
function Icon({ path, size = 24, colour }: { path: string; size?: number; colour: string }) {
  const id = useId();
  const stops = isGradient(colour) ? gradients[colour] : undefined;
  return (
    <View aria-hidden pointerEvents="none" style={{ width: size, height: size }}>
      <Svg width={size} height={size} viewBox="0 0 24 24">
        {stops && (
          <Defs>
            <LinearGradient id={id} x1="0" y1="0" x2="1" y2="0">
              {stops.map((stop, index) => (
                <Stop key={stop} offset={index / (stops.length - 1)} stopColor={stop} />
              ))}
            </LinearGradient>
          </Defs>
        )}
        <Path d={path} fill={stops ? `url(#${id})` : colour} fillRule="evenodd" />
      </Svg>
    </View>
  );
}

type Props = {
  name: PictureName;
  size?: number;
  /** In place of the picture's own colour, such as a lamp's light. */
  colour?: string;
  /** The theme's file may be much wider than it is high, as logos are. */
  wide?: boolean;
};

const WIDE = 3;

type FileProps = Pick<Props, 'wide'> & { file: string; size: number; children: ReactNode };

/** A file of a downloaded theme, or the drawing where there is none. */
function ThemeFile({ file, size, wide, children }: FileProps) {
  const [missing, setMissing] = useState('');
  const uri = constant.IMAGE_BASE_URI + file;
  if (uri === missing) return children;
  return (
    <Image
      aria-hidden
      source={{ uri }}
      resizeMode="contain"
      style={{ width: wide ? WIDE * size : size, height: size }}
      onError={() => setMissing(uri)}
    />
  );
}

/** The theme brings pictures of its own, in place of the drawings. */
export const hasFiles = () => !constant.IS_THEME_IMAGE_LOCAL && !!constant.IMAGE_BASE_URI;

/** A named picture of the current theme: a drawing, or the file of a downloaded theme. */
export function Picture({ name, size = 24, colour, wide }: Props) {
  const [path, role] = pictures[name];
  const drawing = (
    <Icon path={path} size={size} colour={colour ?? (isGradient(role) ? role : palette()[solid[role]])} />
  );
  if (!hasFiles()) return drawing;
  return (
    <ThemeFile file={pictureFile(name)} size={size} wide={wide}>
      {drawing}
    </ThemeFile>
  );
}

type SceneProps = { icon: number; form?: SceneIconForm; size?: number; colour?: string };

/** The picture that the user chose for a scene. */
export function SceneIcon({ icon, form = 'tile', size = 32, colour = palette().text }: SceneProps) {
  const drawing = <Icon path={sceneIcons[icon] ?? sceneIcons[0]} size={size} colour={colour} />;
  if (!hasFiles()) return drawing;
  return (
    <ThemeFile file={sceneIconFile(icon, form)} size={size}>
      {drawing}
    </ThemeFile>
  );
}
