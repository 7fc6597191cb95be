import type { ViewOf } from '../../components/page/ScreenHost';
import { ScanPage } from '../common/scanning/ScanPage';
import type { ScanThemeQR } from './ScanThemeQR';

export const ScanThemeQRView = ({ screen }: ViewOf<ScanThemeQR>) => (
  <ScanPage screen={screen} title="please_select_manufacturer" album />
);
