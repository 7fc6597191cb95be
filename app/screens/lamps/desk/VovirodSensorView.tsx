/*
 * Draws the desk lamp's sensor page and passes the user's choices on to its screen. The switches,
 * ticks and period go straight into values, while levels and times open another screen through the
 * edit methods. The cards for the unmanned time and level appear only while a light is ticked,
 * with one row per ticked light. Changing a value here writes nothing to the lamp; that is left to
 * the footer's button, which calls save.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '../../../components/controls/Button';
import { SwitchRow } from '../../../components/controls/Switch';
import { Touch } from '../../../components/controls/Touch';
import { Card } from '../../../components/lists/Card';
import { Row } from '../../../components/lists/Row';
import { Tick } from '../../../components/lists/Tick';
import { space } from '../../../components/look/style';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { secondsText } from '../../../core/durationText';
import { I18n } from '../../../core/I18n';
import { percentText, UNKNOWN } from '../../../core/numberTexts';
import { PeriodRow } from '../../common/period/PeriodRow';
import type { LightSensing } from './deskSensing';
import type { VovirodSensor } from './VovirodSensor';

export function VovirodSensorView({ screen, state }: ViewOf<VovirodSensor>) {
  // nameOf can be taken off the screen because it is an arrow function, as save and editInterval
  // are. editLight, editTime and editFinalLevel are plain methods that use this, so they are
  // called on screen inside arrows. The switches read values.now, which may hold nothing before
  // the lamp answers, while shown fills such gaps with the usual values.
  const { values, shown, nameOf } = screen;
  // The lights are paired with their unit before the filter, so the number stays right: with only
  // the second light ticked this holds unit 1, and its rows edit unit 1, not 0.
  const ticked = [...shown.lights.entries()].filter(([, light]) => light.isTicked);
  return (
    <Page title={screen.params.name} footer={<Button label={I18n.t('save_config')} onPress={screen.save} />}>
      <Card>
        <SwitchRow
          label={I18n.t('light_sensing')}
          value={values.now.isLightSensor}
          onChange={isLightSensor => values.choose({ isLightSensor })}
        />
      </Card>
      <Card title={I18n.t('edit_sensor_new_tips2')}>
        <Row
          picture="CG_GZD_ICON"
          label={I18n.t('current_illumination')}
          note={I18n.t('edit_sensor_new_tips3')}
          value={state.luxLimit === undefined ? UNKNOWN : `${state.luxLimit} ${I18n.t('lux')}`}
        />
      </Card>
      <Card>
        <SwitchRow
          label={I18n.t('movement_sensing')}
          value={values.now.isMotionSensor}
          onChange={isMotionSensor => values.choose({ isMotionSensor })}
        />
      </Card>
      <Card title={I18n.t('associated_lighting_fixtures')}>
        {shown.lights.map((light, unit) => (
          <LightRow key={unit} screen={screen} unit={unit} light={light} />
        ))}
      </Card>
      {ticked.length > 0 && (
        <>
          <Card title={I18n.t('unmanned_time')}>
            {ticked.map(([unit, { time }]) => (
              <Row
                key={unit}
                label={nameOf(unit)}
                note={`${I18n.t('time')} ${secondsText(time)}`}
                onPress={() => screen.editTime(unit)}
              />
            ))}
          </Card>
          <Card title={I18n.t('unmanned_action')}>
            {ticked.map(([unit, { finalLevel }]) => (
              <Row
                key={unit}
                label={nameOf(unit)}
                note={levelText(finalLevel)}
                onPress={() => screen.editFinalLevel(unit)}
              />
            ))}
          </Card>
        </>
      )}
      <Card title={I18n.t('edit_sensor_new_tips15')}>
        <Row
          picture="CG_CFJG_ICON"
          label={I18n.t('trigger_interval')}
          value={secondsText(shown.interval)}
          onPress={screen.editInterval}
        />
      </Card>
      <Card title={I18n.t('edit_sensor_new_tips10')}>
        <PeriodRow
          followsSun
          picture="CG_SXSJD_ICON"
          value={shown.period}
          onChange={period => values.choose({ period })}
        />
      </Card>
    </Page>
  );
}

/**
 * Shared by the final levels above and the light rows below, so both put a percentage after the
 * same word.
 */
const levelText = (level: number) => `${I18n.t('level')} ${percentText(level)}`;

/** Its text opens the light, and its tick has motion drive it. */
const LightRow = ({ screen, unit, light }: { screen: VovirodSensor; unit: number; light: LightSensing }) => (
  <View style={styles.light}>
    <View style={styles.text}>
      <Row
        label={screen.nameOf(unit)}
        note={`${levelText(light.level)}, ${I18n.t('temperature')} ${percentText(light.temperature)}`}
        right={false}
        onPress={() => screen.editLight(unit)}
      />
    </View>
    <Touch
      label={screen.nameOf(unit)}
      role="checkbox"
      checked={light.isTicked}
      onPress={() => screen.chooseLight(unit, { isTicked: !light.isTicked })}
      style={styles.tick}
    >
      <Tick checked={light.isTicked} />
    </Touch>
  </View>
);

/**
 * The text takes the width that the tick leaves, and the two have separate touch areas: a press on
 * the tick doesn't open the light.
 */
const styles = StyleSheet.create({
  light: { flexDirection: 'row' },
  text: { flex: 1 },
  tick: { justifyContent: 'center', paddingHorizontal: space.l },
});
