import {
  mdiAccountGroupOutline,
  mdiBookOpenPageVariantOutline,
  mdiBriefcaseOutline,
  mdiCoffeeOutline,
  mdiHeartOutline,
  mdiHomeExportOutline,
  mdiHomeImportOutline,
  mdiLightbulbOffOutline,
  mdiLightbulbOn,
  mdiMusicNote,
  mdiPartyPopper,
  mdiSilverwareForkKnife,
  mdiSofaOutline,
  mdiTelevision,
  mdiWeatherNight,
  mdiWeatherSunsetUp,
} from '@mdi/js';

/** The pictures of scenes, by a scene's `icon`. 12 and 13 belong to the two built-in scenes. */
export const sceneIcons = [
  mdiHomeImportOutline,
  mdiHomeExportOutline,
  mdiWeatherSunsetUp,
  mdiWeatherNight,
  mdiTelevision,
  mdiBookOpenPageVariantOutline,
  mdiSilverwareForkKnife,
  mdiSofaOutline,
  mdiAccountGroupOutline,
  mdiPartyPopper,
  mdiBriefcaseOutline,
  mdiMusicNote,
  mdiLightbulbOn,
  mdiLightbulbOffOutline,
  mdiCoffeeOutline,
  mdiHeartOutline,
];

/** On a tile, and in the editor's choice of icons. */
const fileNames = { tile: 'home_scene_icon_nor', offered: 'edit_scene_icon_nor', chosen: 'edit_scene_icon_pre' };

export type SceneIconForm = keyof typeof fileNames;

/** Where a downloaded theme has an icon of its own. */
export const sceneIconFile = (icon: number, form: SceneIconForm) => `${fileNames[form]}${icon}@3x.png`;
