/*
 * Draws the cards that moreRows builds from the screen, with at most one dialog beside them. The
 * screen's dialog state picks which one, so opening goes through screen.open and closing through
 * screen.close. What is chosen in a dialog is handed to the screen's own methods, and nothing is
 * kept here.
 */
import { ActionSheet } from '../../../components/dialogs/ActionSheet';
import { DeleteDialog } from '../../../components/dialogs/DeleteDialog';
import { WheelSheet } from '../../../components/dialogs/WheelSheet';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { SettingCards } from '../../common/settings/SettingCards';
import { directionText, FASTEST_CHASE, moreRows } from './moreRows';
import type { SwitchAndSensorMoreSetting } from './SwitchAndSensorMoreSetting';

/** Speeds count from 1, the places of a wheel from 0. */
const speedWheel = { unit: '', step: 1, count: FASTEST_CHASE, entry: (place: number) => String(place + 1) };

/**
 * The speed wheel works in places, the screen in speeds: speed 3 opens at place 2, and confirming
 * place 2 sends speed 3. A speed that is 0 or not yet read opens at place 0, which is speed 1.
 */
export const SwitchAndSensorMoreSettingView = ({ screen, state: { dialog } }: ViewOf<SwitchAndSensorMoreSetting>) => (
  <Page title={I18n.t('more_setting')}>
    <SettingCards cards={moreRows(screen)} />
    {dialog === 'direction' && (
      <ActionSheet
        title={I18n.t('direction')}
        actions={[false, true].map(isReversed => ({
          label: directionText(isReversed),
          onPress: () => screen.chooseDirection(isReversed),
        }))}
        onClose={screen.close}
      />
    )}
    {dialog === 'chaseSpeed' && (
      <WheelSheet
        title={I18n.t('chase_speed')}
        wheels={[speedWheel]}
        value={(screen.values.now.chaseSpeed || 1) - 1}
        onConfirm={place => screen.setChaseSpeed(place + 1)}
        onClose={screen.close}
      />
    )}
    {dialog === 'delete' && (
      <DeleteDialog
        question={`${I18n.t('modal_txt9')} ${screen.params.btAddr}？`}
        onConfirm={screen.delete}
        onClose={screen.close}
      />
    )}
  </Page>
);
