/*
 * While its dialog is open, calls sleeping devices once a second and stores each wanted one that
 * answers, in the room on show. The open dialog is also the memory of the search: its `found` list
 * tells which devices are already dealt with.
 */
import { constant } from '../../core/constant';
import type { ScanDataEntry } from '../../core/home/deviceTypes';
import { DeviceFunctionByPidCidUtil } from '../../core/products/DeviceFunctionByPidCidUtil';
import { OrvineUtil } from '../../devices/lamps/OrvineUtil';
import { MeshUtil } from '../../mesh/MeshUtil';
import type { AddingPage } from './AddingPage';
import { storeBattery } from './storeBattery';

const WAKE_MS = 1000;

/** Finds battery devices that are in the network and that this home doesn't know yet. */
export class BatterySearch {
  constructor(private readonly page: AddingPage) {}

  start() {
    const stop = this.page.every(WAKE_MS, wake);
    // The second argument is the clean-up that belongs to the dialog: it stops the calls and has
    // the page list what was stored.
    this.page.open({ kind: 'batteries', found: [] }, () => {
      stop();
      this.page.host.refresh();
    });
    // The timer first fires after WAKE_MS, so the first call is made by hand.
    wake();
  }

  /** `find_data` */
  hear(device: ScanDataEntry) {
    const { btAddr, pid, cid } = device;
    const { found } = this.page.dialogOf('batteries') ?? {};
    const { isPowerSwitch, isPowerSensor } = DeviceFunctionByPidCidUtil;
    const isWanted = this.page.host.kind === 'sensor' ? isPowerSensor : isPowerSwitch;
    // Without the open dialog `found` is undefined and the answer is dropped. A device that
    // answers every call is stored once.
    if (!found || !isWanted(pid, cid) || found.some(known => known.btAddr === btAddr)) return;
    storeBattery(btAddr, pid, cid, this.page.host.room().roomId);
    this.page.change('batteries', { found: [...found, device] });
  }
}

function wake() {
  const [unit] = constant.ALL_DEVICES_UNITS;
  // Only the first unit is asked, and an empty home skips this step.
  if (unit && constant.THEME_UID === constant.ORVINE_THEME_UID) OrvineUtil.getElectricity(unit.controlId);
  MeshUtil.wakePower();
}
