import { StyleSheet, View } from 'react-native';
import { Touch } from '../../components/controls/Touch';
import { Dialog } from '../../components/dialogs/Dialog';
import { Card } from '../../components/lists/Card';
import { RowContent, rowStyle } from '../../components/lists/Row';
import { Label } from '../../components/look/Label';
import { Picture } from '../../components/look/Picture';
import { onLight, palette } from '../../components/look/palette';
import { radius, space } from '../../components/look/style';
import type { ViewOf } from '../../components/page/ScreenHost';
import type { RhythmPoint } from '../../core/home/homeTypes';
import { I18n } from '../../core/I18n';
import { percentText } from '../../core/numberTexts';
import type { PictureName } from '../../core/theme/pictures';
import { DayDial } from './DayDial';
import { EditorPage, PointSlider, RhythmSwitch } from './EditorPage';
import { lightColour } from './lightColours';
import { POINT_NAMES } from './points';
import type { RhythmNew } from './RhythmNew';

const PICTURES: readonly PictureName[] = ['QX_ICON_RC', 'QX_ICON_ZW', 'QX_ICON_RL', 'QX_ICON_YM', 'QX_ICON_SM'];

export function RhythmNewView({ screen, state }: ViewOf<RhythmNew>) {
  const { points } = screen;
  const { selected, dialog } = state;
  return (
    <EditorPage screen={screen}>
      <Card>
        <RhythmSwitch screen={screen} />
        <DayDial screen={screen} state={state} />
      </Card>
      <Card title={I18n.t('current_configuration')}>
        {POINT_NAMES.map((name, at) => (
          <PointRow key={name} at={at} point={points[at]} onPress={() => screen.editPoint(at)} />
        ))}
      </Card>
      {dialog === 'point' && (
        <Dialog title={I18n.t('brightness_and_color_temperature_setting')} onClose={screen.close} atBottom>
          <Label colour="muted" style={styles.which}>
            {`(${I18n.t(POINT_NAMES[selected])} ${points[selected].time})`}
          </Label>
          <PointSlider screen={screen} of="level" />
          <PointSlider screen={screen} of="temp" />
        </Dialog>
      )}
    </EditorPage>
  );
}

function PointRow({ at, point, onPress }: { at: number; point: RhythmPoint; onPress: () => void }) {
  const name = I18n.t(POINT_NAMES[at]);
  const light = lightColour(point);
  const values = [
    `${I18n.t('level')} ${percentText(point.level)}`,
    `${I18n.t('temperature')} ${percentText(point.temp)}`,
  ];
  return (
    <Touch label={[name, point.time, ...values].join(', ')} onPress={onPress} style={rowStyle}>
      <RowContent
        label={name}
        note={point.time}
        picture={
          <View style={[styles.disc, { backgroundColor: light, borderColor: palette().line }]}>
            <Picture name={PICTURES[at]} size={20} colour={onLight(light)} />
          </View>
        }
        right={
          <View style={styles.values}>
            {values.map(value => (
              <Label key={value} kind="note" colour="muted">
                {` ${value}`}
              </Label>
            ))}
          </View>
        }
      />
    </Touch>
  );
}

const styles = StyleSheet.create({
  which: { textAlign: 'center', paddingHorizontal: space.l },
  disc: {
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.round,
    borderWidth: 1,
  },
  values: { alignItems: 'flex-end', gap: 2 },
});
