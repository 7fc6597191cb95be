import type { ViewOf } from '../../components/page/ScreenHost';
import { ScanPage } from '../common/scanning/ScanPage';
import { ThemeDownloadDialog } from '../common/ThemeDownloadDialog';
import type { ScanThemeQR } from './ScanThemeQR';

export const ScanThemeQRView = ({ screen, state: { progress } }: ViewOf<ScanThemeQR>) => (
  <ScanPage screen={screen} title="please_select_manufacturer" album>
    {progress !== undefined && <ThemeDownloadDialog progress={progress} onClose={screen.hideProgress} />}
  </ScanPage>
);
