import { ConfirmDialog } from '../../../components/ConfirmDialog';
import { Dialog } from '../../../components/Dialog';
import { Progress } from '../../../components/Progress';
import type { ViewOf } from '../../../components/ScreenHost';
import { constant } from '../../../core/constant';
import { I18n } from '../../../core/I18n';
import { MeshStatus } from '../../../core/meshStatus';
import { HomeSwitcher } from './HomeSwitcher';
import type { Page1 } from './Page1';

/** The dialog that is open. */
export function HomeDialogs({ screen, state }: ViewOf<Page1>) {
  const { close } = screen;
  switch (state.dialog) {
    case 'homes':
      return <HomeSwitcher screen={screen} />;
    case 'deleteQuick':
      return (
        <ConfirmDialog
          title={I18n.t('page1_txt3')}
          text={`${state.heldQuick?.name}\n${I18n.t('modal_txt1')}`}
          warns
          onConfirm={() => screen.deleteQuick()}
          onClose={close}
        />
      );
    case 'joinFailed':
      // Without a device around, there is nothing to join.
      return constant.JOIN_MESH === MeshStatus.ALONE ? (
        <ConfirmDialog text={I18n.t('modal_txt4')} cancel={false} onConfirm={close} onClose={close} />
      ) : (
        <ConfirmDialog text={I18n.t('modal_txt5')} onConfirm={() => screen.rejoin()} onClose={close} />
      );
    case 'flashing':
      return (
        <ConfirmDialog
          text={I18n.t('modal_txt13')}
          confirm={I18n.t('modal_txt14')}
          cancel={I18n.t('modal_txt15')}
          onConfirm={() => screen.endAdding()}
          onClose={() => screen.goOnAdding()}
        />
      );
    case 'themeDownload':
      return (
        <Dialog onClose={close}>
          <Progress label={I18n.t('theme_download_tips1')} value={state.progress} />
        </Dialog>
      );
    case 'noInternet':
      return (
        <ConfirmDialog
          text={I18n.t('network_error_tips1')}
          confirm={I18n.t('close')}
          cancel={false}
          onConfirm={close}
          onClose={close}
        />
      );
    case 'location':
      return (
        <ConfirmDialog
          text={I18n.t('location_tips1')}
          confirm={I18n.t('location_tips2')}
          onConfirm={() => screen.allowLocation()}
          onClose={close}
        />
      );
    default:
      return null;
  }
}
