import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import type { ControlRow, ScanDataEntry } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import type { DeviceEntry } from '../../../core/home/homeTypes';
import { I18n } from '../../../core/I18n';
import { listenAll } from '../../../core/screen/listenAll';
import { LoadingKind } from '../../../core/screen/loadingKinds';
import { Screen } from '../../../core/screen/Screen';
import { toastLong, toastShort } from '../../../core/screen/ToastUtil';
import { EducateUtil } from '../../../devices/EducateUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { ZiRuzUdi } from '../../../platform/mesh';
import type { AddressText } from '../../../platform/mesh/contract';
import type { FoundDevice } from '../../adding/AddingPage';
import { waitFor } from '../../common/writes/waitFor';
import { Succession } from './Succession';

/** A device that hasn't joined by then won't. */
const JOIN_MS = 20_000;
/** A device that has been added turns up in the report of the network. */
const REPORT_MS = 20_000;
/** Until the device has taken everything in. */
const SETTLE_MS = 2000;

type State = {
  /**
   * `asking` explains what will happen, `searching` lists the new devices of the same kind, `failed` names those that
   * haven't taken the change.
   */
  dialog?: 'asking' | 'searching' | 'failed';
  found: readonly FoundDevice[];
  chosen?: AddressText;
  failed: readonly string[];
};

const nothing: State = { dialog: undefined, found: [], chosen: undefined, failed: [] };

/** A panel's relays have names of their own. */
function nameOf(address: AddressText) {
  const units = currentNet()?.devices.filter(({ btAddr }) => btAddr === address) ?? [];
  return (units.find(({ apperanceType }) => apperanceType === constant.SWITCH_TYPE) ?? units[0])?.name ?? address;
}

/** Has a new device take the place of one that can't be reached any more. */
export class Replacement extends Screen<undefined, State> {
  state: State = nothing;

  /** What the home knows of the device that is lost. */
  private lost: readonly DeviceEntry[] = [];
  /** Address of the new one. */
  private heir = '';
  private stage: 'choice' | 'joining' | 'joined' | 'takingOver' = 'choice';
  private stopWaiting = () => {};
  private succession?: Succession;

  mounted() {
    listenAll(this, appEvents, {
      scan_data: device => this.hear(device),
      add_single_device: btAddr => this.added(btAddr),
      devices_change: () => this.takeOver(),
    });
  }

  unmounted() {
    this.close();
    this.forget();
  }

  /** The user has to wait for the end. */
  get isBusy() {
    return this.stage === 'joined' || this.stage === 'takingOver';
  }

  start = ({ controlId }: ControlRow) => {
    const units = currentNet()?.devices.filter(({ btAddr }) => btAddr === controlId) ?? [];
    this.lost = units.map(unit => ({ ...unit }));
    this.setState({ ...nothing, dialog: 'asking' });
  };

  // Finding the new device

  search = () => {
    this.setState({ ...nothing, dialog: 'searching' });
    constant.IS_SCAN_DEVICE = true;
    ZiRuzUdi.scanDevice();
  };

  private hear(device: ScanDataEntry) {
    const { dialog, found } = this.state;
    const isSameKind = this.lost.some(({ pid, cid }) => pid === device.pid && cid === device.cid);
    if (dialog !== 'searching' || !isSameKind || found.some(({ btAddr }) => btAddr === device.btAddr)) return;
    this.setState({ found: [...found, { ...device, isClose: false, isLit: false }] });
  }

  choose = (btAddr: AddressText) => this.setState({ chosen: btAddr === this.state.chosen ? undefined : btAddr });

  /** Shows the user which one it is. */
  blink = ({ btAddr, isLit }: FoundDevice) => {
    EducateUtil.controlScanDevices(btAddr, !isLit);
    const found = this.state.found.map(device => (device.btAddr === btAddr ? { ...device, isLit: !isLit } : device));
    this.setState({ found });
  };

  close = () => {
    if (this.state.dialog === 'searching') {
      constant.IS_SCAN_DEVICE = false;
      ZiRuzUdi.scanStopDevice();
    }
    this.setState(nothing);
  };

  // Taking over

  confirm = () => {
    const device = this.state.found.find(({ btAddr }) => btAddr === this.state.chosen);
    if (!device) return toastShort(I18n.t('toast9'));
    this.close();
    this.heir = device.btAddr;
    this.stage = 'joining';
    constant.ADD_SINGLE_BTADDR = device.btAddr;
    appEvents.emit('loading', LoadingKind.ADD);
    MeshUtil.addSingleDevice(device.btAddr, device.level ?? 0);
    this.stopWaiting();
    this.stopWaiting = this.after(JOIN_MS, () => this.forget());
  };

  /** The address of the device that was added, or "0" when it could not be. */
  private added(btAddr: AddressText) {
    if (this.stage !== 'joining') return;
    if (btAddr === '0') return this.forget();
    if (btAddr !== this.heir) return;
    this.stage = 'joined';
    this.stopWaiting();
    this.stopWaiting = this.showLoading(REPORT_MS, 'gonfiguration_migration_tips', () => {
      this.forget();
      toastLong(I18n.t('ping_toast1'));
    });
  }

  /** Once the network has reported the new device, it gets all that the old one had. */
  private takeOver() {
    const { heir: to, lost } = this;
    const isReported = constant.ALL_DEVICES_UNITS.some(({ controlId }) => controlId === to);
    if (this.stage !== 'joined' || !isReported) return;
    this.stopWaiting();
    this.succession = new Succession(lost, to);
    this.goOn();
  }

  /** Also for those that have failed before. */
  goOn = async () => {
    const { succession, heir } = this;
    if (!succession) return;
    this.setState(nothing);
    this.stage = 'takingOver';
    const tip = 'gonfiguration_migration_tips';
    const isBegun = await waitFor(this, () => succession.begin(), { tip });
    // Every panel and sensor of the network is asked whether it drives the old one.
    const { count } = succession;
    const failed = isBegun
      ? await waitFor(this, watched => succession.run(watched.onProgress), { tip, count })
      : [heir];
    this.forget();
    // Also over the success that single panels have told
    toastShort(I18n.t(failed.length === 0 ? 'toast28' : 'scene_fail_toast'));
    if (failed.length > 0) this.setState({ dialog: 'failed', failed: [...new Set(failed.map(nameOf))] });
    this.after(SETTLE_MS, MeshUtil.getAllDevices);
  };

  private forget() {
    this.stopWaiting();
    if (this.stage !== 'choice') constant.ADD_SINGLE_BTADDR = '';
    this.stage = 'choice';
  }
}
