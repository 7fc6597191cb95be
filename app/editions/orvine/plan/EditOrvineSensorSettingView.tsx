/*
 * Shows the choice of one plan value. An option with a `lowestLevel` gets a slider, any other the
 * plain list; the slider passes each level to `screen.pick`, and the button in the page's head
 * calls `screen.finish`.
 */
import { Card } from '../../../components/lists/Card';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { LevelSlider } from '../../../screens/colour/sliders';
import { OptionListView } from '../../../screens/common/options/OptionListView';
import type { EditOrvineSensorSetting } from './EditOrvineSensorSetting';
import { planOptions } from './planValues';

export function EditOrvineSensorSettingView({ screen, state }: ViewOf<EditOrvineSensorSetting>) {
  const { lowestLevel } = planOptions[screen.params.type];
  // Compared with undefined, because 0 is a real beginning: a standby level starts there and must
  // still get its slider.
  if (lowestLevel === undefined) return <OptionListView screen={screen} state={state} />;
  return (
    <Page title={state.table.title} right={I18n.t('add_home_txt1')} onRight={screen.finish}>
      <Card>
        <LevelSlider min={lowestLevel} value={state.ticked[0]} onChange={level => screen.pick(level)} />
      </Card>
    </Page>
  );
}
