/*
 * Lists the home's own scenes and hands the id of the picked one to the caller's callback. The
 * scene marked at the start comes from the params, where `SwitchButtonSetting` passes -1 for none.
 */
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { OptionList } from '../../common/options/OptionList';
import type { Option, OptionTable } from '../../common/options/optionTable';
import { ownScenes } from '../../common/scenes/scenes';

/** The scene that a key or a timer recalls. */
export class SwitchChooseScene extends OptionList<Routes['SwitchChooseScene']> {
  protected describe(): OptionTable {
    return {
      title: I18n.t('page1_txt2'),
      options: ownScenes().map(({ sceneId, name }) => ({ name, value: sceneId })),
      value: this.params.sceneId,
    };
  }

  protected answer({ value }: Option) {
    this.params.callback(value);
  }
}
