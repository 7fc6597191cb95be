/*
 * Catches what throws while its children are drawn or run their effects, reports it under the
 * screen's name and shows a failed page instead. The button of that page goes back if the stack
 * allows it; otherwise it resets the flag, which mounts the children afresh.
 */
import { useNavigation } from '@react-navigation/native';
import { Component, type ReactNode } from 'react';
import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import { reportFault } from '../../platform/faults';
import { Empty } from './Empty';
import { GoBack, Page } from './Page';

type Props = { name: string; children: ReactNode };

/** What throws while it is drawn takes only itself down: a page says so in its place. */
export class FaultBoundary extends Component<Props, { hasFailed: boolean }> {
  state = { hasFailed: false };

  static getDerivedStateFromError = () => ({ hasFailed: true });

  componentDidCatch(error: unknown) {
    reportFault(`the screen ${this.props.name}`, error);
  }

  render() {
    if (!this.state.hasFailed) return this.props.children;
    return <FailedPage onRetry={() => this.setState({ hasFailed: false })} />;
  }
}

function FailedPage({ onRetry }: { onRetry: () => void }) {
  const navigation = useNavigation();
  // Undefined where there is nothing to go back to: the title bar then draws no arrow, and the
  // button offers a retry.
  const leave = navigation.canGoBack() ? () => navigation.goBack() : undefined;
  return (
    <GoBack value={leave}>
      <Page title={constant.APP_NAME}>
        <Empty text={I18n.t('screen_failed')} action={I18n.t(leave ? 'back' : 'retry')} onAction={leave ?? onRetry} />
      </Page>
    </GoBack>
  );
}
