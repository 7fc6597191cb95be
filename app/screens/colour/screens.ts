import { hostScreen } from '../../components/page/ScreenHost';
import { ColorControl } from './ColorControl';
import { ColorControlView } from './ColorControlView';
import { ColorPick } from './pick/ColorPick';
import { ColorPickView } from './pick/ColorPickView';

export const screens = {
  ColorControl: hostScreen(ColorControl, ColorControlView),
  ColorPick: hostScreen(ColorPick, ColorPickView),
};
