import { Cell } from '../../core/Cell';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { ScanDataEntry } from '../../core/home/deviceTypes';
import { I18n } from '../../core/I18n';
import type { Ending, Life } from '../../core/Life';
import { LoadingKind } from '../../core/screen/loadingKinds';
import { toastShort } from '../../core/screen/ToastUtil';
import { ScanUtil } from '../../devices/ScanUtil';
import { MeshUtil } from '../../mesh/MeshUtil';
import { ZiRuzUdi } from '../../platform/mesh';
import type { AddressText } from '../../platform/mesh/contract';
import type { FoundDevice } from '../adding/AddingPage';
import { isOutsideDemo } from '../common/guards';

const scans = {
  /** The phone stays in its network. */
  around: {
    start() {
      constant.IS_SCAN_DEVICE = true;
      ScanUtil.scanDevice();
    },
    stop() {
      constant.IS_SCAN_DEVICE = false;
      ZiRuzUdi.scanStopDevice();
    },
  },
  /** The phone leaves its network, and hears only what is close. */
  nearby: { start: () => ScanUtil.scanDeviceByNearby(true), stop: () => ScanUtil.scanStopDevice() },
};

type Finds = { found: readonly FoundDevice[]; chosen?: AddressText };

/**
 * Looks for new gateways and takes the chosen one into the network; `GatewaySearchDialog` draws it. The scan ends with
 * the dialog, however that is left. The home page tells how the add ended.
 */
export class GatewaySearch {
  /** Nothing while no search runs. */
  readonly finds = new Cell<Finds | undefined>(undefined);

  private isScanning = false;
  private endSearch?: Ending;
  private stopWaiting?: Ending;

  constructor(
    private readonly screen: Life,
    private readonly way: keyof typeof scans,
    private readonly added: (btAddr: AddressText) => void,
  ) {}

  start = () => {
    if (!isOutsideDemo()) return;
    this.close();
    const stopListening = this.screen.listen(appEvents, 'scan_data', report => this.hear(report));
    this.endSearch = this.screen.untilEnd(() => {
      stopListening();
      this.finds.set(undefined);
      if (this.isScanning) scans[this.way].stop();
    });
    this.finds.set({ found: [] });
    this.isScanning = true;
    scans[this.way].start();
  };

  private hear(report: ScanDataEntry) {
    const finds = this.finds.value;
    if (!finds || report.apperance !== constant.APPEARANCE_NETWORK_DEVICE) return;
    if (finds.found.some(({ btAddr }) => btAddr === report.btAddr)) return;
    this.finds.set({ ...finds, found: [...finds.found, { ...report, isClose: false, isLit: false }] });
  }

  choose = (btAddr: AddressText) => {
    const finds = this.finds.value;
    if (finds) this.finds.set({ ...finds, chosen: finds.chosen === btAddr ? undefined : btAddr });
  };

  confirm = () => {
    const { found, chosen } = this.finds.value ?? {};
    const gateway = found?.find(({ btAddr }) => btAddr === chosen);
    if (!gateway) return toastShort(I18n.t('toast9'));

    // Adding ends the scan itself, and the phone must not return to its network before.
    this.isScanning = false;
    this.close();
    this.stopWaiting?.();
    this.stopWaiting = this.screen.listen(appEvents, 'add_single_device', btAddr => {
      if (btAddr !== gateway.btAddr) return;
      this.stopWaiting?.();
      appEvents.emit('loading', LoadingKind.NONE);
      this.added(btAddr);
    });
    appEvents.emit('loading', LoadingKind.ADD);
    MeshUtil.addSingleDevice(gateway.btAddr, gateway.level ?? 0);
  };

  close = () => this.endSearch?.();
}
