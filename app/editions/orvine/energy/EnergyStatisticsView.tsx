/*
 * Lays out the energy settings of a lamp or group, with cards for the settings, the export and the
 * clearing. Switches and the power field only change the chosen values in `screen.values`; nothing
 * is sent until the save button calls `save`. The export and clear rows act at once or open a
 * question or the batch screen.
 */
import { StyleSheet } from 'react-native';
import { Button } from '../../../components/controls/Button';
import { SwitchRow } from '../../../components/controls/Switch';
import { TextField } from '../../../components/controls/TextField';
import { DeleteDialog } from '../../../components/dialogs/DeleteDialog';
import { Card } from '../../../components/lists/Card';
import { Row } from '../../../components/lists/Row';
import { space } from '../../../components/look/style';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { exportPlace } from './EnergyExport';
import { type EnergyStatistics, USUAL_WATTS } from './EnergyStatistics';

/**
 * The power field also appears while recording is off if there is a `powerFault`: clearing sends
 * the power too, and its refusal would otherwise have no place to show. The interval and trigger
 * rows depend on the switch alone.
 */
export function EnergyStatisticsView({ screen, state }: ViewOf<EnergyStatistics>) {
  // `shown` lays what was read or chosen over defaults of 10 minutes and 10 watts. `onOff` has no
  // default, so until the lamp answers or the user flips the switch it is undefined and the rows
  // below it stay hidden.
  const { onOff, interval, power, motionOnOff } = screen.shown;
  return (
    <Page
      title={I18n.t('energy_consumption_statistics').trim()}
      footer={<Button label={I18n.t('save_config')} onPress={screen.save} />}
    >
      <Card>
        <SwitchRow label={I18n.t('on_off')} value={onOff} onChange={isOn => screen.values.choose({ onOff: isOn })} />
        {onOff && <Row label={I18n.t('intervals')} value={interval.name} onPress={screen.chooseInterval} />}
        {(onOff || !!state.powerFault) && (
          <TextField
            titled
            clearable
            cleared={String(USUAL_WATTS)}
            label={I18n.t('power')}
            keyboardType="number-pad"
            value={power}
            fault={state.powerFault}
            onChange={screen.typePower}
            style={styles.field}
          />
        )}
        {onOff && (
          <SwitchRow
            label={I18n.t('record_the_number_of_triggers')}
            value={motionOnOff}
            onChange={isOn => screen.values.choose({ motionOnOff: isOn })}
          />
        )}
      </Card>
      <Card note={`${I18n.t('energy_consumption_statistics_tips1')} ${exportPlace()}`}>
        <Row label={I18n.t('export_data')} onPress={screen.writeFile} />
        <Row label={I18n.t('energy_consumption_batch_export')} onPress={screen.exportMany} />
      </Card>
      <Card>
        <Row label={I18n.t('clear')} onPress={screen.askToClear} />
        <Row label={I18n.t('batch_clear')} onPress={screen.clearMany} />
      </Card>
      {state.isAskingToClear && (
        <DeleteDialog
          question={I18n.t('clear_txt1')}
          what={screen.params.name}
          onConfirm={screen.clear}
          onClose={screen.onRequestClose}
        />
      )}
    </Page>
  );
}

const styles = StyleSheet.create({ field: { padding: space.m } });
