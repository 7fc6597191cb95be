import { hostScreen } from '../../components/page/ScreenHost';
import { ColorControl } from './ColorControl';
import { ColorControlView } from './ColorControlView';
import { ColorPick } from './ColorPick';
import { ColorPickView } from './ColorPickView';

export const screens = {
  ColorControl: hostScreen(ColorControl, ColorControlView),
  ColorPick: hostScreen(ColorPick, ColorPickView),
};
