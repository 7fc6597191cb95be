import { useSyncExternalStore } from 'react';
import { ConfirmDialog } from '../../../components/dialogs/ConfirmDialog';
import { I18n } from '../../../core/I18n';
import { FoundDialog, SearchStatus } from '../../adding/search/FoundDialog';
import type { RoomKind } from '../roomDevices';
import type { Replacement } from './Replacement';

/** The dialog that is open. */
export function ReplacementDialogs({ replacement, kind }: { replacement: Replacement; kind: RoomKind }) {
  const { dialog, found, chosen, failed } = useSyncExternalStore(replacement.watch, () => replacement.state);
  switch (dialog) {
    case 'asking':
      return (
        <ConfirmDialog
          title={I18n.t('configuration_migration')}
          text={I18n.t('configuration_migration_tips1')}
          onConfirm={replacement.search}
          onClose={replacement.close}
        />
      );
    case 'searching':
      return (
        <FoundDialog
          kind={kind}
          found={found}
          chosen={chosen}
          status={<SearchStatus text={I18n.t('search_tips2')} />}
          onChoose={replacement.choose}
          onBlink={replacement.blink}
          onConfirm={replacement.confirm}
          onClose={replacement.close}
        />
      );
    case 'failed':
      return (
        <ConfirmDialog
          title={I18n.t('scene_fail')}
          text={failed.join('\n')}
          confirm={I18n.t('retry')}
          onConfirm={replacement.goOn}
          onClose={replacement.close}
        />
      );
    default:
      return null;
  }
}
