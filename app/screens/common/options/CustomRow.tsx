/*
 * Draws the last row of an option list, in which the user enters a number of their own. A table of
 * kind `field` gets a text field, the other kind a tickable row that opens a sheet of wheels.
 * Neither row keeps state: both read the list's `state` and report back to its screen, which
 * checks the number when the list finishes.
 */
import { StyleSheet } from 'react-native';
import { TextField } from '../../../components/controls/TextField';
import { WheelSheet } from '../../../components/dialogs/WheelSheet';
import { Card } from '../../../components/lists/Card';
import { CheckRow } from '../../../components/lists/CheckRow';
import { Label } from '../../../components/look/Label';
import { space } from '../../../components/look/style';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import type { OptionList } from './OptionList';
import type { CustomField, CustomWheels } from './optionTable';

/** So many letters fit a field on the narrowest phone: a longer hint stands below. */
const LINE = 30;

/**
 * `custom` is the table's description of the row, whereas `state.custom` is the number entered, as
 * text.
 */
type Props<Value, Custom> = ViewOf<OptionList<unknown, Value>> & { custom: Custom };

/** The last row of a list of options, for a number of the user's own. */
export const CustomRow = <Value,>({ custom, ...list }: Props<Value, CustomField | CustomWheels>) =>
  custom.kind === 'field' ? <FieldRow {...list} custom={custom} /> : <WheelsRow {...list} custom={custom} />;

/**
 * Keystrokes are passed on unchecked, so a number out of range stays in the field until Done
 * refuses it. A number pad has no minus sign, hence the other keyboard when `min` is below 0.
 */
const FieldRow = <Value,>({ screen, state, custom: { label, hint, unit, min = 0 } }: Props<Value, CustomField>) => (
  <Card>
    <TextField
      titled
      clearable
      label={label ?? I18n.t('customize')}
      {...(hint.length > LINE ? { placeholder: '', note: hint } : { placeholder: hint })}
      unit={unit}
      keyboardType={min < 0 ? 'numbers-and-punctuation' : 'number-pad'}
      value={state.custom}
      fault={state.fault}
      onChange={screen.type}
      style={styles.field}
    />
  </Card>
);

/**
 * Closing the sheet just resets `isTurning`; confirming goes through `turned`, which stores the
 * number, clears the ticks and closes the sheet in one change. The wheels open on the custom
 * number, else on the first tick, else on 0: with `custom` empty and 20 ticked they start at 20.
 */
function WheelsRow<Value>({ screen, state, custom: { title, wheels, text } }: Props<Value, CustomWheels>) {
  // As `custom` is text, a chosen 0 is '0' and still ticks the row, while an empty string means no
  // number and never reaches `text`.
  const { table, ticked, custom, fault, isTurning } = state;
  return (
    <>
      <Card>
        <CheckRow
          single
          label={I18n.t('customize')}
          value={custom && text(Number(custom))}
          picture={table.picture}
          checked={custom !== ''}
          onPress={() => screen.setState({ isTurning: true })}
        />
      </Card>
      {!!fault && (
        <Label kind="note" colour="warn" role="alert" style={styles.fault}>
          {fault}
        </Label>
      )}
      {isTurning && (
        <WheelSheet
          title={title ?? table.title}
          wheels={wheels}
          value={Number(custom || (ticked[0] ?? 0))}
          onConfirm={screen.turned}
          onClose={() => screen.setState({ isTurning: false })}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  field: { padding: space.m },
  fault: { paddingHorizontal: space.l },
});
