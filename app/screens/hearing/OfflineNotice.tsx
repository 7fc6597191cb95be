import { Card } from '../../components/lists/Card';
import { Row } from '../../components/lists/Row';
import { I18n } from '../../core/I18n';

/** Stands on a home page while the phone is out of its network. */
export const OfflineNotice = ({ onRetry }: { onRetry: () => void }) => (
  <Card>
    <Row label={I18n.t('offline')} value={I18n.t('retry')} picture="NETWORK_JINGGAO_ICON" onPress={onRetry} />
  </Card>
);
