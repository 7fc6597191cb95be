/*
 * Shows the lock switch, its period and the save button from the screen's values. The switch and
 * the period row pass their changes back to the screen, and the button runs its save.
 */
import { Button } from '../../../components/controls/Button';
import { SwitchRow } from '../../../components/controls/Switch';
import { Card } from '../../../components/lists/Card';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { PeriodRow } from '../../common/period/PeriodRow';
import type { LockSetting } from './LockSetting';

export function LockSettingView({ screen }: ViewOf<LockSetting>) {
  // Undefined is neither on nor off and disables saving. False only hides the period row, so that
  // unlocking can still be saved.
  const { isLocked } = screen.values.now;
  return (
    <Page
      title={I18n.t('lock_switch_setting')}
      footer={<Button label={I18n.t('save')} disabled={isLocked === undefined} onPress={screen.save} />}
    >
      <Card>
        <SwitchRow
          label={I18n.t('child_lock_switch')}
          value={isLocked}
          onChange={isOn => screen.values.choose({ isLocked: isOn })}
        />
        {isLocked && <PeriodRow value={screen.period} onChange={screen.choosePeriod} />}
      </Card>
    </Page>
  );
}
