import { useCell } from '../../components/page/useCell';
import { I18n } from '../../core/I18n';
import { FoundDialog, SearchStatus } from '../adding/search/FoundDialog';
import type { GatewaySearch } from './GatewaySearch';

export function GatewaySearchDialog({ search }: { search: GatewaySearch }) {
  const finds = useCell(search.finds);
  if (!finds) return null;
  return (
    <FoundDialog
      {...finds}
      kind="gateway"
      status={<SearchStatus text={I18n.t('search_tips2')} />}
      onChoose={search.choose}
      onConfirm={search.confirm}
      onClose={search.close}
    />
  );
}
