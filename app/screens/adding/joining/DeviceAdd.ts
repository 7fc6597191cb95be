import { Platform } from 'react-native';
import { constant } from '../../../core/constant';
import { isOrvine } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import type { ScanDataEntry } from '../../../core/home/deviceTypes';
import { I18n } from '../../../core/I18n';
import { MeshStatus } from '../../../core/meshStatus';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { Loading } from '../../../core/screen/Loading';
import { LoadingKind } from '../../../core/screen/loadingKinds';
import { toastLong } from '../../../core/screen/ToastUtil';
import { LowPowerUtil } from '../../../devices/LowPowerUtil';
import { EnergyUtil } from '../../../devices/lamps/EnergyUtil';
import { ScanUtil } from '../../../devices/ScanUtil';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import type { TextKey } from '../../../i18n/en';
import { toDevice } from '../../../mesh/delivery';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { getvAddr } from '../../../mesh/units/lookups';
import { ProfileConstant } from '../../../mesh/vendor/profileConstant';
import { ZiRuzUdi } from '../../../platform/mesh';
import type { MeshEvents } from '../../../platform/mesh/contract';
import type { SearchHost } from '../AddingHost';
import type { AddingPage, NewDevice } from '../AddingPage';
import { storeBattery } from '../battery/storeBattery';
import { ScanTipsUtil } from '../ScanTipsUtil';

/** As long as the loading overlay waits. */
const ADD_MS = 15_000;
const TOUCH_MS = 6000;
/** A touched device shows up again as a new one. */
const RETURN_MS = 5000;
/** The phone returns into the network and hears of the device. */
const REPORT_MS = 20_000;

/** A sensor that reports this can't be added as it is. */
const NO_ADD_LEVEL = -1;

const { ZQ_TOUCH_DEVICE_TYPE_NEARBY, ZQ_TOUCH_DEVICE_TYPE_DISCOVERABLE, ZQ_TOUCH_DEVICE_TYPE_DELETED } =
  ProfileConstant;

/** Takes one found device into the network, after its touch where it needs one. */
export class DeviceAdd {
  /** Until it has been given a name. */
  private pending?: {
    device: ScanDataEntry;
    step: 'touch' | 'join' | 'ready';
    /** How it came back after its touch, if only as a deleted device, which doesn't tell its kind. */
    asDeleted?: ScanDataEntry;
    isWelcomed?: boolean;
  };
  private stopWaiting = () => {};

  constructor(
    private readonly page: AddingPage<SearchHost>,
    private readonly nameIt: (device: NewDevice) => void,
  ) {}

  /** `isInvited`: it has been told already how to join. */
  start(device: ScanDataEntry, isInvited = false) {
    this.stopWaiting();
    if (!this.needsTouch(device)) return this.join(device, isInvited);
    appEvents.emit('loading', LoadingKind.ADD);
    this.pending = { device, step: 'touch' };
    ScanUtil.exitDeviceTouch(device.btAddr);
    Loading.show('touch_device_tips');
    this.stopWaiting = this.page.after(TOUCH_MS, () => this.giveUpTouch('touch_nearby_tips1'));
  }

  private needsTouch({ type, level }: ScanDataEntry) {
    if (type === ZQ_TOUCH_DEVICE_TYPE_NEARBY) return true;
    return this.page.host.kind === 'sensor' ? level === NO_ADD_LEVEL : type === ZQ_TOUCH_DEVICE_TYPE_DELETED;
  }

  private join(device: ScanDataEntry, isInvited = false) {
    appEvents.emit('loading', LoadingKind.ADD);
    // A device that is slow may still come: it stays pending.
    this.pending = { device, step: 'join' };
    Loading.show('modal_txt12');
    this.stopWaiting = this.page.after(ADD_MS, () => this.tellFailure('toast8'));
    if (!isInvited) MeshUtil.addSingleDevice(device.btAddr, device.level ?? 0);
  }

  /** `touch_status` */
  touched({ status, btAddr }: MeshEvents['onTouchStatus']) {
    if (this.pending?.step !== 'touch') return;
    if (btAddr !== this.pending.device.btAddr && !this.page.host.followsTouch) return;
    this.stopWaiting();
    if (status !== 1) return this.giveUpTouch('toast8');
    this.pending = { device: { ...this.pending.device, btAddr }, step: 'touch' };
    Loading.show('modal_txt12');
    ZiRuzUdi.disconnect(btAddr);
    ScanUtil.scanDeviceByNearby(true);
    this.stopWaiting = this.page.after(RETURN_MS, () => {
      const returned = this.pending?.asDeleted;
      if (returned) this.takeBack(returned);
      else this.giveUpTouch('toast8');
    });
  }

