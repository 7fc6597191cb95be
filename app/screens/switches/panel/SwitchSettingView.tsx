import { StyleSheet } from 'react-native';
import { Button } from '../../../components/controls/Button';
import { SwitchRow } from '../../../components/controls/Switch';
import { TextField } from '../../../components/controls/TextField';
import { Card } from '../../../components/lists/Card';
import { Row } from '../../../components/lists/Row';
import { space } from '../../../components/look/style';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { constant } from '../../../core/constant';
import { I18n } from '../../../core/I18n';
import { percentText } from '../../../core/numberTexts';
import { PeriodRow } from '../../common/period/PeriodRow';
import { WakePrompt } from '../../common/waking/WakePrompt';
import { PanelDrawing } from '../drawing/PanelDrawing';
import { SliderRow } from '../SliderRow';
import type { SwitchSetting } from './SwitchSetting';

export function SwitchSettingView({ screen, state }: ViewOf<SwitchSetting>) {
  const { name = '', bgLevel, hours } = screen.values.now;
  const outputs = (list: 'relays' | 'sensors') =>
    screen
      .outputs(list)
      .map(({ index, name: label, isLoad }) => (
        <SwitchRow
          key={`${list}${index}`}
          label={label}
          note={list === 'sensors' ? I18n.t('bottom4') : undefined}
          picture={list === 'sensors' ? 'DEVICE_CGQ_ICON' : 'LAMP_ICON_ON_NOR'}
          value={isLoad}
          onChange={isOn => screen.markLoad(list, index, isOn)}
        />
      ));
  return (
    <Page
      title={I18n.t('switch_setting_title')}
      footer={<Button label={I18n.t('save_config')} onPress={screen.save} />}
    >
      <PanelDrawing pid={screen.pid} cid={screen.cid} onPress={screen.openKey} />
      <Card>
        <TextField
          titled
          clearable
          label={I18n.t('switch_name')}
          placeholder={I18n.t('edit_name')}
          value={name}
          fault={state.nameFault}
          onChange={screen.typeName}
          style={styles.field}
        />
        {!constant.IS_THEME_COMMERCE && (
          <Row label={I18n.t('room')} value={screen.roomName} onPress={screen.chooseRoom} />
        )}
      </Card>
      {outputs('relays').length > 0 && (
        <Card title={I18n.t('load_configuration')} note={I18n.t('load_configuration_tips')}>
          {outputs('relays')}
          {screen.isSensor && outputs('sensors')}
        </Card>
      )}
      <Card>
        {screen.isConvertible && <Row label={I18n.t('mode')} value={screen.modelName} onPress={screen.chooseModel} />}
        {screen.hasBacklight && (
          <SliderRow
            label={I18n.t('button_setting15')}
            value={bgLevel}
            format={percentText}
            onRelease={screen.setLevel}
          />
        )}
        {screen.hasHours && (
          <PeriodRow
            label={I18n.t('button_setting16')}
            value={hours}
            mayOpen={screen.isOnline}
            onChange={screen.chooseHours}
          />
        )}
        <Row label={I18n.t('more_setting')} onPress={screen.openMore} />
      </Card>
      <WakePrompt waking={screen.waking} />
    </Page>
  );
}

const styles = StyleSheet.create({
  field: { padding: space.m },
});
