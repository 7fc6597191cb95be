/*
 * Draws a mode screen as one page: title and rows follow the screen's present mode, and the action
 * at the right runs `finish`, which goes back only if it isn't stopped on the way.
 */
import { Page } from '../../../../components/page/Page';
import type { ViewOf } from '../../../../components/page/ScreenHost';
import { I18n } from '../../../../core/I18n';
import { SettingCards } from '../../../common/settings/SettingCards';
import { WakePrompt } from '../../../common/waking/WakePrompt';
import { modeLook } from '../link';
import type { ModeScreen } from './ModeScreen';
import { modeRows } from './modeRows';

export const ModeScreenView = ({ screen }: ViewOf<ModeScreen>) => (
  <Page title={I18n.t(modeLook(screen.mode).label)} right={I18n.t('add_home_txt1')} onRight={screen.finish}>
    <SettingCards cards={modeRows(screen)} />
    <WakePrompt waking={screen.waking} />
  </Page>
);
