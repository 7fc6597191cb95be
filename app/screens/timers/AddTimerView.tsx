import { StyleSheet, View } from 'react-native';
import { TimePicker } from '../../components/controls/TimePicker';
import { ConfirmDialog } from '../../components/dialogs/ConfirmDialog';
import { Card } from '../../components/lists/Card';
import { Row } from '../../components/lists/Row';
import { space } from '../../components/look/style';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import type { AddTimer } from './AddTimer';
import { repeatText } from './weekdays';

export const AddTimerView = ({ screen, state }: ViewOf<AddTimer>) => (
  <Page title={I18n.t('timer_setting')} onBack={screen.askToLeave} right={I18n.t('next_step')} onRight={screen.next}>
    <Card>
      <Row
        picture="CG_SXSJD_ICON"
        label={I18n.t('repeat_execution')}
        note={state.days ? repeatText(state.days) : I18n.t('toast9')}
        fault={state.lacksDays ? I18n.t('repeat_toast') : undefined}
        onPress={screen.chooseRepeat}
      />
    </Card>
    <Card title={I18n.t('setting_execution_time')}>
      <View style={styles.wheels}>
        <TimePicker
          label={I18n.t('setting_execution_time')}
          hour={state.hour}
          minute={state.minute}
          onChange={(hour, minute) => screen.setState({ hour, minute })}
        />
      </View>
    </Card>
    {state.asksToLeave && (
      <ConfirmDialog
        title={I18n.t('timer_tips1')}
        text={I18n.t('timer_tips2')}
        onConfirm={screen.leave}
        onClose={screen.stay}
      />
    )}
  </Page>
);

const styles = StyleSheet.create({
  wheels: { paddingVertical: space.l, paddingHorizontal: space.xxl },
});
