import { I18n } from '../../core/I18n';
import type { Life } from '../../core/Life';
import { toastShort } from '../../core/screen/ToastUtil';
import { EducateUtil } from '../../devices/EducateUtil';
import { waitFor } from '../../screens/common/writes/waitFor';
import { tellFailure } from '../../screens/switches/keyResult';

const KEYS = 6;

/**
 * Gives the classroom and its wall switch the shared scenes while the user waits, and tells them how that ended. False
 * when the switch hasn't taken them all.
 */
export async function programSwitch(screen: Life, btAddr: string) {
  const outcome = await waitFor(screen, watched => EducateUtil.syncSwitchSetting(btAddr, watched), {
    tip: 'loading_tip2',
    count: KEYS,
  });
  if (outcome === 'done') toastShort(I18n.t('toast28'));
  else if (outcome === 'silent' || outcome === 'unfit') toastShort(I18n.t('toast29'));
  else if (outcome) tellFailure(outcome);
  return outcome === 'done' || outcome === undefined;
}
