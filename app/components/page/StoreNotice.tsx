import { useSyncExternalStore } from 'react';
import { I18n } from '../../core/I18n';
import { storeNotices } from '../../core/storeNotices';
import { ConfirmDialog } from '../dialogs/ConfirmDialog';
import { AboveStack } from '../dialogs/DialogLayer';

/** Trouble with the store. It waits for an answer: a toast would give way to the next word of success. */
export function StoreNotice() {
  const [notice, ...later] = useSyncExternalStore(storeNotices.watch, () => storeNotices.value);
  if (!notice) return null;
  const close = () => storeNotices.set(later);
  return (
    <AboveStack>
      <ConfirmDialog
        text={I18n.t(notice)}
        confirm={I18n.t('close')}
        cancel={false}
        insists
        onConfirm={close}
        onClose={close}
      />
    </AboveStack>
  );
}
