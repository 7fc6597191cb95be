import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { ChooserPage } from '../targets/ChooserPage';
import type { CopyScreen } from './CopyScreen';

export const CopyScreenView = ({ screen }: ViewOf<CopyScreen<unknown>>) => (
  <ChooserPage title={I18n.t('sync')} chooser={screen.chooser} onConfirm={screen.confirm} />
);
