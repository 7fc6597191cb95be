import { I18n } from '../../../core/I18n';
import { toastShort } from '../../../core/screen/ToastUtil';
import { confirm, meshWrite } from '../../../devices/confirmed';
import { isExitSupportStorageDevice } from '../../../mesh/deviceStorage';

/**
 * Changes the name of a group or scene in the network's storage, until that has answered. The home takes its groups and
 * scenes from there: one whose name is missing is gone at the next reading. The user is told when it stays silent.
 */
export async function writeNetworkName(send: () => void) {
  const isTaken = await confirm(isExitSupportStorageDevice() ? meshWrite(send, 'onMeshStorageSetResult') : { send });
  if (!isTaken) toastShort(I18n.t('scene_fail_toast'));
  return isTaken;
}
