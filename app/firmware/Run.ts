import { type Ending, Life } from '../core/Life';
import { meshEvents } from '../platform/mesh';
import type { MeshEvents } from '../platform/mesh/contract';

/** Why an update didn't succeed. The message is for the log. */
export class UpdateFailure extends Error {}

type Heard<Result> = { [Name in keyof MeshEvents]?: (payload: MeshEvents[Name]) => Result | undefined };

/**
 * One update, from the press of its button until it ends or is given up. Its waits never return once it has ended, so
 * that a procedure that is written as a row of `await`s stops wherever it stands.
 */
export class Run extends Life {
  private isOver = false;

  constructor(
    /** Is told how far it is, in whole percent. */
    readonly progress: (percent: number) => void,
  ) {
    super();
  }

  /** Waits for work that knows nothing of this run. */
  during<Result>(work: Promise<Result>) {
    return new Promise<Result>((resolve, reject) => {
      work.then(
        result => this.isOver || resolve(result),
        error => this.isOver || reject(error),
      );
    });
  }

  pause(ms: number) {
    return this.during(new Promise<void>(resolve => this.after(ms, resolve)));
  }

  /**
   * Asks, and waits for the first mesh event of which its reader makes something. Gives nothing when none has come in
   * time. It listens before it asks, since an answer may come at once.
   */
  answer<Result>(ms: number, readers: Heard<Result>, ask: () => void = () => {}) {
    const endings: Ending[] = [];
    const answered = new Promise<Result | undefined>(resolve => {
      endings.push(this.after(ms, () => resolve(undefined)));
      const listen = <Name extends keyof MeshEvents>(name: Name) =>
        this.listen(meshEvents, name, payload => {
          const result = readers[name]?.(payload);
          if (result !== undefined) resolve(result);
        });
      endings.push(...(Object.keys(readers) as (keyof MeshEvents)[]).map(listen));
      ask();
    });
    return this.during(
      answered.finally(() => {
        for (const end of endings) end();
      }),
    );
  }

  end() {
    this.isOver = true;
    super.end();
  }
}
