/*
 * Draws the settings of a unit or group as a page whose cards are worked out from `screen` at each
 * render, with Save at the foot and dialogs for copying and for failed members.
 */
import { Button } from '../../../components/controls/Button';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { CopyOfferDialog } from '../../common/copy/CopyOfferDialog';
import { SettingCards } from '../../common/settings/SettingCards';
import { FailedDialog } from '../../common/writes/FailedDialog';
import type { DeviceSetting } from './DeviceSetting';
import { deviceRows } from './deviceRows';

/**
 * A name that is being cleared is '', so the title falls back on the one that was read.
 */
export const DeviceSettingView = ({ screen, state: { failed } }: ViewOf<DeviceSetting>) => (
  <Page
    title={screen.values.now.name || screen.values.asRead.name || ''}
    footer={<Button label={I18n.t('save_config')} onPress={screen.save} />}
  >
    <SettingCards cards={deviceRows(screen)} />
    <CopyOfferDialog offer={screen.copyOffer} />
    {failed && <FailedDialog rows={failed} onClose={() => screen.setState({ failed: undefined })} />}
  </Page>
);
