/*
 * Draws the settings of a motion sensor from what its screen object holds and keeps no state of
 * its own. The rows are worked out anew on each render and fall into cards above and below the
 * list of targets, which shows only when `hasTargets` is set. Taps go back to the screen object,
 * which saves, opens the choice of targets or opens the light of one target.
 */
import { Button } from '../../../components/controls/Button';
import { Card } from '../../../components/lists/Card';
import { Row } from '../../../components/lists/Row';
import { Picture } from '../../../components/look/Picture';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { unitKey } from '../../../core/home/unitKey';
import { I18n } from '../../../core/I18n';
import { UNKNOWN } from '../../../core/numberTexts';
import { discOf, LampDisc } from '../../common/cards/LampDisc';
import { SettingCards } from '../../common/settings/SettingCards';
import { WakePrompt } from '../../common/waking/WakePrompt';
import type { EditSensor } from './EditSensor';
import { sensorRows, targetText } from './sensorRows';

export function EditSensorView({ screen }: ViewOf<EditSensor>) {
  const { above, hasTargets, below } = sensorRows(screen);
  return (
    <Page
      title={screen.values.now.name || screen.params.name}
      footer={<Button label={I18n.t('save_config')} onPress={screen.save} />}
    >
      <SettingCards cards={above} />
      {hasTargets && <Targets screen={screen} />}
      <SettingCards cards={below} />
      <WakePrompt waking={screen.waking} />
    </Page>
  );
}

/** Each target shines in the light that it gives at motion. */
function Targets({ screen }: { screen: EditSensor }) {
  // `targets.now` has three cases: undefined while the targets aren't known, which shows as
  // unknown, an empty list, which shows the add picture, and a filled one, which gets a row per
  // target.
  const { targets } = screen;
  return (
    <Card>
      <Row
        label={I18n.t('add_trigger_action')}
        picture="CG_TJDZ_ICON"
        value={targets.now ? undefined : UNKNOWN}
        right={targets.now?.length === 0 ? <Picture name="CG_ADD_ICON" /> : undefined}
        onPress={screen.chooseTargets}
      />
      {targets.now?.map(target => (
        <Row
          key={unitKey(target.row)}
          label={target.row.name}
          picture={<LampDisc {...discOf(targets.shown(target))} />}
          value={targetText(targets.lightOf(target))}
          onPress={() => screen.chooseLight(target)}
        />
      ))}
    </Card>
  );
}
