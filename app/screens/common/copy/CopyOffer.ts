import type { Screen } from '../../../core/screen/Screen';

/** Asks, after a setting was sent to one device, whether others shall get it too. `CopyOfferDialog` draws it. */
export class CopyOffer {
  private copy?: () => void;
  private declined?: () => void;

  constructor(private readonly screen: Pick<Screen, 'redraw' | 'navigation'>) {}

  get isOpen() {
    return this.copy !== undefined;
  }

  /** `copy` opens the screen on which the others are chosen; `declined` runs before the screen leaves at "No". */
  open(copy: () => void, declined?: () => void) {
    this.copy = copy;
    this.declined = declined;
    this.screen.redraw();
  }

  /** The screen stays as it is. */
  close = () => {
    this.copy = undefined;
    this.screen.redraw();
  };

  accept = () => {
    const { copy } = this;
    this.close();
    copy?.();
  };

  /** The screen has done its work. */
  decline = () => {
    this.close();
    this.declined?.();
    this.screen.navigation.goBack();
  };
}
