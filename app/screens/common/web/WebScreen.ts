import { Screen } from '../../../core/screen/Screen';
import type { WebPlace } from '../../../platform/WebView';

export type WebPage = {
  title: string;
  address: string;
  uncached?: boolean;
  /** The arrow and the back key first lead back through the pages that were opened; otherwise they leave at once. */
  stepsBack?: boolean;
};

/** A screen that is a web page. Its view is `WebScreenView`. */
export abstract class WebScreen<Params = undefined> extends Screen<
  Params,
  { url: string; backButtonEnabled: boolean }
> {
  state = { url: '', backButtonEnabled: false };

  /** The web view, while it is drawn. */
  readonly view: { current: { goBack: () => void } | null } = { current: null };

  abstract describe(): WebPage;

  moved({ url, canGoBack }: WebPlace) {
    this.setState({ url, backButtonEnabled: canGoBack });
  }

  backPressed() {
    const stepsBack = Boolean(this.describe().stepsBack) && this.state.backButtonEnabled;
    if (stepsBack) this.view.current?.goBack();
    return stepsBack;
  }
}