  /** `scan_data`: the touched device comes back as a new one. */
  hear(found: ScanDataEntry) {
    if (this.pending?.step !== 'touch' || found.btAddr !== this.pending.device.btAddr) return;
    if (found.type === ZQ_TOUCH_DEVICE_TYPE_DISCOVERABLE) this.takeBack(found);
    else if (found.type === ZQ_TOUCH_DEVICE_TYPE_DELETED && this.page.host.kind !== 'light')
      this.pending.asDeleted = found;
  }

  private takeBack(found: ScanDataEntry) {
    this.stopWaiting();
    // The time of the touch doesn't count for the add.
    appEvents.emit('loading', LoadingKind.NONE);
    if (ScanTipsUtil.isWanted(this.page.host, found.apperance)) return this.join(found);
    this.pending = undefined;
    ScanUtil.scanStopDevice();
    this.page.open({ kind: 'otherPage', apperance: found.apperance });
  }

  private giveUpTouch(reason: TextKey) {
    if (this.pending) ZiRuzUdi.disconnect(this.pending.device.btAddr);
    this.pending = undefined;
    ScanUtil.scanStopDevice();
    appEvents.emit('loading', LoadingKind.NONE);
    this.tellFailure(reason);
  }

  private tellFailure = (reason: TextKey) => this.page.open({ kind: 'failed', reason });

  /** `add_single_device`: the address of the device, or "0" when it could not be added. */
  finished(btAddr: string) {
    if (this.pending?.step !== 'join') return;
    if (btAddr === '0') {
      this.pending = undefined;
      this.stopWaiting();
      return this.tellFailure('toast8');
    }
    const { pid, cid, btAddr: pending } = this.pending.device;
    if (btAddr !== pending) return;
    this.stopWaiting();
    // It was only slow.
    if (this.page.dialogOf('failed')) this.page.close();
    if (DeviceFunctionByPidCidUtil.isPower(pid, cid)) {
      this.pending.step = 'ready';
      returnWithBattery(btAddr, pid, cid);
      this.offerName();
      return;
    }
    const tellLate = () => {
      // After a battery device that doesn't tell its kind the phone is still out
      if (constant.JOIN_MESH === MeshStatus.LEFT) {
        if (Platform.OS === 'ios') ZiRuzUdi.exitNet();
        ZiRuzUdi.joinNet();
      }
      toastLong(I18n.t('ping_toast1'));
    };
    this.stopWaiting = this.page.showLoading(REPORT_MS, 'add_single_device_tips1', tellLate);
  }

  /**
   * A mains device can be named once it is among the units of the network, and asks again until that is done. A battery
   * device asks once.
   */
  offerName() {
    const { pending } = this;
    if (!pending || pending.step === 'touch') return;
    const { btAddr } = pending.device;
    const isBattery = pending.step === 'ready';
    const added = isBattery ? pending.device : constant.ALL_DEVICES_UNITS.find(unit => unit.controlId === btAddr);
    if (!added) return;
    if (!isBattery && !pending.isWelcomed) welcome(btAddr);
    pending.isWelcomed = true;
    if (this.page.state.dialog) return;
    this.stopWaiting();
    if (isBattery) this.pending = undefined;
    this.nameIt({ btAddr, pid: added.pid, cid: added.cid });
  }

  /** It has its name, or the user has gone to another home. */
  forget() {
    this.stopWaiting();
    this.pending = undefined;
  }
}

/** What a mains device is told as soon as it is in the network, whether it ever gets a name or not. */
function welcome(btAddr: string) {
  StorageUtil.updateThemeUid();
  if (!constant.ENERGY_THEME_UID.includes(constant.THEME_UID)) return;
  toDevice(btAddr, address => EnergyUtil.setSetting(address, EnergyUtil.POWER_SELF), getvAddr);
}

/** Battery devices are in no report, so that the home has to remember them, and the phone returns by itself. */
function returnWithBattery(btAddr: string, pid: number, cid: number) {
  if (Platform.OS === 'ios') ZiRuzUdi.exitNet();
  if (isOrvine()) LowPowerUtil.syncLowPowerTime(btAddr);
  constant.IS_ADD_SINGLE_DEVICE = false;
  ZiRuzUdi.joinNet();
  appEvents.emit('loading', LoadingKind.JOIN);
  storeBattery(btAddr, pid, cid);
}
