/*
 * Draws the scene's members on the live page; in the dialog of failed rows the button leaves the
 * screen, while closing it stays there.
 */
import type { ViewOf } from '../../components/page/ScreenHost';
import { LivePage } from '../common/live/LivePage';
import { FailedDialog } from '../common/writes/FailedDialog';
import type { SceneDetails } from './SceneDetails';

export const SceneDetailsView = ({ screen, state }: ViewOf<SceneDetails>) => (
  <LivePage title={screen.params.name} list={screen.list} onDone={screen.save} onChoose={screen.choose}>
    <FailedDialog rows={state.failed} onButton={screen.leave} onClose={screen.closeFailed} />
  </LivePage>
);
