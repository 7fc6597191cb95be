import { ConfirmDialog } from '../../../components/dialogs/ConfirmDialog';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { ScanTipsUtil } from '../../adding/ScanTipsUtil';
import { ScanPage } from '../../common/scanning/ScanPage';
import type { ResetDevice } from './ResetDevice';
import type { ScanDeviceByQR } from './ScanDeviceByQR';
import type { ScanQR } from './ScanQR';

export const ScanQRView = ({ screen }: ViewOf<ScanQR>) => <ScanPage screen={screen} album />;

export const ResetDeviceView = ({ screen, state: { btAddr } }: ViewOf<ResetDevice>) => (
  <ScanPage screen={screen}>
    {btAddr && (
      <ConfirmDialog
        title={`${I18n.t('reset_device_tips')} ${btAddr}?`}
        warns
        onConfirm={screen.reset}
        onClose={screen.close}
      />
    )}
  </ScanPage>
);

export const ScanDeviceByQRView = ({ screen, state: { apperance } }: ViewOf<ScanDeviceByQR>) => (
  <ScanPage screen={screen}>
    {apperance !== undefined && (
      <ConfirmDialog
        title={ScanTipsUtil.initModalTxt(apperance)}
        confirm={I18n.t('close')}
        cancel={false}
        onConfirm={() => screen.navigation.goBack()}
        onClose={screen.close}
      />
    )}
  </ScanPage>
);
