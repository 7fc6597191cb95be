import { dimRow } from '../../../devices/rowControl';
import type { Driven } from '../../../screens/common/sensing/sensorCodec';
import { unitOrGroup } from '../../../screens/common/sensing/unitOrGroup';

/** In percent. */
type Range = { min: number; max: number };

const WIDE_OPEN: Range = { min: 0, max: 100 };

/** Lamps can't show a level beyond their range: it is opened while a new maximum is tried, and closed afterwards. */
export class OutputRange {
  private reported?: Range;
  private isOpen = false;

  constructor(private readonly target: Driven) {}

  get min() {
    return (this.reported ?? WIDE_OPEN).min;
  }

  /** False for what may only be the opened range, coming back. */
  take(range: Range) {
    if (this.isOpen && this.reported) return false;
    this.reported = range;
    return true;
  }

  preview(percent: number) {
    if (!this.isOpen) this.write(WIDE_OPEN);
    this.isOpen = true;
    dimRow(this.target, percent, true);
  }

  /** Another range has been written, and is to stay. */
  keep() {
    this.isOpen = false;
  }

  restore() {
    if (this.isOpen && this.reported) this.write(this.reported);
  }

  private write({ min, max }: Range) {
    unitOrGroup(this.target).setRange(min, max);
  }
}
