import { HomeChange } from '../../../core/codes';
import { editHomes } from '../../../core/home/homes';
import type { HomeEntry } from '../../../core/home/homeTypes';
import { I18n } from '../../../core/I18n';
import { toastShort } from '../../../core/screen/ToastUtil';
import { joinHome } from '../../../mesh/joinHome';
import { openHomePage } from '../../common/homeRoute';
import { ScanScreen } from '../../common/scanning/ScanScreen';
import { waitFor } from '../../common/writes/waitFor';
import { fetchSharedHome } from './sharedHome';

/** Takes over the home that another phone shows as a code. */
export class ScanQR extends ScanScreen {
  state = {};

  private isBusy = false;

  protected async take(text: string) {
    if (this.isBusy) return;
    this.isBusy = true;
    const home = await waitFor(this, () => fetchSharedHome(text));
    if (typeof home === 'object') return this.enter(home);
    this.isBusy = false;
    toastShort(I18n.t(home));
    if (home === 'check_net') this.takeAgain();
  }

  private enter(home: HomeEntry) {
    const { netId } = home.netData[0];
    editHomes(homes => {
      const others = homes.filter(({ netData }) => String(netData[0].netId) !== netId);
      homes.splice(0, homes.length, ...others, home);
    });
    joinHome(home, HomeChange.SWITCHED);
    openHomePage(this.navigation);
  }
}
