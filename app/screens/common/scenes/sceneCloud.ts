import { HomeChange } from '../../../core/codes';
import { appEvents } from '../../../core/events';
import { currentNet, editNet } from '../../../core/home/homes';
import type { NetEntry } from '../../../core/home/homeTypes';
import { I18n } from '../../../core/I18n';
import { toastShort } from '../../../core/screen/ToastUtil';

type Answer = { error?: string } | undefined;

/** Whether the cloud has taken a write. The user is told its refusal, or that it didn't answer. */
export function isTaken(answer: Answer) {
  if (answer && !answer.error) return true;
  toastShort(answer?.error ?? I18n.t('check_net'));
  return false;
}

/**
 * Changes the scenes of the home once the cloud of a shared one has taken it: the screens read them from there. False,
 * and all stays as it was, when it hasn't, or the user has gone to another home meanwhile.
 */
export async function changeScenes(
  writes: Promise<Answer> | readonly Promise<Answer>[],
  change?: (net: NetEntry) => void,
) {
  const netId = currentNet()?.netId;
  const answers = await Promise.all([writes].flat());
  // The scenes of another home have the same ids.
  if (!answers.every(isTaken) || currentNet()?.netId !== netId) return false;
  if (change) editNet(change);
  appEvents.emit('create', HomeChange.SCENES);
  return true;
}
