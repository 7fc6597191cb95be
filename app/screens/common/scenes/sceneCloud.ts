import { loadSharedScenes } from '../../../cloud/sharedScenes';
import { HomeChange } from '../../../core/codes';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import { toastShort } from '../../../core/screen/ToastUtil';

type Answer = { error?: string } | undefined;

/** Whether the cloud has taken a write. The user is told its refusal, or that it didn't answer. */
export function isTaken(answer: Answer) {
  if (answer && !answer.error) return true;
  toastShort(answer?.error ?? I18n.t('check_net'));
  return false;
}

/** Tells the screens that the scenes have changed once the cloud of a shared home knows it: they read them from there. */
export async function changeScenes(...writes: Promise<Answer>[]) {
  const answers = await Promise.all(writes);
  const areTaken = answers.every(isTaken);
  // What the cloud has refused is taken back.
  if (answers.some(answer => answer?.error)) await loadSharedScenes();
  appEvents.emit('create', HomeChange.SCENES);
  return areTaken;
}
