import { I18n } from '../I18n';

const texts = [
  'sky_light_scene1',
  'sky_light_scene2',
  'sky_light_scene3',
  'sky_light_scene4',
  'sky_light_scene5',
  'sky_light_scene6',
  'sky_light_scene7',
  'sky_light_scene8',
  'sky_light_scene9',
  'sky_light_scene10',
] as const;

/** Sky lights hold these scenes from the start. */
export const skyScenes = () => texts.map((text, index) => ({ sceneId: 245 + index, name: I18n.t(text) }));
