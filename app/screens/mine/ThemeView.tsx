import { Card } from '../../components/lists/Card';
import { Row } from '../../components/lists/Row';
import { Tick } from '../../components/lists/Tick';
import { Picture } from '../../components/look/Picture';
import { palette } from '../../components/look/palette';
import { QrCode } from '../../components/look/QrCode';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import type { Theme, ThemeRow } from './Theme';

export function ThemeView({ screen, state: { row, qrValue } }: ViewOf<Theme>) {
  return (
    <Page title={I18n.t('theme')}>
      <Card>
        <Row
          label={I18n.t('scan_theme')}
          right={<Picture name="ZHUTI_ICON_SCAN" size={20} colour={palette().text} />}
          onPress={screen.scan}
        />
        <Row label={I18n.t('clear_theme')} onPress={screen.clear} />
      </Card>
      {/* It comes late, and must not push "Clear theme" under a finger that is on its way. */}
      {row && (
        <Card>
          <CurrentTheme row={row} onDownload={() => screen.download(row)} />
        </Card>
      )}
      {!!qrValue && <QrCode text={qrValue} label={I18n.t('theme')} />}
    </Page>
  );
}

function CurrentTheme({ row: { name, status }, onDownload }: { row: ThemeRow; onDownload: () => void }) {
  if (status === 'chosen' || status === 'present') {
    return <Row label={name} right={<Tick single checked={status === 'chosen'} />} />;
  }
  return <Row label={name} value={I18n.t(status === 'missing' ? 'theme_missing' : 'update')} onPress={onDownload} />;
}
