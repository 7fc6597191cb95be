import { UNKNOWN } from '../../../core/numberTexts';
import type { Screen } from '../../../core/screen/Screen';

/** Values are plain data, and small. */
const isSame = (one: unknown, other: unknown) => one === other || JSON.stringify(one) === JSON.stringify(other);

const known = <Values extends object>(values: Partial<Values>) =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => value !== undefined)) as Partial<Values>;

/**
 * The settings of a device as a screen knows them. Each is unknown, read or chosen: devices answer late or never, so
 * an answer never replaces a choice, and what is unknown is left out of everything here. The screen is drawn again
 * whenever something changes.
 */
export class DeviceValues<Values extends object> {
  /** What the user has set. */
  asChosen: Partial<Values> = {};
  /** What to show: the choices, and for the rest what was read. */
  now: Partial<Values>;

  constructor(
    private readonly screen: Pick<Screen, 'redraw'>,
    /** What the device has told. */
    public asRead: Partial<Values> = {},
  ) {
    this.now = asRead;
  }

  /** Takes what an answer holds, which may be nothing. */
  read(values: Partial<Values> = {}) {
    this.asRead = { ...this.asRead, ...known(values) };
    this.show();
  }

  choose(values: Partial<Values>) {
    this.asChosen = { ...this.asChosen, ...known(values) };
    this.show();
  }

  /** What a Save has to write: the choices that the device isn't known to have. */
  get changes(): Partial<Values> {
    const differs = ([name, value]: [string, unknown]) => !isSame(value, this.asRead[name as keyof Values]);
    return Object.fromEntries(Object.entries(this.asChosen).filter(differs)) as Partial<Values>;
  }

  /** Drops these choices, so that the device has the say again: when it has refused them, or is asked anew. */
  release(...names: (keyof Values)[]) {
    this.asChosen = { ...this.asChosen };
    for (const name of names) delete this.asChosen[name];
    this.show();
  }

  private show() {
    const now = { ...this.asRead, ...this.asChosen };
    if (isSame(now, this.now)) return;
    this.now = now;
    this.screen.redraw();
  }
}

/** The text of a value that may be unknown. */
export const textOf = <Value>(value: Value | undefined, text: (value: Value) => string) =>
  value === undefined ? UNKNOWN : text(value);
