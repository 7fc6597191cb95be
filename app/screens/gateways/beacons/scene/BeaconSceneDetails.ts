import { I18n } from '../../../../core/I18n';
import type { Routes } from '../../../../core/screen/routes';
import { Screen } from '../../../../core/screen/Screen';
import { toastShort } from '../../../../core/screen/ToastUtil';
import { LiveTargets } from '../../../common/live/LiveTargets';
import { storeBeaconScene } from './storedScene';

/** Gives the chosen targets their values, and stores the beacon scene. */
export class BeaconSceneDetails extends Screen<Routes['BeaconSceneDetails']> {
  state = {};

  readonly list = new LiveTargets(this, { router: 'BeaconSceneDetails', way: 'edits' });

  mounted() {
    this.list.open(this.params.devices);
  }

  unmounted() {
    this.params.callback(this.list.rows.value);
  }

  choose = () => this.navigation.goBack();

  finish = () => {
    if (storeBeaconScene(this.params.sceneName, this.list.rows.value)) toastShort(I18n.t('toast28'));
  };
}
