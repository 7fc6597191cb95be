/*
 * Shows the cards of the plan above a save button, and a sheet of wheels while `turning` names a
 * time. The wheels count in slots, and what is confirmed goes back to the screen under that same
 * name.
 */
import { Button } from '../../../components/controls/Button';
import { type Wheel, WheelSheet } from '../../../components/dialogs/WheelSheet';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { twoDigits } from '../../../core/numberTexts';
import { SettingCards } from '../../../screens/common/settings/SettingCards';
import { SLOT_MINUTES, SLOTS_A_DAY, SLOTS_AN_HOUR } from './dayPlan';
import type { EditOrvineSensor } from './EditOrvineSensor';
import { withinDay } from './planValues';

/**
 * An hour is a step of 6 slots and has 24 places, a minute place is a single slot and has 6: slot
 * 39 is 6 hours and 3 places more.
 */
const slotWheels = (): Wheel[] => [
  { unit: I18n.t('robot_hour'), step: SLOTS_AN_HOUR, count: SLOTS_A_DAY / SLOTS_AN_HOUR },
  {
    unit: I18n.t('robot_minute'),
    step: 1,
    count: SLOTS_AN_HOUR,
    // Place 3 reads "30".
    entry: slot => twoDigits(slot * SLOT_MINUTES),
  },
];

/**
 * A time that isn't known yet opens the wheels at 0, and a reported 255 at slot 3, since the
 * wheels have no place beyond the day.
 */
export const EditOrvineSensorView = ({ screen, state: { turning } }: ViewOf<EditOrvineSensor>) => (
  <Page title={I18n.t('sensor_setting')} footer={<Button label={I18n.t('save_config')} onPress={screen.save} />}>
    <SettingCards cards={screen.cards()} />
    {turning && (
      <WheelSheet
        title={I18n.t(screen.labelOf(turning)).trim()}
        wheels={slotWheels()}
        value={withinDay(screen.form.now[turning] ?? 0)}
        onConfirm={slots => screen.setTime(turning, slots)}
        onClose={screen.closeWheels}
      />
    )}
  </Page>
);
