import { StyleSheet, View } from 'react-native';
import { SwitchRow } from '../../../components/controls/Switch';
import { TextField } from '../../../components/controls/TextField';
import { Touch } from '../../../components/controls/Touch';
import { ValueSlider } from '../../../components/controls/ValueSlider';
import { Card } from '../../../components/lists/Card';
import { Row, rowStyle } from '../../../components/lists/Row';
import { Label } from '../../../components/look/Label';
import { palette } from '../../../components/look/palette';
import { radius, space } from '../../../components/look/style';
import { I18n } from '../../../core/I18n';
import { percentText } from '../../../core/numberTexts';
import { PeriodRow } from '../period/PeriodRow';
import type { SettingCard, SettingRow } from './settingRows';

/** A value that would make a row longer than so many letters stands below its label. */
const LINE = 28;
/** A value as short as "100%" or "30min" stays in its column, and the label breaks. */
const SHORT = 6;

const standsBelow = (label: string, value = '') => value.length > SHORT && label.length + value.length > LINE;

/** Draws a page of settings; a card without rows is left out. */
export const SettingCards = ({ cards }: { cards: readonly SettingCard[] }) =>
  cards.map(
    ({ title, rows }, place) =>
      rows.length > 0 && (
        <Card key={place} title={title && I18n.t(title)}>
          {rows.map(row => (
            <Setting key={`${row.kind} ${row.label}`} row={row} />
          ))}
        </Card>
      ),
  );

function Setting({ row }: { row: SettingRow }) {
  const label = I18n.t(row.label).trim();
  const disabled = row.isDisabled;
  switch (row.kind) {
    case 'value':
      return (
        <Row
          label={label}
          {...(row.note === undefined && standsBelow(label, row.value)
            ? { note: row.value }
            : { note: row.note, value: row.value })}
          picture={row.swatch ? <Swatch colour={row.swatch} /> : row.picture}
          disabled={disabled}
          onPress={row.press}
        />
      );
    case 'switch':
      return <SwitchRow label={label} picture={row.picture} value={row.isOn} disabled={disabled} onChange={row.turn} />;
    case 'level':
      return <Level {...row} name={label} />;
    case 'name':
      return (
        <TextField
          titled
          clearable
          label={label}
          placeholder={I18n.t(row.placeholder ?? 'modal_txt7')}
          value={row.text}
          fault={row.fault}
          onChange={row.type}
          style={styles.field}
        />
      );
    case 'period':
      return (
        <PeriodRow
          label={label}
          picture={row.picture}
          value={row.period}
          followsSun={row.followsSun}
          disabled={disabled}
          onChange={row.set}
        />
      );
    case 'action':
      return (
        <Touch label={label} disabled={disabled} onPress={row.press} style={rowStyle}>
          <Label kind="strong" colour={row.warns ? 'warn' : 'text'} style={styles.action}>
            {label}
          </Label>
        </Touch>
      );
  }
}

const Swatch = ({ colour }: { colour: string }) => (
  <View style={[styles.swatch, { backgroundColor: colour, borderColor: palette().track }]} />
);

const Level = ({ name, percent, min, isDisabled, set }: Extract<SettingRow, { kind: 'level' }> & { name: string }) => (
  <View style={styles.level}>
    <ValueSlider
      jumps
      label={name}
      value={percent}
      min={min}
      disabled={isDisabled}
      format={percentText}
      header={held => (
        <View style={styles.levelHead}>
          <Label>{name}</Label>
          <Label colour="muted">{percentText(percent === undefined ? undefined : held)}</Label>
        </View>
      )}
      onMove={value => set(value, false)}
      onRelease={value => set(value, true)}
    />
  </View>
);

const styles = StyleSheet.create({
  field: { padding: space.m },
  action: { flex: 1, textAlign: 'center' },
  swatch: { width: 24, height: 24, borderWidth: 1, borderRadius: radius.round },
  level: { paddingTop: space.l, paddingHorizontal: space.l, paddingBottom: space.xs },
  levelHead: { flexDirection: 'row', justifyContent: 'space-between', gap: space.m },
});
