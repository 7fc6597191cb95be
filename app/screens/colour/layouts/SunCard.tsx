/*
 * Lets a slot of the day be chosen on a dial and hands it to `setSunSlot`, as `MOVING` during the
 * drag and as `FINAL` at its end. `slotTime` and `sunKelvin` derive time and colour temperature
 * from the slot alone, so the text, the ring and the centre agree. The centre follows the slot
 * that the dial passes in, not the one in the state.
 */
import { StyleSheet, View } from 'react-native';
import { cct2color } from '../../../components/colour/CIE1931/blackBody';
import { CircleView } from '../../../components/dial/CircleView';
import { Card } from '../../../components/lists/Card';
import { Label } from '../../../components/look/Label';
import { space } from '../../../components/look/style';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import type { ColorControl } from '../ColorControl';
import { FINAL, MOVING } from '../lamp';
import { FIRST_SLOT, LAST_SLOT, slotTime, sunKelvin } from '../sunCurve';

/**
 * Six slots make an hour: 6 o'clock stands at slot 36 and 18 o'clock at slot 108.
 */
const marks = [6, 8, 10, 12, 14, 16, 18].map(hour => ({ value: 6 * hour, text: String(hour) }));
const colour = (slot: number) => cct2color(sunKelvin(slot));

/** The light of the sun at any time of the day. */
export const SunCard = ({ screen, state }: ViewOf<ColorControl>) => (
  <Card>
    <View style={styles.dial}>
      <CircleView
        handles={[{ label: I18n.t('time'), value: state.sunSlot }]}
        min={FIRST_SLOT}
        max={LAST_SLOT}
        format={slot => `${slotTime(slot)}, ${sunKelvin(slot)}K`}
        colouring={() => colour}
        marks={marks}
        onMove={slot => screen.setSunSlot(slot, MOVING)}
        onRelease={slot => screen.setSunSlot(slot, FINAL)}
        renderCenterView={([slot]) => (
          <>
            <Label kind="figure">{slotTime(slot)}</Label>
            <Label colour="muted">{sunKelvin(slot)}K</Label>
          </>
        )}
      />
    </View>
  </Card>
);

const styles = StyleSheet.create({ dial: { paddingVertical: space.xl } });
