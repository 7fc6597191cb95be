/*
 * Shows the batch screen's chooser under the title of its type, with the warning look only for
 * clearing; confirming goes to the screen.
 */
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { ChooserPage } from '../../../screens/common/targets/ChooserPage';
import { modes, type OrvineLight } from './OrvineLight';

export const OrvineLightView = ({ screen }: ViewOf<OrvineLight>) => (
  <ChooserPage
    title={I18n.t(modes[screen.params.type].title)}
    chooser={screen.chooser}
    warns={screen.params.type === 'clear'}
    onConfirm={screen.confirm}
  />
);
