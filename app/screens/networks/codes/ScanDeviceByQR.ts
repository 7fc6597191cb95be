import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import type { ScanDataEntry } from '../../../core/home/deviceTypes';
import { I18n } from '../../../core/I18n';
import { Life } from '../../../core/Life';
import type { Routes } from '../../../core/screen/routes';
import { toastShort } from '../../../core/screen/ToastUtil';
import { ScanUtil } from '../../../devices/ScanUtil';
import { ZiRuzUdi } from '../../../platform/mesh';
import type { AddressText } from '../../../platform/mesh/contract';
import type { AddingHost } from '../../adding/AddingHost';
import { ScanTipsUtil } from '../../adding/ScanTipsUtil';
import { ScanScreen } from '../../common/scanning/ScanScreen';
import { ADVERTISE_MS, advertiseReset, readLabel } from './deviceLabel';

/** Before the reset the radio has to end its last scan, and after it the device has to start. */
const PAUSE_MS = 2000;
const SEARCH_MS = 15_000;

/** The pages of the editions take every kind. */
const kinds: Record<string, AddingHost['kind'] | undefined> = { Page2: 'light', Page3: 'curtain', Page4: 'sensor' };

type State = {
  /** Of a found device that belongs on another page. */
  apperance?: number;
};

/** Resets the device whose label the user scans, finds it as a new one, and hands it to the page that adds it. */
export class ScanDeviceByQR extends ScanScreen<Routes['ScanDeviceByQR'], State> {
  state: State = {};

  /** The steps for the last label. */
  private search?: Life;
  /** The scan goes on for the page that adds the device. */
  private isHandedBack = false;

  unmounted() {
    this.search?.end();
    if (!this.isHandedBack) ZiRuzUdi.scanStopDevice();
    constant.IS_SCAN_DEVICE = false;
  }

  protected take(text: string) {
    const btAddr = readLabel(text);
    if (!btAddr) return this.refuse();
    this.close();
    this.search?.end();
    this.search = this.lookFor(btAddr);
  }

  private lookFor(btAddr: AddressText) {
    const search = new Life();
    search.untilEnd(this.showLoading(SEARCH_MS, 'scan_device_by_qr_tips6', () => this.giveUp()));
    ZiRuzUdi.API_scan_discoverable_dev(false);
    search.after(PAUSE_MS, () => advertiseReset(search, btAddr));
    search.after(PAUSE_MS + ADVERTISE_MS + PAUSE_MS, ScanUtil.scanDevice);
    search.listen(appEvents, 'scan_data', found => found.btAddr.toUpperCase() === btAddr && this.found(found));
    return search;
  }

  private found(device: ScanDataEntry) {
    this.search?.end();
    const kind = kinds[this.params.tag];
    if (kind && !ScanTipsUtil.isForPage(kind, device.apperance)) {
      ZiRuzUdi.scanStopDevice();
      return this.setState({ apperance: device.apperance });
    }
    this.isHandedBack = true;
    this.params.callback(device);
    this.navigation.goBack();
  }

  private giveUp() {
    this.search?.end();
    ZiRuzUdi.scanStopDevice();
    toastShort(I18n.t('toast8'));
    this.takeAgain();
  }

  close = () => this.setState({ apperance: undefined });
}
