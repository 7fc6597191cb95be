/*
 * Picks a time of day, or a start and an end, on wheels of hours and minutes. The wheels deal in
 * positions, so an hour is looked up among those offered and translated back, while a minute is
 * its own position. Nothing is stored here: a turn of one wheel reports the whole time or period,
 * with the other parts taken from the props.
 */
import { StyleSheet, View } from 'react-native';
import { I18n } from '../../core/I18n';
import { twoDigits } from '../../core/numberTexts';
import { Label } from '../look/Label';
import { space } from '../look/style';
import { WheelPicker } from './WheelPicker';

/**
 * The text at each position is that of the same number, which lets HOURS be indexed by hour.
 */
const numbersBelow = (count: number) => Array.from({ length: count }, (_, value) => twoDigits(value));
const HOURS = numbersBelow(24);
/**
 * The numbers 0 to 23, so by default an hour and its position are the same.
 */
const EVERY_HOUR = [...HOURS.keys()];
const MINUTES = numbersBelow(60);

type Props = {
  label: string;
  /**
   * With hours 6, 7 and 8, hour 7 is position 1, and turning to position 2 reports 8. An hour that
   * isn't offered gets position -1.
   */
  hour: number;
  minute: number;
  /** Those that are offered; all of the day when absent. */
  hours?: readonly number[];
  onChange: (hour: number, minute: number) => void;
};

/** A time of day on two wheels. */
export const TimePicker = ({ label, hour, minute, hours = EVERY_HOUR, onChange }: Props) => (
  <View style={styles.time}>
    <WheelPicker
      label={`${label}, ${I18n.t('hour')}`}
      items={hours.map(each => HOURS[each])}
      index={hours.indexOf(hour)}
      onChange={to => onChange(hours[to], minute)}
    />
    <Label kind="title">:</Label>
    <WheelPicker
      label={`${label}, ${I18n.t('minute')}`}
      items={MINUTES}
      index={minute}
      onChange={to => onChange(hour, to)}
    />
  </View>
);

/**
 * Neither end limits the other, so 22:00 to 6:00 can be chosen.
 */
export type Period = { startHour: number; startMinute: number; endHour: number; endMinute: number };

/** Two times of day, one beside the other. */
export const PeriodPicker = ({ value, onChange }: { value: Period; onChange: (value: Period) => void }) => (
  <View style={styles.period}>
    <View style={styles.end}>
      <Label kind="note" colour="muted">
        {I18n.t('start_time')}
      </Label>
      <TimePicker
        label={I18n.t('start_time')}
        hour={value.startHour}
        minute={value.startMinute}
        onChange={(startHour, startMinute) => onChange({ ...value, startHour, startMinute })}
      />
    </View>
    <View style={styles.end}>
      <Label kind="note" colour="muted">
        {I18n.t('end_time')}
      </Label>
      <TimePicker
        label={I18n.t('end_time')}
        hour={value.endHour}
        minute={value.endMinute}
        onChange={(endHour, endMinute) => onChange({ ...value, endHour, endMinute })}
      />
    </View>
  </View>
);

const styles = StyleSheet.create({
  time: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  period: { flexDirection: 'row', gap: space.l, paddingHorizontal: space.l },
  end: { flex: 1, alignItems: 'center', gap: space.s },
});
