import { BleUtil } from '../../../core/ble/BleUtil';
import { isDemo } from '../../../core/constant/modes';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { dimRow } from '../../../devices/rowControl';
import { MeshUtil } from '../../../mesh/MeshUtil';
import type { DeviceSetting } from './DeviceSetting';

/**
 * The bounds of a lamp's brightness. A new maximum is tried out on the lamp itself, for which the range has to be opened
 * for a while; a driver keeps the range as a share of its highest current.
 */
export class LevelRange {
  /** As the lamp told it, in 16 bits. */
  private told?: { min: number; max: number };
  private isOpened = false;

  constructor(private readonly screen: DeviceSetting) {}

  /** Until there is an answer. A driver is asked for its current first. */
  ask() {
    if (this.told) return;
    const { btAddr, unit, product } = this.screen;
    if (is.isCurrent(...product)) MeshUtil.getCurrent(btAddr);
    else if (!this.screen.isOrvine) MeshUtil.lightnessRangeGet(btAddr, unit);
  }

  heard({ min, max }: { min: number; max: number }) {
    // It would be the range of the preview
    if (this.isOpened) return;
    this.told = { min: min & 0xffff, max: max & 0xffff };
    this.decode();
  }

  heardCurrent(current: number) {
    const { values, btAddr, unit } = this.screen;
    if (values.asChosen.current !== undefined) return;
    values.read({ current });
    this.decode();
    MeshUtil.lightnessRangeGet(btAddr, unit);
  }

  private decode() {
    if (!this.told) return;
    const { values, product } = this.screen;
    values.read({
      minBrightness: BleUtil.zqLevel2Percent(this.told.min),
      maxBrightness: MeshUtil.readMaxBrightness(this.told.max, ...product, values.now.current ?? 0),
    });
  }

  /** Without a driver's current there is no telling what share to send. */
  get canBeSet() {
    const { values, product } = this.screen;
    return !is.isCurrent(...product) || values.now.current !== undefined || isDemo();
  }

  preview(percent: number, isFinal: boolean) {
    // A range that isn't known couldn't be put back
    if (this.told && !this.isOpened) {
      this.isOpened = true;
      this.send(0, 100);
    }
    this.screen.values.choose({ maxBrightness: percent });
    dimRow(this.screen.row, percent, isFinal);
  }

  /** Sends the maximum, if the user has set one. */
  save() {
    const { values } = this.screen;
    const { maxBrightness } = values.asChosen;
    if (maxBrightness === undefined) return;
    this.send(values.now.minBrightness ?? 0, maxBrightness);
    this.isOpened = false;
    values.read({ maxBrightness });
  }

  /** Ends a preview that wasn't saved. */
  putBack() {
    const { minBrightness = 0, maxBrightness } = this.screen.values.asRead;
    if (this.isOpened && maxBrightness !== undefined) this.send(minBrightness, maxBrightness);
  }

  private send(min: number, max: number) {
    const { state, values, product } = this.screen;
    const [pid, cid] = product;
    const { current = 0 } = values.now;
    for (const { controlId, index } of state.subject.units) {
      MeshUtil.lightnessRangeSet(controlId, index, min, max, pid, current, is.getMaxPower(pid, cid), cid);
    }
  }
}
