import type { Emitter } from '../platform/Emitter';

/** Ends something early. Calling it again does nothing. */
export type Ending = () => void;

/** Whatever lasts for a while, such as a screen or an update: the subscriptions and timers that it starts end with it. */
export class Life {
  private readonly endings = new Set<Ending>();

  listen<Events extends object, Name extends keyof Events>(
    emitter: Emitter<Events>,
    name: Name,
    handler: (payload: Events[Name]) => void,
  ) {
    const subscription = emitter.addListener(name, handler);
    return this.untilEnd(() => subscription.remove());
  }

  /** Runs once after so many ms. The result cancels it. */
  after(ms: number, run: () => void): Ending {
    const timer = setTimeout(() => {
      this.endings.delete(cancel);
      run();
    }, ms);
    const cancel = this.untilEnd(() => clearTimeout(timer));
    return cancel;
  }

  /** Runs again and again. The result ends it. */
  every(ms: number, run: () => void): Ending {
    const timer = setInterval(run, ms);
    return this.untilEnd(() => clearInterval(timer));
  }

  /** Has something ended with this life, or before it by calling the result. */
  untilEnd(end: Ending): Ending {
    const once = () => {
      if (this.endings.delete(once)) end();
    };
    this.endings.add(once);
    return once;
  }

  end() {
    for (const end of [...this.endings]) end();
  }
}
