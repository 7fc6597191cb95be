import type { TextKey } from '../../i18n/en';
import { type Ending, Life } from '../Life';
import { Loading } from './Loading';
import type { RouteName, Routes } from './routes';

type ParamsOf<Name extends RouteName> = undefined extends Routes[Name]
  ? [params?: Routes[Name]]
  : [params: Routes[Name]];

/** What a screen may ask of the stack that it lies on. */
export type Navigation = {
  /** Names the screen's place on the stack; another screen can go back from it. */
  readonly key: string;
  /** Opens a screen above this one, or returns to it when one of that name is open already. */
  navigate<Name extends RouteName>(name: Name, ...params: ParamsOf<Name>): void;
  /** Opens a screen above this one, also when one of that name is open already. */
  push<Name extends RouteName>(name: Name, ...params: ParamsOf<Name>): void;
  /** This screen closes and the other opens in its place. */
  replace<Name extends RouteName>(name: Name, ...params: ParamsOf<Name>): void;
  goBack(): void;
  /** Closes the screen of that key and every screen above it. */
  goBackFrom(key: string): void;
  popToTop(): void;
};

/**
 * What every screen has: parameters, a state, and a life. Subscriptions and timers end with it.
 * A screen knows no React; its view draws the state and calls it.
 */
export abstract class Screen<Params = undefined, State extends object = object> extends Life {
  abstract state: State;

  /** How often an entry was refused. */
  refusals = 0;

  private readonly watchers = new Set<() => void>();
  private hideLoading?: Ending;

  constructor(
    public params: Params,
    readonly navigation: Navigation,
  ) {
    super();
  }

  /** The screen is shown for the first time. */
  mounted() {}
  /** The screen was open already and has been returned to with new parameters. */
  reopened(params: Params) {
    this.params = params;
  }
  /** The screen is gone for good. */
  unmounted() {}
  /** The screen lies on top of the stack. */
  focused() {}
  /** Another screen covers it. */
  blurred() {}
  /** The phone's back key; true when the screen has dealt with it. */
  backPressed(): boolean {
    return false;
  }

  /** Changes the state at once and has the view drawn. */
  setState(change: Partial<State>) {
    this.state = { ...this.state, ...change };
    for (const watcher of this.watchers) watcher();
  }

  /** What was entered can't be taken: the change tells the field why, and that comes into view. */
  refuseEntry(change: Partial<State>) {
    this.refusals += 1;
    this.setState(change);
  }

  /** Has the view drawn again when something outside the state changed, such as the theme. */
  redraw() {
    this.setState({});
  }

  /** Covers the app with the loading overlay until the result is called, the time is up or the screen ends. */
  showLoading(ms: number, tip?: TextKey, timedOut?: () => void): Ending {
    this.hideLoading?.();
    Loading.show(tip);
    Loading.endsWithin(ms);
    const hide = this.untilEnd(Loading.hidden);
    const stopTimer = this.after(ms, () => {
      hide();
      timedOut?.();
    });
    this.hideLoading = () => {
      stopTimer();
      hide();
    };
    return this.hideLoading;
  }

  /** For the view: told after every change of the state. */
  watch = (watcher: () => void) => {
    this.watchers.add(watcher);
    return () => this.watchers.delete(watcher);
  };

  /** For whoever shows the screen: it is gone. */
  end() {
    this.unmounted();
    super.end();
  }
}
