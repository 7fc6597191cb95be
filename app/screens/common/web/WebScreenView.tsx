import { Platform } from 'react-native';
import { Button } from '../../../components/controls/Button';
import { Empty } from '../../../components/page/Empty';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { openLink } from '../../../platform/system/links';
import { WebView } from '../../../platform/WebView';
import type { WebScreen } from './WebScreen';

export function WebScreenView<Params>({ screen }: ViewOf<WebScreen<Params>>) {
  const { title, address, uncached } = screen.describe();
  if (!/^https?:\/\//.test(address)) {
    return (
      <Page title={title}>
        <Empty text={I18n.t('page_unavailable')} />
      </Page>
    );
  }
  // A site may refuse to be shown in a browser's frame, which the app can't tell.
  const wayOut = Platform.OS === 'web' && (
    <Button kind="plain" label={I18n.t('open_in_browser')} onPress={() => openLink(address)} />
  );
  return (
    <Page title={title} scrolls={false} footer={wayOut}>
      <WebView ref={screen.view} {...{ address, title, uncached }} onMove={place => screen.moved(place)} />
    </Page>
  );
}
