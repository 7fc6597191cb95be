import { BleUtil } from '../../../core/ble/BleUtil';
import { dimRow } from '../../../devices/rowControl';
import type { Driven } from '../sensing/sensorCodec';
import { unitOrGroup } from '../sensing/unitOrGroup';
import { giveLamps } from '../writes/giveLamps';
import { type Missed, tellLamps } from '../writes/tellLamps';
import { orTell } from '../writes/writeAll';
import { type Range, rangeSetting } from './lampWrites';

const { exactPercent } = BleUtil;

/**
 * The bounds of the light of a lamp, or of a group's lamps. They show no level beyond them: to try out a new maximum
 * the range is opened for a while. What isn't known couldn't be put back, so until it has been told nothing is written.
 */
export class LevelRange {
  /** In percent, with its fraction. */
  private told?: Range;
  private isOpened = false;
  private isSaving = false;

  constructor(
    private readonly lamps: Driven,
    /** A driver keeps its maximum as a share of the light that it gives at its highest current. */
    private readonly share = () => 1,
  ) {}

  get isKnown() {
    return this.told !== undefined;
  }

  /** Takes a report as it came; false when it may tell of the opened range. */
  hear({ min, max }: Range) {
    if (this.isOpened) return false;
    this.told = { min: exactPercent(min), max: exactPercent(max) / this.share() };
    return true;
  }

  preview(percent: number, isFinal: boolean) {
    if (!this.told) return;
    if (!this.isOpened) unitOrGroup(this.lamps).setRange(0, 100 * this.share());
    this.isOpened = true;
    dimRow(this.lamps, percent, isFinal);
  }

  /** Sets a new maximum above the lamp's own minimum. False when no lamp takes it. */
  async save(max: number, missed: Missed) {
    if (!this.told) return orTell(false);
    const chosen = { ...this.told, max };
    this.isSaving = true;
    const isTaken = await tellLamps(this.lamps, this.settingOf(chosen), missed);
    this.isSaving = false;
    if (!isTaken) return false;
    this.told = chosen;
    this.isOpened = false;
    return true;
  }

  /** Ends a preview that wasn't saved. */
  putBack() {
    if (this.isOpened && !this.isSaving && this.told) giveLamps([this.lamps], this.settingOf(this.told));
  }

  private settingOf = ({ min, max }: Range) => rangeSetting({ min, max: max * this.share() });
}
