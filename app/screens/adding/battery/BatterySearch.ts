import { constant } from '../../../core/constant';
import { isOrvine } from '../../../core/constant/modes';
import type { ScanDataEntry } from '../../../core/home/deviceTypes';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { getElectricity } from '../../../devices/batteryCharge';
import { MeshUtil } from '../../../mesh/MeshUtil';
import type { AddingPage } from '../AddingPage';
import { storeBattery } from './storeBattery';

const WAKE_MS = 1000;

/** Finds battery devices that are in the network and that this home doesn't know yet. */
export class BatterySearch {
  private found: readonly ScanDataEntry[] = [];

  constructor(private readonly page: AddingPage) {}

  start() {
    const stop = this.page.every(WAKE_MS, wake);
    this.page.open({ kind: 'batteries', found: this.found }, () => {
      stop();
      this.forget();
      this.page.host.refresh();
    });
    wake();
  }

  forget() {
    this.found = [];
  }

  /** `find_data`. A sensor wakes when it pleases, so that its page takes it in without being asked to look. */
  hear(device: ScanDataEntry) {
    const { btAddr, pid, cid } = device;
    const { host } = this.page;
    const isSearching = this.page.dialogOf('batteries') !== undefined;
    const { isPower, isPowerSwitch, isPowerSensor } = DeviceFunctionByPidCidUtil;
    const isSought = host.kind === 'any' ? isPower : isPowerSwitch;
    const isWanted = host.kind === 'sensor' ? isPowerSensor(pid, cid) : isSearching && isSought(pid, cid);
    if (!isWanted) return;
    storeBattery(btAddr, pid, cid, host.room().roomId);
    if (!this.found.some(known => known.btAddr === btAddr)) {
      this.found = [...this.found, device];
      host.batteryFound?.(btAddr);
    }
    if (isSearching) this.page.change('batteries', { found: this.found });
    else host.refresh();
  }
}

function wake() {
  const [unit] = constant.ALL_DEVICES_UNITS;
  if (unit && isOrvine()) getElectricity(unit.controlId);
  MeshUtil.wakePower();
}
