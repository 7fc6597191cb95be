/*
 * Lays out the draft of `EditTimer`: one card for the time, another for the targets and the scene.
 * It keeps no state of its own, so the rows call methods of the screen, and the delete dialog
 * appears and goes with `asksToDelete`. The delete button is offered for a stored timer only.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { Button } from '../../components/controls/Button';
import { DeleteDialog } from '../../components/dialogs/DeleteDialog';
import { Card } from '../../components/lists/Card';
import { Row, rowStyle } from '../../components/lists/Row';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import { ActionList } from './ActionList';
import { actionDescriber, sceneNameOf } from './actionLines';
import { sceneOf, targetsOf } from './actions';
import type { EditTimer } from './EditTimer';
import { whenText } from './weekdays';

/**
 * The count 1 has a text of its own. 0 doesn't get here, because the row then asks the user to
 * select a device.
 */
const devicesText = (count: number) => `${count}${I18n.t(count === 1 ? 'air_tips1_one' : 'air_tips1')}`;

export function EditTimerView({ screen, state: { time, actions, lacksActions, asksToDelete } }: ViewOf<EditTimer>) {
  const { params } = screen;
  // Unknown actions are not counted, though they are described below: two targets and one unknown
  // action give a count of 2 and three lines.
  const [count, scene] = [targetsOf(actions).length, sceneOf(actions)];
  const lines = useMemo(() => {
    const describe = actionDescriber();
    // The scene is left out because it has its own row further down. Making the describer inside
    // the memo looks the home up afresh whenever the actions or params change.
    return actions.filter(({ kind }) => kind !== 'scene').map(action => describe(action, params));
  }, [actions, params]);
  return (
    <Page title={I18n.t('timer_association')} right={I18n.t('add_home_txt1')} onRight={screen.save}>
      <Card title={I18n.t('while')}>
        <Row picture="CG_TIME_ICON" label={whenText(time)} onPress={screen.changeTime} />
      </Card>
      <Card title={I18n.t('association')}>
        <Row
          label={I18n.t('associated_equipment')}
          value={count > 0 ? devicesText(count) : I18n.t('select_device')}
          fault={lacksActions ? I18n.t('toast9') : undefined}
          onPress={screen.chooseTargets}
        />
        {lines.length > 0 && (
          <View style={rowStyle}>
            <ActionList lines={lines} />
          </View>
        )}
        <Row
          label={I18n.t('associated_scene')}
          value={scene ? sceneNameOf(scene.sceneId, params) : I18n.t('select_scene')}
          onPress={screen.chooseScene}
        />
      </Card>
      {screen.stored && (
        <Button kind="warn" label={I18n.t('delete_timer')} onPress={() => screen.setState({ asksToDelete: true })} />
      )}
      {asksToDelete && (
        <DeleteDialog
          what={whenText(screen.stored ?? time)}
          onConfirm={screen.delete}
          onClose={() => screen.setState({ asksToDelete: false })}
        />
      )}
    </Page>
  );
}
