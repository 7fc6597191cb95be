import { ConfirmDialog } from '../../components/dialogs/ConfirmDialog';
import { AboveStack } from '../../components/dialogs/DialogLayer';
import type { ViewOf } from '../../components/page/ScreenHost';
import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import { MeshStatus } from '../../core/meshStatus';
import type { HomeScreen } from './HomeScreen';
import { HomeSwitcher } from './HomeSwitcher';
import { ThemeDownloadDialog } from './ThemeDownloadDialog';

/** The home page lies under every other screen, but what it has to ask concerns them all. */
export const HomeDialogs = (page: ViewOf<HomeScreen>) => (
  <AboveStack>
    <OpenDialog {...page} />
  </AboveStack>
);

function OpenDialog({ screen, state }: ViewOf<HomeScreen>) {
  const { close } = screen;
  switch (state.dialog) {
    case 'homes':
      return <HomeSwitcher screen={screen} />;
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
          onCancel={() => screen.goOnAdding()}
          insists
          onClose={close}
        />
      );
    case 'themeDownload':
      return <ThemeDownloadDialog progress={state.progress} onClose={close} />;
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
