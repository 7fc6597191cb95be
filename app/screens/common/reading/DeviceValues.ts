import { constant } from '../../../core/constant';
import type { Life } from '../../../core/Life';
import { UNKNOWN } from '../../../core/numberTexts';
import type { Screen } from '../../../core/screen/Screen';
import { isInMesh } from '../guards';
import type { Missed } from '../writes/tellLamps';
import { type Watched, waitFor } from '../writes/waitFor';
import { tellSilent } from '../writes/writeToUnits';

/** Values are plain data, and small. */
const isSame = (one: unknown, other: unknown) => one === other || JSON.stringify(one) === JSON.stringify(other);

const known = <Values extends object>(values: Partial<Values>) =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => value !== undefined)) as Partial<Values>;

/** One thing that a Save writes, and the values that it carries. When it isn't taken, it tells the user. */
export type Step<Values> = { of: readonly (keyof Values)[]; write(): Promise<boolean> };

/**
 * The settings of a device as a screen knows them. Each is unknown, read or chosen: devices answer late or never, so
 * an answer never replaces a choice, and what is unknown is left out of everything here. The screen is drawn again
 * whenever something changes.
 */
export class DeviceValues<Values extends object> {
  /** What the user has set. It stays until it was taken, also where the device is said to have it already. */
  asChosen: Partial<Values> = {};
  /** What to show: the choices, and for the rest what was read. */
  now: Partial<Values>;

  /** What some lamps of a group missed in the last Save. */
  readonly missed: Missed = new Map();

  /** Written without an answer: nobody knows whether the device has them. */
  private readonly tried = new Set<keyof Values>();

  constructor(
    private readonly screen: Pick<Screen, 'redraw'>,
    /** What the device has told. */
    public asRead: Partial<Values> = {},
    /** Writing these once more does harm: choosing what was read is no choice, unless they were tried. */
    private readonly spared: readonly (keyof Values)[] = [],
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

  /** Drops these choices, so that the device has the say again: when it has refused them, or is asked anew. */
  release(...names: (keyof Values)[]) {
    this.drop(names);
    this.show();
  }

  /**
   * Runs the steps that carry a choice, and those with an empty `of`, until one fails. What was taken counts as read. In
   * the end the user is told which lamps of a group missed something. It stays chosen: the next Save tells them again.
   */
  async save(screen: Life, steps: readonly Step<Values>[]): Promise<boolean> {
    this.missed.clear();
    const chosen = this.asChosen;
    const due = steps.filter(({ of }) => of.length === 0 || of.some(name => name in chosen));
    const runAll = async ({ onProgress }: Watched) => {
      for (const [place, { of, write }] of due.entries()) {
        for (const name of of) this.tried.add(name);
        if (!(await write())) return false;
        const later = new Set(due.slice(place + 1).flatMap(step => step.of));
        const taken = of.filter(name => !later.has(name));
        if (this.missed.size === 0) this.take(chosen, taken);
        onProgress(place + 1);
      }
      return true;
    };
    const run = async (watched: Watched) => {
      const { USING_NET } = constant;
      const isTaken = await runAll(watched);
      // Nobody knows these lamps in another home
      if (constant.USING_NET === USING_NET) tellSilent([...this.missed.values()]);
      return isTaken;
    };
    return due.length === 0 || (isInMesh() && waitFor(screen, run, { count: due.length }));
  }

  /** What was chosen anew meanwhile stays a choice. */
  private take(chosen: Partial<Values>, names: readonly (keyof Values)[]) {
    for (const name of names) this.tried.delete(name);
    this.drop(names.filter(name => this.asChosen[name] === chosen[name]));
    this.read(Object.fromEntries(names.map(name => [name, chosen[name]])) as Partial<Values>);
  }

  private drop(names: readonly (keyof Values)[]) {
    this.asChosen = { ...this.asChosen };
    for (const name of names) delete this.asChosen[name];
  }

  private show() {
    this.drop(this.spared.filter(name => !this.tried.has(name) && isSame(this.asChosen[name], this.asRead[name])));
    const now = { ...this.asRead, ...this.asChosen };
    if (isSame(now, this.now)) return;
    this.now = now;
    this.screen.redraw();
  }
}

/** The text of a value that may be unknown. */
export const textOf = <Value>(value: Value | undefined, text: (value: Value) => string) =>
  value === undefined ? UNKNOWN : text(value);
